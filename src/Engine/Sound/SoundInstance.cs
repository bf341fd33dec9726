using System.Numerics;
using PawBrawl.Engine.Sound.Music;
using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound;

/// <summary>
/// One playing of an event. It goes on until it ends or is stopped, also when nobody keeps it.
/// Used from the main thread; the mixer reads it on its own.
/// </summary>
public sealed class SoundInstance
{
    enum EState { Idle, Waiting, Playing, Ended }

    /// <summary>Seconds of a fade-out, and dB by which a far sound is softer.</summary>
    const float c_FadeOut = .4f, c_FarLoss = 12;

    /// <summary>A sound that is not ready this many seconds after its start is left out: late is worse than never.</summary>
    const double c_Patience = .3;

    /// <summary>Shares of its speed between which a sound moves on; at none it would never end.</summary>
    const float c_Slowest = .01f, c_Fastest = 100;

    /// <summary>A sound that has a place never comes from one side alone.</summary>
    const float c_Width = .7f;

    readonly SoundEngine m_Engine;
    readonly SoundEvent m_Event;
    readonly Dictionary<string, string> m_Labels = [];
    readonly Dictionary<string, float> m_Numbers = [];

    EState m_State;
    bool m_IsReleased;
    SoundClip? m_Clip;
    SampleData? m_Samples, m_OtherSide;
    ScorePlayer? m_Score;
    StereoBlock? m_ScoreBlock;
    Func<Vector3?>? m_Follow;
    long m_Position;
    int m_Run;
    double m_Waited;
    float m_ByDesign = 1, m_ByChance = 1, m_PitchByChance = 1, m_ByParameter = 1, m_PitchByParameter = 1;
    float m_Side, m_Distance, m_Fade = 1, m_FadePerSample, m_GainBefore;
    Placing m_PlacingBefore;

    internal SoundInstance(SoundEngine engine, SoundEvent sound)
    {
        m_Engine = engine;
        m_Event = sound;
        Bus = engine.GetBus(sound.Family.Bus);
    }

    /// <summary>Raised on the main thread once it has ended or was stopped.</summary>
    public event Action? Stopped;

    public string Event => m_Event.Name;

    /// <summary>It goes on until somebody ends it.</summary>
    public bool Lasts => m_Event.Lasts;
    public SoundBus Bus { get; }

    /// <summary>1 as written, 0 silent.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Speed, 1 as written.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>What happens at its end.</summary>
    public ERepeat Repeat { get; set; }

    /// <summary>Holds it where it is. One that is stopped meanwhile ends all the same.</summary>
    public bool IsPaused { get; set; }

    /// <summary>How it grows softer with distance.</summary>
    public ERolloff Rolloff { get; set; }

    /// <summary>Seconds of the recording that have been played in this run, 0 before and after. Music can be read but not moved.</summary>
    public float Time
    {
        get => IsPlaying && m_Clip != null ? (float)((m_Position >> 32) % Math.Max(1, m_Run) / (double)SoundFormat.SampleRate) : 0;
        set { lock (m_Engine.Gate) m_Position = (long)(Math.Max(0, value) * SoundFormat.SampleRate) << 32; }
    }

    /// <summary>Where it sounds in the world; none plays it in the middle, near by.</summary>
    public Vector3? Position { get; set; }

    /// <summary>Between its start and its end, also while it fades out.</summary>
    public bool IsPlaying => m_State is EState.Waiting or EState.Playing;

    /// <summary>What is done to its recording right now.</summary>
    public IReadOnlyList<ESoundProcessor> GetProcessors()
    {
        List<ESoundProcessor> processors = [];
        if (Speed != 1) processors.Add(ESoundProcessor.Speed);
        if (Gain * m_Fade != 1) processors.Add(ESoundProcessor.Level);
        if (Position != null) processors.Add(ESoundProcessor.Place);
        return processors;
    }

    internal SoundFamily Family => m_Event.Family;
    internal bool Loops => m_Clip is { Length: null };
    internal string Name => m_Event.Name;

