using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Auditing;

/// <summary>
/// Materials and shaders that a scene keeps at hand for repairs in development. It does nothing in the game. Waits for its
/// first user.
/// </summary>
public sealed class FixMissingShaders : TQBehaviour
{
    [Setting] List<Material> m_Materials = [];
    [Setting] List<string> m_Shaders = [];

    public IReadOnlyList<Material> Materials => m_Materials;
    public IReadOnlyList<string> Shaders => m_Shaders;
}
