using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Netplay.Replication;

namespace PawBrawl.Netplay;

/// <summary>Stands scene objects behind networked ones: copies of templates, and what scenes hold already.</summary>
sealed class SceneFactory : IObjectFactory, IDisposable
{
    readonly Networking m_Networking;
    readonly Dictionary<(string Scene, int Place), NetworkBehaviour[]> m_Placed = [];

    readonly IReadOnlyList<string>? m_Templates;

    /// <param name="templates">The only ones that other peers may have copied here; none for all.</param>
    public SceneFactory(Networking networking, IReadOnlyList<string>? templates = null)
    {
        (m_Networking, m_Templates) = (networking, templates);
        foreach (var scene in World.Scenes.All) Take(scene);
        World.Scenes.Loaded += TakeNew;
    }

    /// <summary>More placed objects have come.</summary>
    public event Action? SceneTaken;

    /// <summary>Set when the session ends: what scenes hold stays for the next one.</summary>
    public bool KeepsPlaced { get; set; }

    /// <summary>Placed objects that belong to no session's state yet, in scene order.</summary>
    public IEnumerable<(string Scene, int Place, NetworkBehaviour[] Parts)> Unbound =>
        [.. m_Placed.Where(p => !p.Value[0].IsDestroyed && p.Value[0].Network is not { IsSpawned: true }).Select(p => (p.Key.Scene, p.Key.Place, p.Value))];

    public NetworkBehaviour[]? Create(NetworkObject o, string source, int place)
    {
        if (place > 0) return m_Placed.TryGetValue((source, place), out var parts) && !parts[0].IsDestroyed ? parts : null;
        if (m_Templates?.Contains(source) == false) return null;
        return World.Loop.TryGet<Assets>()?.Load<SceneObject>(source) is { } template ? PartsOf(Copy(template, o.Placement)) : null;
    }

    public void Release(NetworkObject o)
    {
        if (o.Behaviours.Count > 0 && !(KeepsPlaced && o.Place > 0) && o.Root is { } root) root.Destroy();
    }

    public void Dispose() => World.Scenes.Loaded -= TakeNew;

    public static SceneObject Copy(SceneObject template, Placement? placement) =>
        placement is { } p ? template.Copy(p.Position, p.Rotation) : template.Copy();

    public static NetworkBehaviour[] PartsOf(SceneObject root) => [.. root.GetAll<NetworkBehaviour>(includeInactive: true)];

    void TakeNew(Scene scene)
    {
        Take(scene);
        SceneTaken?.Invoke();
    }

    void Take(Scene scene)
    {
        var placed = m_Networking.PlacedIn(scene);
        for (int i = 0; i < placed.Count; i++)
            if (placed[i] != null && PartsOf(placed[i]) is { Length: > 0 } parts) m_Placed[(scene.Name, i + 1)] = parts;
    }
}
