namespace PawBrawl.Services.Audio.Clips;

/// <summary>A list of pieces, each played so many times before the next.</summary>
public sealed partial class MusicManager
{
    object[]? m_ElementsToPlay;
    int[]? m_ElementsLoopCount;
    float m_MusicPauseDelay;
    int m_CurrentElementIndex, m_LoopCounter;

    public void PlayLoopMusic(object key, float startDelay = 0, float switchDelay = 0) => SwitchMusics([key], startDelay, switchDelay);

    public void SwitchMusics(object[]? keys, float startDelay, float switchDelay) =>
        SwitchMusics(keys, keys == null ? null : Enumerable.Repeat(1, keys.Length).ToArray(), startDelay, switchDelay);

    /// <param name="loopsCount">How often each is played.</param>
    /// <param name="startDelay">Seconds before the first.</param>
    /// <param name="switchDelay">Seconds between two.</param>
    public void SwitchMusics(object[]? keys, int[]? loopsCount, float startDelay, float switchDelay)
    {
        if (keys == null || loopsCount == null) return;
        if (keys.Length == 0 || keys.Length != loopsCount.Length)
        {
            TQLog.Warning("Invalid use of SwitchMusic");
            return;
        }
        Stop(eraseElementsToPlay: true);
        (m_ElementsToPlay, m_ElementsLoopCount, m_MusicPauseDelay) = (keys, loopsCount, switchDelay);
        (m_CurrentElementIndex, m_LoopCounter) = (0, 1);
        PlayMusicWithDelay(keys[0], startDelay);
    }

    /// <summary>False when the list is broken.</summary>
    bool FollowPlaylist()
    {
        if (m_ElementsToPlay == null || m_ElementsLoopCount == null) return true;
        if (m_CurrentElementIndex >= m_ElementsLoopCount.Length)
        {
            TQLog.Error($"m_CurrentElementIndex is invalid - m_CurrentElementIndex:{m_CurrentElementIndex} - m_ElementsLoopCount.Length:{m_ElementsLoopCount.Length}");
            return false;
        }
        if (m_CurrentElement is not { IsPlaying: false } || m_NextElementRef != null) return true;
        if (m_LoopCounter < m_ElementsLoopCount[m_CurrentElementIndex]) m_LoopCounter++;
        else
        {
            m_CurrentElementIndex = (m_CurrentElementIndex + 1) % m_ElementsToPlay.Length;
            m_LoopCounter = 1;
            TQLog.Log(c_Tag, "Switching music");
        }
        PlayMusicWithDelay(m_ElementsToPlay[m_CurrentElementIndex], m_MusicPauseDelay);
        return true;
    }
}
