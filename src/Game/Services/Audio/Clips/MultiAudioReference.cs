namespace PawBrawl.Services.Audio.Clips;

/// <summary>
/// Several clips, another one for each new element. All of them come before one comes again, and the first of a round is
/// never the last of the round before.
/// </summary>
public class MultiAudioReference : AudioReference
{
    readonly AudioReference[] m_ClipReferences;
    readonly List<int> m_IndexBuffer;
    AudioReference? m_CurrentReference;

    public MultiAudioReference(IReadOnlyList<string> clipPaths, float volume = 1, bool recorded = false) : base("", volume, recorded)
    {
        if (clipPaths.Count == 0) TQLog.Error("clipPaths argument must have 1 element at least");
        m_ClipReferences = [.. clipPaths.Select(path => new AudioReference(path, volume, recorded))];
        m_IndexBuffer = [.. Enumerable.Range(0, m_ClipReferences.Length)];
    }

    /// <summary>The one chosen last.</summary>
    public AudioReference? Current => m_CurrentReference;

    /// <summary>Whether a round has just begun, or not even that.</summary>
    public bool IsFirst => m_CurrentReference == null || m_ClipReferences.Length <= 1 || m_IndexBuffer.Count == m_ClipReferences.Length - 1;

    public bool IsLast => m_IndexBuffer.Count == m_ClipReferences.Length;
    public bool IsSecondToLast => m_IndexBuffer.Count == 1;

    /// <summary>The current clip's. Writing changes nothing that is played.</summary>
    public override string? ClipPath
    {
        get => HasCurrent() ? m_CurrentReference!.ClipPath : null;
        set => base.ClipPath = value;
    }

    /// <summary>The current clip's.</summary>
    public override float Volume
    {
        get => HasCurrent() ? m_CurrentReference!.Volume : 1;
        set { if (HasCurrent()) m_CurrentReference!.Volume = value; }
    }

    /// <summary>Chooses the next clip. None without any.</summary>
    public AudioReference? NextAudioReference() => m_CurrentReference = m_ClipReferences.Length == 0 ? null : m_ClipReferences[GetNextIndex()];

    public void SetVolume(int index, float volume)
    {
        if (index >= 0 && index < m_ClipReferences.Length) m_ClipReferences[index].Volume = volume;
        else TQLog.Error($"Argument index is out of range {index} m_ClipReferences.Count == {m_ClipReferences.Length}");
    }

    public override void OnNewAudioElement() => NextAudioReference();

    /// <summary>Loads all of them, so that none is late when its turn comes.</summary>
    public override AudioClip? LoadClip()
    {
        foreach (var reference in m_ClipReferences) reference.LoadClip();
        return (m_CurrentReference ?? m_ClipReferences.FirstOrDefault())?.LoadClip();
    }

    /// <summary>A place in the list of clips that are still to come.</summary>
    protected virtual int GetNextIndexFromIndexBuffer(int count) => Lehmer.Range(0, count);

    bool HasCurrent()
    {
        if (m_CurrentReference == null) TQLog.Error("Current reference is null");
        return m_CurrentReference != null;
    }

    int GetNextIndex()
    {
        int place = m_IndexBuffer.Count == 1 ? 0 : GetNextIndexFromIndexBuffer(m_IndexBuffer.Count), index = m_IndexBuffer[place];
        m_IndexBuffer.RemoveAt(place);
        if (m_IndexBuffer.Count > 0) return index;

        m_IndexBuffer.AddRange(Enumerable.Range(0, m_ClipReferences.Length));
        if (m_IndexBuffer.Count > 1) m_IndexBuffer.Remove(index);
        return index;
    }
}
