namespace PawBrawl.Services.Audio.Clips;

/// <summary>Elements with a common volume. Below its object stand four others, and each element's object hangs below the one that says how it is.</summary>
public sealed class AudioGroup : TQObject
{
    readonly List<AudioElement> m_Elements = [];
    readonly SceneObject m_Root;

    /// <param name="reference">Its key, if it has one.</param>
    public AudioGroup(object? reference = null, SceneObject? parent = null)
    {
        GroupReference = reference;
        m_Root = new SceneObject(reference?.ToString() ?? nameof(AudioGroup));
        if (parent != null) m_Root.Parent = parent;
        (PlayingRoot, LoadedRoot, EmptyRoot, PausedRoot) = (AddRoot("Playing"), AddRoot("Loaded"), AddRoot("Empty"), AddRoot("Paused"));
    }

    public object? GroupReference { get; }
    public SceneObject PlayingRoot { get; }

    /// <summary>Ready to play, or stopped.</summary>
    public SceneObject LoadedRoot { get; }

    /// <summary>Without a clip.</summary>
    public SceneObject EmptyRoot { get; }
    public SceneObject PausedRoot { get; }

    public float Volume { get; set; } = .5f;

    public void SetRoot(SceneObject parent) => m_Root.Parent = parent;
    public void SetName(string name) => m_Root.Name = name;

    public void AddElement(AudioElement element) => m_Elements.Add(element);
    public void RemoveElement(AudioElement element) => m_Elements.Remove(element);

    /// <summary>The list itself.</summary>
    public List<AudioElement> GetElements() => m_Elements;

    /// <summary>Whether an object hangs below one of the four.</summary>
    internal bool Holds(SceneObject element) => element.Parent is { } parent && parent.Parent == m_Root;

    SceneObject AddRoot(string name) => new(name, m_Root);
}