    /// <summary>Clock of the mixer when it began.</summary>
    internal long Begun { get; set; }

    /// <summary>Also plays it anew, while it sounds, once it was stopped or after its end, until it is released.</summary>
    public void Start()
    {
        if (m_IsReleased || m_State == EState.Waiting && m_FadePerSample == 0) return;
        m_Engine.Forget(this);
        (m_Position, m_Fade, m_FadePerSample, m_Waited) = (0, 1, 0, 0);
        (m_Samples, m_OtherSide, m_Score) = (null, null, null);
        m_State = EState.Waiting;
        if (m_Event.HasParameter || !TryBegin()) m_Engine.BeginLater(this);
    }

    /// <param name="fade">Lets it fade out instead of cutting it off.</param>
    public void Stop(bool fade = false)
    {
        m_FadePerSample = Math.Max(m_FadePerSample, fade ? 1 / (c_FadeOut * SoundFormat.SampleRate) : 1);
        if (m_State == EState.Waiting) m_Engine.End(this);
    }

    /// <summary>It will not be started again; what it plays goes on.</summary>
    public void Release() => m_IsReleased = true;

    /// <summary>Its position is asked for every frame; it stays where it was once there is none.</summary>
    public void Follow(Func<Vector3?> position) => m_Follow = position;

    /// <param name="value">What is no number changes nothing.</param>
    public void SetParameter(string name, float value)
    {
        if (!float.IsFinite(value)) return;
        m_Numbers[name] = value;
        ApplyParameters();
        lock (m_Engine.Gate) m_Score?.Set(name, value);
    }

    public void SetParameter(string name, string label)
    {
        m_Labels[name] = label;
        lock (m_Engine.Gate) m_Score?.Set(name, label);
    }

    internal void Ended()
    {
        if (m_State == EState.Ended) return;
        m_State = EState.Ended;
        Stopped?.Invoke();
    }

    /// <summary>Once a frame while it plays.</summary>
    internal void Place(SoundListener listener)
    {
        Position = m_Follow?.Invoke() ?? Position;
        if (Position is not { } place) (m_Side, m_Distance) = (0, 0);
        else if (listener.Hear(place) is var (side, distance) && float.IsFinite(side + distance)) (m_Side, m_Distance) = (side, distance);
    }

    /// <summary>Begins to sound if what it needs is ready.</summary>
    internal bool TryBegin()
    {
        m_Clip = m_Event.Choose(Label);
        m_Run = m_Engine.RunOf(m_Clip);
        if (!m_Engine.IsSilent)
        {
            if (m_Clip.Recipe.Music != null) m_Score = m_Engine.TakeScore(m_Clip.Recipe);
            else m_Samples = m_Clip.Take(ref m_Engine.Random);
            if (m_Score == null && m_Samples == null)
            {
                m_Clip.MakeSoon();
                return false;
            }
            m_OtherSide = m_Clip.OtherSide;
        }

        if (m_Score != null)
        {
            m_ScoreBlock = new();
            foreach (var (name, label) in m_Labels) m_Score.Set(name, label);
            foreach (var (name, number) in m_Numbers) m_Score.Set(name, number);
        }
        m_ByDesign = m_Engine.VolumeOf?.Invoke(Name) ?? 1;
        m_ByChance = Decibels.ToGain(m_Engine.Random.Spread(Family.VaryGain));
        m_PitchByChance = (float)Notes.Ratio(m_Engine.Random.Spread(Family.Vary));
        ApplyParameters();
        Place(m_Engine.Listener);
        m_GainBefore = Gain;
        m_PlacingBefore = Placed(m_GainBefore);
        m_State = EState.Playing;
        m_Engine.Begin(this);
        return true;
    }

    /// <summary>Counts the time it waits for its recording; false once that is too long.</summary>
    internal bool HasPatience(double seconds)
    {
        m_Waited += seconds;
        return m_Waited < c_Patience || m_Clip?.Length == null;
    }

    string? Label(string parameter) => m_Labels.GetValueOrDefault(parameter) ?? m_Engine.GetLabel(parameter);

