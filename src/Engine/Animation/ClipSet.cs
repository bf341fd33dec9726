namespace PawBrawl.Engine.Animation;

/// <summary>The clips of one kind of character, shared by all who use them.</summary>
public sealed class ClipSet(IEnumerable<Clip> clips)
{
    readonly Dictionary<string, Clip> m_Clips = clips.ToDictionary(c => c.Name);

    public IReadOnlyCollection<Clip> Clips => m_Clips.Values;

    public Clip? Find(string clip) => m_Clips.GetValueOrDefault(clip);
}
