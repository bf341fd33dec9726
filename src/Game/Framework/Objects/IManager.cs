namespace PawBrawl.Framework.Objects;

/// <summary>A service that the application's driver runs every frame.</summary>
public interface IManager
{
    void Initialize();

    /// <summary>Drops cached data.</summary>
    void Clear();
    void Shutdown();
    void Update();
    void LateUpdate();
    void FixedUpdate();
    void DrawGui();
    void DrawGizmos();
}
