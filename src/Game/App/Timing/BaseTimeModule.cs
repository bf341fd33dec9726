using PawBrawl.App.Boot;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;

namespace PawBrawl.App.Timing;

/// <summary>
/// Where gameplay takes its time from, so that the game can be slowed, hurried and stopped at one place. Of several modules
/// only the first drives. Scales ease towards what is asked for.
/// </summary>
public abstract class BaseTimeModule<T> : TQObject where T : TQObject, new()
{
    const float c_MaxDeltaTime = 0.032f, c_MaxUnscaledDeltaTime = 0.1f, c_FrameTime = 0.016f;
    const float c_Fast = 15, c_VeryFast = 45, c_Slow = 0.1f;
    const int c_FramesToSkip = 3, c_ScaleKeys = 8;

    static BaseTimeModule<T>? s_Instance;
    static float s_TimeScale = 1, s_TargetTimeScale = 1, s_TargetSlowdownScaleCoef = 1, s_TargetSpeedUpScaleCoef = 1;
    static int s_TimeStoppers;

    int m_FirstFramesSkipper = c_FramesToSkip;

    /// <summary>The first stopper came (true), or the last one went.</summary>
    public static event Action<bool>? OnPause;

    /// <summary>Counts the level's time.</summary>
    public static T? TimeCounter { get; private set; }

    /// <summary>Seconds of this frame: real ones, no more than 0.032, and those of the game, which stand still in a pause.</summary>
    public static float RealDeltaTime { get; private set; }
    public static float DeltaTime { get; private set; }
    public static float UnclampedDeltaTime { get; private set; }

    public static float SlowdownScaleCoef { get; private set; }
    public static float SpeedUpScaleCoef { get; private set; }
    public static float FinalTimeScale { get; private set; } = 1;
    public static float TimeScale => FinalTimeScale;

    /// <summary>Seconds of this frame whatever the game's time does.</summary>
    public static float UnscaledDeltaTime => Math.Min(World.Clock.RealDelta, c_MaxUnscaledDeltaTime);

    /// <param name="immediate">Jumps there instead of easing.</param>
    public static void SetTimeScale(float target, bool immediate)
    {
        s_TargetTimeScale = Math.Max(0, target);
        if (immediate) s_TimeScale = s_TargetTimeScale;
    }

    /// <summary>Slower for this frame; of several wishes the slowest counts.</summary>
    public static void Slowdown(float targetCoef) => s_TargetSlowdownScaleCoef = Math.Min(s_TargetSlowdownScaleCoef, targetCoef);

    /// <summary>Faster for this frame; of several wishes the fastest counts.</summary>
    public static void SpeedUp(float targetCoef) => s_TargetSpeedUpScaleCoef = Math.Max(s_TargetSpeedUpScaleCoef, targetCoef);

    /// <summary>Stops the game, or takes one stop back; it goes on when all are taken back.</summary>
    public static void PauseTime(bool pause)
    {
        if (!pause && s_TimeStoppers == 0)
        {
            TQLog.Error("BaseTimeModule.PauseTime() failed - all stoppers were already removed");
            return;
        }
        s_TimeStoppers += pause ? 1 : -1;
        if (s_TimeStoppers == (pause ? 1 : 0)) OnPause?.Invoke(pause);
    }

    /// <param name="maxDelta">Seconds; below 0 for no limit.</param>
    public static float GetDeltaTime(float maxDelta = -1)
    {
        float delta = s_Instance != null ? DeltaTime : World.Clock.Delta;
        return maxDelta < 0 ? delta : Math.Min(delta, maxDelta);
    }

    /// <summary>Turns the part of a gap that closes in a frame of 1/60 s into that of this frame.</summary>
    public static float Smooth60fps(float smoothing) => Math.Clamp(RealDeltaTime * smoothing / c_FrameTime, 0, 1);
    public static float ScaledSmooth60fps(float smoothing) => Math.Clamp(DeltaTime * smoothing / c_FrameTime, 0, 1);

    public override void Initialize()
    {
        base.Initialize();
        if (s_Instance != null) return;
        s_Instance = this;
        TimeCounter = AddTQComponent<T>();
        RealDeltaTime = DeltaTime = 0;
        SlowdownScaleCoef = SpeedUpScaleCoef = FinalTimeScale = 1;
        s_TimeScale = s_TargetTimeScale = s_TargetSlowdownScaleCoef = s_TargetSpeedUpScaleCoef = 1;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (s_Instance != this) return;
        s_Instance = null;
        TimeCounter = null;
    }

    public override void Update()
    {
        if (s_Instance != this || m_FirstFramesSkipper > 0 && m_FirstFramesSkipper-- > 0) return;
        if (s_TimeStoppers > 0) FinalTimeScale = 0;
        RealDeltaTime = Math.Min(World.Clock.RealDelta, c_MaxDeltaTime);
        DeltaTime = RealDeltaTime * FinalTimeScale;
        UnclampedDeltaTime = World.Clock.RealDelta * FinalTimeScale;
        OnUpdate();
        if (World.Loop.TryGet<InputDevices>() is { } keys) HearKeys(keys);
        LerpSmoothedValues();
        base.Update();
    }

    /// <summary>After the frame's times are known.</summary>
    protected virtual void OnUpdate() { }

    static void LerpSmoothedValues()
    {
        float t = Smooth60fps(TimeRSD.Instance.SmoothValue);
        s_TimeScale += t * (s_TargetTimeScale - s_TimeScale);
        SlowdownScaleCoef += t * (s_TargetSlowdownScaleCoef - SlowdownScaleCoef);
        SpeedUpScaleCoef += t * (s_TargetSpeedUpScaleCoef - SpeedUpScaleCoef);
        s_TargetSlowdownScaleCoef = s_TargetSpeedUpScaleCoef = 1;
        FinalTimeScale = s_TimeScale * SpeedUpScaleCoef * SlowdownScaleCoef;
    }

    /// <summary>F1 to F8 set the pace, S slows down and F hurries; only while cheats are allowed, since players press these too.</summary>
    static void HearKeys(InputDevices keys)
    {
        if (!Main.CanCheatGame()) return;
        bool isShift = keys.IsHeld(EKey.LeftShift), isSlow = keys.IsHeld(EKey.S);
        for (int i = 0; i < c_ScaleKeys; i++)
        {
            if (!keys.WentDown(EKey.F1 + i)) continue;
            float scale = isShift ? MathF.Pow(10, i / 3) * (i % 3 * (i % 3) + 1) : i + 1;
            SetTimeScale(isSlow ? 1 / scale : scale, false);
            break;
        }
        if (keys.IsHeld(EKey.F)) SpeedUp(isShift ? c_VeryFast : c_Fast);
        else if (isSlow) Slowdown(c_Slow);
    }
}
