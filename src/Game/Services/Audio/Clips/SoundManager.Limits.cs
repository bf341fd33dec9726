/*
 * Decides whether a sound may start now and notes when it did. Play asks IsPlayable first and,
 * once the element has started, calls Register for its delayer; a play without a delayer goes to
 * CheckSoundSpam, which only logs. Delays are measured in World.Time, the watch in frames.
 */
using System.Numerics;

namespace PawBrawl.Services.Audio.Clips;

/// <summary>What keeps sounds from coming too often: delayers, and a watch over those that are played without.</summary>
public sealed partial class SoundManager
{
    const int c_FrameBetweenSound = 5;
    const float c_DistanceMinBetweenSound = 1;

    /// <summary>
    /// A delay of 2 begun at time 10 makes IsPlayable true from 12 on.
    /// </summary>
    sealed class PlayData(float delay)
    {
        double m_StartTime = World.Time;
        float m_PlayingDelay = delay;

        public bool IsPlayable => m_PlayingDelay <= World.Time - m_StartTime;
        public void Replay(float newDelay) => (m_StartTime, m_PlayingDelay) = (World.Time, newDelay);
        public void ResetDelay() => m_PlayingDelay = 0;
    }

    readonly Dictionary<object, PlayData> m_DelayedPlayingElements = [];
    readonly Dictionary<(AudioReference?, int X, int Y, int Z), (int Frame, Vector3 Position)> m_SoundPlayingCount = [];

    /// <summary>Warns of a sound that is played twice at nearly the same time and place.</summary>
    public bool CheckSpam { get; set; }

    /// <summary>Lets the next play through at once.</summary>
    public void ResetDelayer(object? key)
    {
        if (key.IsValid("SoundManager.ResetDelayer.reference") && m_DelayedPlayingElements.TryGetValue(key, out var data)) data.ResetDelay();
    }

    /// <summary>
    /// A delayer without an entry passes, so its first play is not held up.
    /// </summary>
    bool IsPlayable(object? delayer) => delayer == null || !m_DelayedPlayingElements.TryGetValue(delayer, out var data) || data.IsPlayable;

    /// <summary>
    /// Runs only after a successful start, so a refused play does not lengthen the wait.
    /// </summary>
    void Register(object delayer, float delay)
    {
        if (m_DelayedPlayingElements.TryGetValue(delayer, out var data)) data.Replay(delay);
        else m_DelayedPlayingElements[delayer] = new(delay);
    }

    void CheckSoundSpam(AudioElement element, SceneObject? transform)
    {
        if (!CheckSpam || transform == null) return;
        var at = transform.Position;
        // The casts cut toward zero, so 0.9 and -0.9 share cell 0; the distance check below still
        // tells them apart.
        var key = (element.Reference, (int)at.X, (int)at.Y, (int)at.Z);
        int frame = World.Clock.Frame;
        if (m_SoundPlayingCount.TryGetValue(key, out var last) && frame - last.Frame <= c_FrameBetweenSound && Vector3.Distance(at, last.Position) < c_DistanceMinBetweenSound)
            TQLog.Warning($"The sound referenced by: {element.Reference?.ClipPath} is played two time for a very short period of time - frameCount: {frame - last.Frame}");
        // Stored after a warning too, so each play is compared with the latest one in its cell.
        m_SoundPlayingCount[key] = (frame, at);
    }
}
