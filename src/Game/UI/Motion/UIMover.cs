/*
 * Carries an object to a target in screen space, through states that OnUpdate advances. DoMove
 * fixes the start, the target and the random values, then enters Spreading or Moving; Spread leads
 * on to Waiting or Moving, and Move finishes in End, where the callback runs. State changes go
 * through SetState, which restarts m_Time, so each state measures its own time from 0. Place
 * converts the screen position back to world space.
 */
using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Helpers;
using PawBrawl.UI.Layout;

namespace PawBrawl.UI.Motion;

/// <summary>Flies an element over the screen: it jumps aside, rests and then bends its way to a target.</summary>
public class UIMover : TQBehaviour
{
    public enum EState { Init, Spreading, Waiting, Moving, End }

    [Setting] float m_MoveDuration = 1;
    [Setting] EEasing m_MoveTimeCurve = EEasing.InOutSine;
    [Setting("AxisCurvaturePercent")] float m_AxisCurvaturePercent = 0.4f;
    [Setting] float m_SpreadDuration = 0.5f;
    [Setting] float m_SpreadMaxDistance = 300;
    [Setting] EEasing m_SpreadTimeCurve = EEasing.OutSine;
    [Setting] bool m_Waiting = true;
    [Setting] float m_WaitingDuration = 0.5f;
    [Setting] float m_WaitingDurationVariation = 0.1f;
    [Setting] bool m_UseUnscaledDeltaTime = true;

    Vector3 m_TargetDestination, m_SpreadTargetPosition, m_InitialPosition;
    float m_RandomWaitingDuration, m_Time;
    EState m_State;
    bool m_IsNormalCurvatureOrder;

    public event Action<UIMover, EState>? OnStateChanged;

    protected Canvas? m_Canvas;

    /// <summary>Called once; true when the mover was destroyed on its way.</summary>
    protected Action<bool>? m_OnEnd;

    /// <summary>How far one axis lags behind the other, -1 to 1; 0 flies straight.</summary>
    [NotSetting] public float AxisCurvaturePercent { get => m_AxisCurvaturePercent; set => m_AxisCurvaturePercent = value; }

    public float DeltaTime => m_UseUnscaledDeltaTime ? World.Clock.RealDelta : World.Clock.Delta;

    public void DoMove(Vector3 target, bool spreadFirst, Action<bool>? onEnd)
    {
        m_InitialPosition = CanvasUtility.WorldToScreenPoint(m_Canvas, Object.Position);
        m_TargetDestination = CanvasUtility.WorldToScreenPoint(m_Canvas, target);
        m_OnEnd = onEnd;
        // With the default settings this lies between 0.4 and 0.6 seconds, so movers started
        // together do not all leave at the same moment.
        m_RandomWaitingDuration = m_WaitingDuration + Lehmer.Range(-m_WaitingDurationVariation, m_WaitingDurationVariation);
        float reach = m_SpreadMaxDistance * (m_Canvas != null ? m_Canvas.ScaleFactor : 1);
        m_SpreadTargetPosition = m_InitialPosition + new Vector3(RandomPoints.InDisc() * reach, 0);
        // Comes last: entering Moving compares start and target to choose the leading axis, and
        // listeners are called at once.
        SetState(spreadFirst ? EState.Spreading : EState.Moving);
    }

    public void Recycle()
    {
        SetState(EState.Init);
        Object.SetActive(false);
    }

    /// <summary>Shown above all others beside it.</summary>
    public void Reuse()
    {
        Object.SetActive(true);
        Object.SiblingIndex = int.MaxValue;
    }

    protected virtual void FindCanvas()
    {
        m_Canvas = CanvasUtility.RootCanvas(Object);
        m_Canvas.IsValid("Canvas");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindCanvas();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_State is EState.Init or EState.End) return;
        m_Time += DeltaTime;
        if (m_State == EState.Spreading) Spread();
        else if (m_State == EState.Moving) Move();
        else if (m_Time >= m_RandomWaitingDuration) SetState(EState.Moving);
    }

    void Spread()
    {
        Place(Vector3.Lerp(m_InitialPosition, m_SpreadTargetPosition, Eased(m_SpreadTimeCurve, m_Time / m_SpreadDuration)));
        if (m_Time < m_SpreadDuration) return;
        // The flight begins where the spread ended. This must be set before SetState, which reads
        // it when it enters Moving.
        m_InitialPosition = m_SpreadTargetPosition;
        SetState(m_Waiting ? EState.Waiting : EState.Moving);
    }

    void Move()
    {
        // Each axis takes length seconds, and the following one is shifted by lag. With a duration
        // of 1 and a curvature of 0.4, lag is 0.2 and length 0.8: the leading axis arrives at 0.8,
        // while the following one runs from 0.2 to 1.
        float lag = m_MoveDuration * Math.Clamp(m_AxisCurvaturePercent, -1, 1) / 2, length = m_MoveDuration - Math.Abs(lag);
        float leading = Eased(m_MoveTimeCurve, m_Time / length), following = Eased(m_MoveTimeCurve, (m_Time - lag) / length);
        var part = new Vector3(m_IsNormalCurvatureOrder ? leading : following, m_IsNormalCurvatureOrder ? following : leading, Math.Clamp(m_Time / m_MoveDuration, 0, 1));
        Place(m_InitialPosition + (m_TargetDestination - m_InitialPosition) * part);
        if (m_Time >= m_MoveDuration) SetState(EState.End);
    }

    void SetState(EState state)
    {
        (m_Time, m_State) = (0, state);
        // Time and state are already set when listeners run, and they hear of End before the end
        // callback does.
        OnStateChanged?.Invoke(this, state);
        // Signed offsets are compared: 100 in X and 300 in Y gives 300 > 100, so X leads and Y
        // follows.
        if (state == EState.End) TellEnd(isDestroyed: false);
        else if (state == EState.Moving) m_IsNormalCurvatureOrder = m_TargetDestination.Y - m_InitialPosition.Y > m_TargetDestination.X - m_InitialPosition.X;
    }

    protected void TellEnd(bool isDestroyed)
    {
        // Cleared before the call, so that it cannot run twice and a DoMove made inside the
        // callback keeps the callback it sets.
        var onEnd = m_OnEnd;
        m_OnEnd = null;
        onEnd?.Invoke(isDestroyed);
    }

    void Place(Vector3 screen) => Object.Position = CanvasUtility.ScreenToWorldPoint(m_Canvas, screen);

    /// <summary>
    /// The clamp cuts off easings that overshoot, so the element stays between its two end points.
    /// </summary>
    static float Eased(EEasing easing, float time) => Math.Clamp(easing.At(time), 0, 1);
}
