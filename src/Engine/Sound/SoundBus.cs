using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound;

/// <summary>One group of the mix. Volume is the player's choice, fades are the game's; both act side by side.</summary>
public sealed class SoundBus
{
    readonly record struct FadePoint(long Clock, float Level);

    /// <summary>A volume moves through its whole range in so many blocks: 20 ms, so that a mute does not click.</summary>
    const float c_VolumeBlocks = 4;

    readonly SoundMixer m_Mixer;
    readonly List<FadePoint> m_Fades = [];
    readonly StereoBlock m_Sum = new();
    SweptFilter m_Left, m_Right;
    float m_Volume = 1, m_Level = 1, m_Open = 1;

    internal SoundBus(SoundMixer mixer, ESoundBus name, SoundBus? parent)
    {
        m_Mixer = mixer;
        Name = name;
        Parent = parent;
    }

    public ESoundBus Name { get; }
    public SoundBus? Parent { get; }

    /// <summary>1 as written, 0 silent.</summary>
    public float Volume { get; set; } = 1;

    public bool IsMuted { get; set; }

    /// <summary>A second volume, for effects of the game that leave the player's choice alone.</summary>
    public float Gain { get; set; } = 1;

    /// <summary>-1 left to 1 right.</summary>
    public float Pan { get; set; }

    /// <summary>Speed of everything on the bus, 1 as written.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>1 open to 0 nearly closed.</summary>
    public float LowPassGain { get; set; } = 1;

    /// <summary>How much of the bus goes into the shared room, beside what its sounds send themselves.</summary>
    public float ReverbSend { get; set; }

    /// <summary>Hears what the bus hands on, block by block, silence included. On the mixer's thread, which waits for it.</summary>
    public SoundTap? Tap { get; set; }

    /// <summary>Samples played since the start; fade points refer to it.</summary>
    public long Clock => m_Mixer.Clock;

    /// <summary>Sets the level at a moment. Between two points it moves in a straight line.</summary>
    public void AddFadePoint(long clock, float level)
    {
        lock (m_Mixer.Gate)
        {
            var at = m_Fades.Count;
            while (at > 0 && m_Fades[at - 1].Clock > clock) at--;
            m_Fades.Insert(at, new(clock, level));
        }
    }

    public void RemoveFadePoints(long from, long to)
    {
        lock (m_Mixer.Gate) m_Fades.RemoveAll(point => point.Clock >= from && point.Clock <= to);
    }

    /// <summary>Moves the level from now on, in place of all earlier fades.</summary>
    public void Fade(float from, float to, long samples)
    {
        lock (m_Mixer.Gate)
        {
            RemoveFadePoints(0, long.MaxValue);
            AddFadePoint(Clock, from);
            AddFadePoint(Clock + samples, to);
        }
    }

    /// <summary>Ends all sounds of the bus and of those that run through it, also those that cannot be heard yet.</summary>
    /// <param name="fade">Lets them fade out instead of cutting them off.</param>
    public void StopAll(bool fade)
    {
        foreach (var instance in m_Mixer.Waiting.FindAll(instance => instance.Bus.IsUnder(this))) instance.Stop(fade);
        foreach (var instance in GetPlaying()) instance.Stop(fade);
    }

    /// <summary>What sounds on the bus and on those that run through it.</summary>
    public SoundInstance[] GetPlaying()
    {
        lock (m_Mixer.Gate) return [.. m_Mixer.Playing.Where(instance => instance.Bus.IsUnder(this))];
    }

    bool IsUnder(SoundBus other) => this == other || Parent != null && Parent.IsUnder(other);

    internal StereoBlock Sum => m_Sum;
    internal float TotalPitch => Parent == null ? Pitch : Pitch * Parent.TotalPitch;

    /// <summary>Level that the game's fades give at a moment.</summary>
    internal float FadeLevel(long clock)
    {
        if (m_Fades.Count == 0) return 1;

        var next = 0;
        while (next < m_Fades.Count && m_Fades[next].Clock <= clock) next++;
        if (next == 0) return 1;
        if (next == m_Fades.Count) return m_Fades[^1].Level;

        var (from, to) = (m_Fades[next - 1], m_Fades[next]);
        return from.Level + (to.Level - from.Level) * (clock - from.Clock) / (to.Clock - from.Clock);
    }

    /// <summary>Hands the sum of a block on, with everything the bus does to it.</summary>
    /// <param name="duck">Level left by sounds that matter more.</param>
    internal void PassOn(StereoBlock into, float duck = 1)
    {
        var volume = IsMuted ? 0 : Volume * Gain;
        if (!float.IsFinite(volume)) volume = m_Volume;
        m_Volume += Math.Clamp(volume - m_Volume, -1 / c_VolumeBlocks, Math.Max(1, volume) / c_VolumeBlocks);
        var before = m_Level;
        m_Level = m_Volume * FadeLevel(Clock + StereoBlock.Length) * duck;
        if (m_Sum.HasSound)
        {
            Soften();
            if (Pan != 0) m_Sum.Lean(Pan);
        }
        if (Tap is { } tap) LetHear(tap, before);
        if (!m_Sum.HasSound) return;

        into.Add(m_Sum, before, m_Level);
        if (ReverbSend > 0) into.AddToSends(m_Sum, before * ReverbSend, m_Level * ReverbSend);
        m_Sum.Clear();
    }

    void LetHear(SoundTap tap, float before)
    {
        var heard = new StereoBlock();
        heard.Add(m_Sum, before, m_Level);
        tap(heard.Left, heard.Right);
    }

    void Soften()
    {
        m_Open += Math.Clamp(LowPassGain - m_Open, -.1f, .1f);
        if (m_Open > .999f) return;

        var hertz = 120 * MathF.Pow(150, m_Open);
        m_Left.Tune(hertz, .7f);
        m_Right.Tune(hertz, .7f);
        for (var i = 0; i < StereoBlock.Length; i++)
        {
            m_Sum.Left[i] = m_Left.Run(m_Sum.Left[i], EFilter.LowPass);
            m_Sum.Right[i] = m_Right.Run(m_Sum.Right[i], EFilter.LowPass);
        }
        m_Sum.ScaleSends(m_Open);
    }
}
