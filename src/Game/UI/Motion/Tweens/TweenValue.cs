using PawBrawl.Engine.Animation;

namespace PawBrawl.UI.Motion;

/// <summary>
/// Moves a number from one value to another and writes it into a property of an object. With a delay the values are added
/// to what the property held when the delay ran out; without one they are absolute.
/// </summary>
public sealed class TweenValue : TQBehaviour
{
    float m_CurrentTime;
    bool m_PingPongState = true;
    bool m_Inited, m_Reversed;
    int m_AlternatorValue = 1;
    TweenProperty? m_Property;
    float? m_InitValue;
    bool m_Awake;

    public EEasing Curve { get; set; } = EEasing.InCirc;
    public bool UseCustomCurve { get; set; }
    public Curve CustomCurve { get; set; }
    public float StartValue { get; set; }
    public float EndValue { get; set; } = 1;

    /// <summary>Seconds.</summary>
    public float Duration { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>Runs back after it has arrived.</summary>
    public bool PingPong { get; set; }

    /// <summary>Each cycle has the other sign.</summary>
    public bool Alternator { get; set; }

    public EDeltaTime TimeMode { get; set; }
    public bool PlayAtStart { get; set; } = true;

    /// <summary>Takes the property's value at the start as the one to add to, and applies the tween at once.</summary>
    public bool InitPropertyAtStart { get; set; }

    /// <summary>Seconds before it begins; used up by waiting.</summary>
    public float WaitDelay { get; set; }

    public ETweenProperty Property { get; set; } = ETweenProperty.None;

    /// <summary>Destroys the target.</summary>
    public bool DestroyAtEnd { get; set; }

    /// <summary>The object moved; this one when left out.</summary>
    public SceneObject? Ref { get; set; }

    [NotSetting] public Action? OnEnd { get; set; }

    public bool IsActive { get; private set; } = true;

    public float Value => GetValue(m_CurrentTime);

    /// <summary>How far it is, 0 to 1 along its curve.</summary>
    public float RatioValue => UseCustomCurve ? CustomCurve.At(Share(m_CurrentTime)) : Curve.At(Share(m_CurrentTime));

    SceneObject Target => Ref != null ? Ref : Object;

    public void Play() => Begin(0, forwards: true, reversed: false);

    /// <param name="position">0 to 1; there and back for a tween that runs back.</param>
    public void PlayAt(float position)
    {
        if (!PingPong) Begin(Duration * position, forwards: true, reversed: false);
        else if (position <= 0.5f) Begin(2 * position * Duration, forwards: position < 0.5f, reversed: false);
        else Begin(2 * (1 - position) * Duration, forwards: false, reversed: false);
    }

    public void PlayFromLastPosition() => PlayAt(Share(m_CurrentTime));

    public void ReversPlay()
    {
        Begin(Duration, forwards: false, reversed: true);
        m_AlternatorValue = 1;
    }

    /// <summary>Back to the start, without writing anything.</summary>
    public void Stop()
    {
        (m_CurrentTime, m_AlternatorValue, m_PingPongState, IsActive, m_Inited) = (0, 1, true, false, false);
    }

    public float GetValue(float time) => UseCustomCurve
        ? StartValue + (EndValue - StartValue) * CustomCurve.At(Share(time)) * m_AlternatorValue
        : Curve.At(Share(time), StartValue, EndValue) * m_AlternatorValue;

    public float GetValueAt(float position) => GetValue(Duration * position);

    public void ApplyProperty(float position) => m_Property?.SetProperty(Target, GetValueAt(position));

    public void SetEndTime() => m_CurrentTime = m_Reversed != PingPong ? 0 : Duration;

    public void SwitchAlternator()
    {
        if (Alternator) m_AlternatorValue = -m_AlternatorValue;
    }

    public void Init()
    {
        if (m_Awake) return;
        m_Awake = true;
        IsActive = PlayAtStart;
        m_Property = TweenProperty.GetProperty(Property);
        if (PlayAtStart && WaitDelay <= 0) Advance();
        if (!InitPropertyAtStart || m_Property == null) return;
        m_InitValue = m_Property.GetProperty(Target);
        m_Property.SetProperty(Target, Value);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Init();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Advance();
    }

    void Begin(float time, bool forwards, bool reversed) =>
        (m_CurrentTime, m_PingPongState, IsActive, m_Inited, m_Reversed) = (time, forwards, true, false, reversed);

    void Advance()
    {
        if (!IsActive) return;
        float dt = TimeMode == EDeltaTime.Scaled ? World.Clock.Delta : World.Clock.RealDelta;
        if (WaitDelay > 0)
        {
            WaitDelay -= dt;
            if (WaitDelay > 0) return;
            if (!m_Inited) m_Property?.InitProperty(Target, m_InitValue);
            m_Inited = true;
            dt = -WaitDelay;
        }
        m_CurrentTime += m_PingPongState ? dt : -dt;
        bool isOver = false;
        if (m_CurrentTime < 0 || m_CurrentTime > Duration)
        {
            if (Loop || PingPong && m_PingPongState) BeginCycle();
            else isOver = true;
        }
        if (isOver) End();
        m_Property?.SetProperty(Target, Value);
        if (isOver && DestroyAtEnd) Target.Destroy();
        if (isOver) OnEnd?.Invoke();
    }

    /// <summary>Without a duration it is at its end at once.</summary>
    float Share(float time) => Duration > 0 ? time / Duration : 1;

    void BeginCycle()
    {
        if (PingPong && m_PingPongState)
        {
            m_CurrentTime = 2 * Duration - m_CurrentTime;
            m_PingPongState = false;
            return;
        }
        m_CurrentTime = PingPong ? -m_CurrentTime : m_CurrentTime - Duration;
        SwitchAlternator();
        m_PingPongState = true;
    }

    void End()
    {
        SetEndTime();
        m_PingPongState = true;
        IsActive = false;
    }
}
