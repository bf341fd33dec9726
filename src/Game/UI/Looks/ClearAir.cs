namespace PawBrawl.UI.Looks;

/// <summary>As long as it is there, nothing floats about in the scene: so near to the camera it would hide faces and titles.</summary>
public sealed class ClearAir : Component
{
    static readonly string[] s_Loose = ["Motes", "Shards"];
    static readonly List<SceneObject> s_Hidden = [];

    /// <summary>How many want it: a page may open while the last one still closes.</summary>
    static int s_Users;

    protected override void OnEnabled()
    {
        if (s_Users++ > 0) return;
        s_Hidden.AddRange(World.Scenes.Roots().SelectMany(static root => s_Loose.Select(root.Find)).OfType<SceneObject>().Where(static o => o.Active));
        foreach (var o in s_Hidden) o.SetActive(false);
    }

    protected override void OnDisabled()
    {
        if (--s_Users > 0) return;
        foreach (var o in s_Hidden) o.Live()?.SetActive(true);
        s_Hidden.Clear();
    }
}
