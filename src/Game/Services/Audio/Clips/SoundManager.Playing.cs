namespace PawBrawl.Services.Audio.Clips;

/// <summary>Playing and stopping.</summary>
public sealed partial class SoundManager
{
    const float c_PlainPitch = 1;
    const int c_PlainPriority = 128;

    /// <summary>Starts a sound that was set up before.</summary>
    /// <param name="delayer">Anything; plays that share it keep a distance in time.</param>
    /// <param name="delay">Seconds until the next play through the delayer.</param>
    /// <param name="transform">What it sounds from and moves with.</param>
    /// <param name="continueAfterDestruction">Whether it goes on when that is gone or switched off.</param>
    /// <returns>False when it may not be heard now. One that came too early for its delayer is stopped.</returns>
    public bool Play(AudioElement? element, object? delayer, float delay, SceneObject? transform, bool continueAfterDestruction)
    {
        if (element?.GameObject == null || !IsGroupAllowed(element.Group)) return false;
        if (!IsPlayable(delayer))
        {
            Stop(element, log: false);
            return false;
        }
        if (transform != null) element.Setup3dSound(continueAfterDestruction, transform, m_Sounds3D);
        if (element.Source is not { EnabledInHierarchy: true })
        {
            Log(element, "Play - Error: inactive source");
            return false;
        }
        if (element.Clip is { } clip) m_FreeAudioElements.GetValueOrDefault(clip)?.Remove(element);
        element.Play();
        if (delayer == null) CheckSoundSpam(element, transform);
        else Register(delayer, delay);
        Log(element, "Play");
        return true;
    }

    public bool Play(AudioElement? element, object? delayer, float delay, SceneObject? transform) => Play(element, delayer, delay, transform, continueAfterDestruction: false);

    public bool Play(AudioElement? element) => Play(element, null, 0, null);

    /// <summary>Without fades, once, and kept afterwards.</summary>
    public bool Play(AudioElement? element, bool restartSoundIfPlayingAlready) =>
        element != null && (restartSoundIfPlayingAlready || !element.IsPlaying) && Play(element, 0, 0, element.Pitch, element.Priority, false, false, false);

    public bool Play(AudioElement? element, object? delayer, float delay, float fadeInDuration, float fadeOutDuration, float pitch, int priority, bool loop, bool unloadClipOnStop, bool destroySourceOnStop)
    {
        if (element == null) return false;
        (element.FadeInDuration, element.FadeOutDuration) = (fadeInDuration, fadeOutDuration);
        (element.Pitch, element.Priority, element.Loop) = (pitch, priority, loop);
        (element.UnloadClipOnStop, element.DestroySourceOnStop) = (unloadClipOnStop, destroySourceOnStop);
        return Play(element, delayer, delay, null);
    }

    public bool Play(AudioElement? element, float fadeInDuration, float fadeOutDuration, float pitch, int priority, bool loop, bool unloadClipOnStop, bool destroySourceOnStop) =>
        Play(element, null, 0, fadeInDuration, fadeOutDuration, pitch, priority, loop, unloadClipOnStop, destroySourceOnStop);

    public bool Play(AudioElement? element, float fadeInDuration, float fadeOutDuration, bool loop, bool unloadClipOnStop, bool destroySourceOnStop) =>
        Play(element, fadeInDuration, fadeOutDuration, c_PlainPitch, c_PlainPriority, loop, unloadClipOnStop, destroySourceOnStop);

    /// <summary>Makes a new element for a key and plays it. The element is there also when its delayer refused it.</summary>
    public AudioElement? Play(object clipKey, object? groupKey, object? delayer, float delay, float fadeInDuration, float fadeOutDuration, float pitch, int priority, bool loop, bool unloadClipOnStop, bool destroySourceOnStop)
    {
        var element = GetNewAudioElement(clipKey, groupKey);
        if (element == null) TQLog.Error("Can't play this element: " + clipKey);
        else Play(element, delayer, delay, fadeInDuration, fadeOutDuration, pitch, priority, loop, unloadClipOnStop, destroySourceOnStop);
        return element;
    }

    public AudioElement? Play(object clipKey, object? groupKey, float fadeInDuration, float fadeOutDuration, float pitch, int priority, bool loop, bool unloadClipOnStop, bool destroySourceOnStop) =>
        Play(clipKey, groupKey, null, 0, fadeInDuration, fadeOutDuration, pitch, priority, loop, unloadClipOnStop, destroySourceOnStop);