    void ApplyParameters()
    {
        if (m_Clip?.Recipe.Parameter is not { Labels.Length: 0 } parameter || !m_Numbers.TryGetValue(parameter.Name, out var value)) return;
        var (gain, halfTones) = parameter.At(value);
        m_ByParameter = Decibels.ToGain(gain);
        m_PitchByParameter = (float)Notes.Ratio(halfTones);
    }

    float Gain => Volume * m_ByDesign * m_ByChance * m_ByParameter * GainByDistance;

    float GainByDistance => Rolloff == ERolloff.Linear ? 1 - m_Distance * (1 - Decibels.ToGain(-c_FarLoss)) : Decibels.ToGain(-m_Distance * c_FarLoss);

    /// <summary>Its level and speed are numbers. One sound without would silence all others for good: the room and the limiter remember what they hear.</summary>
    bool IsSound => float.IsFinite(Gain * Speed);

    /// <summary>Nobody has asked it to end.</summary>
    bool IsHeld => IsPaused && m_FadePerSample == 0;

    bool IsOver => m_Run > 0 && m_Position >> 32 >= m_Run;

    /// <summary>A far sound is softer and has more of the room.</summary>
    Placing Placed(float gain)
    {
        var send = m_Clip!.Recipe.Send ?? Family.Send;
        return Placing.At(m_Side * c_Width, gain * 1.19f, Decibels.ToGain(send + m_Distance * 6));
    }

    float Speed => Math.Clamp(m_PitchByChance * m_PitchByParameter * Pitch * Bus.TotalPitch, c_Slowest, c_Fastest);

    /// <summary>Adds the next block to its bus; false once it has ended. On the mixer's thread.</summary>
    internal bool Mix(Span<float> scratch)
    {
        if (!IsSound) return false;
        if (IsHeld) return true;
        if (m_Score == null && m_Samples == null) return Skip(StereoBlock.Length);

        var goesOn = Fade(StereoBlock.Length);
        var gain = Gain * m_Fade;
        if (m_Score != null)
        {
            m_Score.Play(m_ScoreBlock!, Speed);
            Bus.Sum.Add(m_ScoreBlock!, m_GainBefore, gain);
            m_ScoreBlock!.Clear();
            m_GainBefore = gain;
            m_Position += (long)(StereoBlock.Length * Speed * (1L << 32));
            if (Repeat == ERepeat.Never && IsOver) Stop(fade: true);
            return goesOn;
        }

        var placing = Placed(gain);
        var at = m_Position;
        var speed = (long)(Speed * (1L << 32));
        var count = m_Samples!.Read(ref m_Position, speed, scratch, Repeats(m_Samples.IsLoop));
        if (m_OtherSide == null) Bus.Sum.Add(scratch[..count], 0, m_PlacingBefore, placing);
        else
        {
            Bus.Sum.Add(scratch[..count], 0, m_PlacingBefore with { Right = 0 }, placing with { Right = 0 });
            var other = m_OtherSide.Read(ref at, speed, scratch, Repeats(m_Samples.IsLoop));
            Bus.Sum.Add(scratch[..other], 0, m_PlacingBefore with { Left = 0 }, placing with { Left = 0 });
            if (other > count) (m_Position, count) = (at, other);
        }
        m_PlacingBefore = placing;
        return goesOn && count == scratch.Length;
    }

    /// <summary>Lets time pass without sound; false once it has ended.</summary>
    internal bool Skip(int samples)
    {
        if (!IsSound) return false;
        if (IsHeld) return true;
        m_Position += (long)(samples * Speed * (1L << 32));
        return Fade(samples) && (Repeats(m_Clip!.Length == null) || !IsOver);
    }

    bool Repeats(bool asWritten) => Repeat == ERepeat.AsWritten ? asWritten : Repeat == ERepeat.Always;

    bool Fade(int samples)
    {
        m_Fade = Math.Max(0, m_Fade - m_FadePerSample * samples);
        return m_Fade > 0;
    }
}