    public AudioElement? Play(object clipKey, object? groupKey, float fadeInDuration, float fadeOutDuration, bool loop, bool unloadClipOnStop, bool destroySourceOnStop) =>
        Play(clipKey, groupKey, fadeInDuration, fadeOutDuration, c_PlainPitch, c_PlainPriority, loop, unloadClipOnStop, destroySourceOnStop);

    /// <param name="time">Seconds of game time.</param>
    public bool PlayWithDelay(AudioElement? element, float time)
    {
        if (element == null) return false;
        element.WaitingTime = time;
        if (!m_WaitForPlayElements.Contains(element)) m_WaitForPlayElements.Add(element);
        return true;
    }

    public void Stop(AudioElement? element) => Stop(element, log: true);

    /// <summary>It ends at the end of its clip.</summary>
    public void StopLoop(AudioElement? element)
    {
        if (element != null) element.Loop = false;
    }

    public void StopAllSounds(bool destroy, bool unload = false) => StopAll(m_AudioElements, destroy, unload);

    public void StopAllSoundsFromGroup(AudioGroup group, bool destroy, bool unload = false) => StopAll(group.GetElements(), destroy, unload);

    public void StopAllSoundsFromGroup(object groupKey, bool destroy, bool unload = false)
    {
        if (m_AudioGroups.TryGetValue(groupKey, out var group)) StopAllSoundsFromGroup(group, destroy, unload);
    }

    /// <summary>Once. Ends another fade or change of volume.</summary>
    public void FadeIn(AudioElement? element, float duration) => FadeOnce(element, duration, m_MustFadeIn, nameof(FadeIn));

    /// <summary>Once, and stops it. Ends another fade or change of volume. Whoever has it may play it again with its clip.</summary>
    public void FadeOut(AudioElement? element, float duration) => FadeOnce(element, duration, m_MustFadeOut, nameof(FadeOut));

    public void ChangeVolume(AudioElement? element, float newVolume, float duration)
    {
        if (element == null) return;
        TakeFromLists(element);
        element.SettingForVolumeChanged(newVolume, duration);
        m_MustChangeVolume.Add(element);
        Log(element, FormattableString.Invariant($"ChangeVolume - New volume: '{newVolume}' in '{duration}'s"));
    }

    void FadeOnce(AudioElement? element, float duration, List<AudioElement> list, string name)
    {
        if (element == null) return;
        TakeFromLists(element);
        (element.FadeTimer, element.FadeOnceDuration, element.Fading) = (0, duration, true);
        list.Add(element);
        Log(element, name);
    }

    void TakeFromLists(AudioElement element)
    {
        foreach (var list in (ReadOnlySpan<List<AudioElement>>)[m_MustFadeIn, m_MustFadeOut, m_MustChangeVolume]) list.Remove(element);
        (element.Fading, element.ChangingVolume) = (false, false);
    }

    void StartWaiting()
    {
        for (int i = m_WaitForPlayElements.Count - 1; i >= 0; i--)
        {
            var element = m_WaitForPlayElements[i];
            element.WaitingTime -= World.Clock.Delta;
            if (element.WaitingTime > 0) continue;
            m_WaitForPlayElements.RemoveAt(i);
            Play(element);
        }
    }

    void StopAll(List<AudioElement> elements, bool destroy, bool unload)
    {
        for (int i = elements.Count - 1; i >= 0; i--)
        {
            var element = elements[i];
            element.UnloadClipOnStop |= unload;
            element.DestroySourceOnStop |= destroy;
            Stop(element);
        }
    }

    /// <summary>It waits for the next request for its clip, unless both go. No fade and no delayed start is left for who gets it then.</summary>
    void Stop(AudioElement? element, bool log)
    {
        if (element == null) return;
        TakeFromLists(element);
        m_WaitForPlayElements.Remove(element);
        var clip = element.Clip;
        if (element.DestroySourceOnStop) m_AudioElements.Remove(element);
        if (clip != null)
        {
            if (!m_FreeAudioElements.TryGetValue(clip, out var free)) m_FreeAudioElements[clip] = free = [];
            if (element is { DestroySourceOnStop: true, UnloadClipOnStop: true }) free.Remove(element);
            else if (!free.Contains(element)) free.Add(element);
        }
        element.Stop();
        if (log) Log(element, "Stop");
        if (!element.UnloadClipOnStop || clip == null) return;
        Unload(clip);
        element.Clip = null;
        if (element.Group != null) element.GameObject.Live()?.SetParent(element.Group.EmptyRoot);
    }
}
