using System.Numerics;
using PawBrawl.Engine.Input;

namespace PawBrawl.Services.Input;

public sealed partial class Uninput
{
    /// <summary>
    /// SingleTap, DoubleTap and TripleTap must stay in a row, because UpdateWaiting adds the tap
    /// count to the first.
    /// </summary>
    public enum EFiringGesture { None, LeftMove, RightMove, UpMove, DownMove, PinchIn, PinchOut, SingleTap, DoubleTap, TripleTap, LongTap }
    public enum EGestureInfos { None, LongTapEnd, LongTapStart, PinchStart, PinchEnd }
    enum EGestureStates { Freeing, Waiting, InitSingle, TrackingSingle, InitDouble, TrackingDouble, Analysing }

    /// <summary>Distances are squared pixels, times seconds.</summary>
    const int m_MaxDistTrigger = 1600, m_MinDistTrigger = 25, m_DBTapDistTrigger = 225;
    const float m_LongTouchMinDelay = 0.5f, m_LongTouchDelay = 1;
    /// <summary>
    /// The pinch limits apply to squared distances: 1.5 means fingers about 1.22 times as far apart
    /// as at first, 0.75 about 0.87 times.
    /// </summary>
    const float c_Straight = 0.8f, c_PinchOut = 1.5f, c_PinchIn = 0.75f, c_Nearly0 = 1e-5f;

    bool m_UseGest = true;
    EGestureStates m_GestureState = EGestureStates.Waiting;
    EFiringGesture m_FiredGesture;
    EGestureInfos m_GestureInfo;
    Vector2 m_Finger0StartPos;
    int m_FingersBaseDist, m_TapCount;
    /// <summary>
    /// Minus infinity makes the first touch start a new count of taps, whatever the time.
    /// </summary>
    double m_LastTap = double.NegativeInfinity;
    float m_TouchDelay;
    bool m_LongTapTrackOn;

    /// <summary>Taps, swipes and pinches, each once in a touch. The second value is always none.</summary>
    public static event Action<EFiringGesture, object?>? OnGestureRecognized;

    /// <summary>What was recognised in this frame.</summary>
    public static EFiringGesture Gesture { get => Instance.m_FiredGesture; set => Instance.m_FiredGesture = value; }
    public static EGestureInfos GestureInfo { get => Instance.m_GestureInfo; set => Instance.m_GestureInfo = value; }

    /// <summary>How far a long tap has come, from 0 to 1; below 0 before it counts as one.</summary>
    public static float LongTouchInfoValue { get; set; }

    /// <summary>Squared distance of two fingers, 1 where they began.</summary>
    public static float PinchValue { get; set; }

    public bool UseGestures { get => m_UseGest; set => m_UseGest = value; }

    /// <summary>Seconds between taps that belong together.</summary>
    public float MultipleTimeDelay { get; set; } = 0.185f;

    /// <summary>The next touch begins anew instead of joining earlier taps.</summary>
    public static void ResetContext() => Instance.m_LastTap = World.Time - 2 * Instance.MultipleTimeDelay;

    /// <summary>
    /// Clearing the taps keeps a touch that became a swipe or long tap from being reported as a tap
    /// too. A call from outside raises no event, since UpdateGesture clears the result before it
    /// looks for one.
    /// </summary>
    public void FireGesture(EFiringGesture gesture)
    {
        m_FiredGesture = gesture;
        m_TapCount = 0;
    }

    void UpdateGesture()
    {
        if (!m_UseGest) return;
        (m_FiredGesture, m_GestureInfo) = (EFiringGesture.None, EGestureInfos.None);
        DetectGesture();
        // Must follow DetectGesture, as it turns this frame's gesture and info into the state for
        // the next.
        FakeComputerGesture();
        if (m_FiredGesture != EFiringGesture.None) OnGestureRecognized?.Invoke(m_FiredGesture, null);
    }

    void DetectGesture()
    {
        var (p0, p1) = (m_FinalTouches[0].Position, m_FinalTouches[1].Position);
        switch (m_GestureState)
        {
            case EGestureStates.Freeing when m_TouchCount == 0: m_GestureState = EGestureStates.Waiting; break;
            case EGestureStates.Waiting when m_TouchCount == 0: UpdateWaiting(); break;
            case EGestureStates.Waiting when m_TouchCount == 1: m_GestureState = EGestureStates.InitSingle; break;
            case EGestureStates.Waiting when m_TouchCount == 2: m_GestureState = EGestureStates.InitDouble; break;
            // Runs one call after the finger was seen, even if it has gone since; the first entry
            // then still holds its last position, so a very short tap counts.
            case EGestureStates.InitSingle: InitGestureWithOneFinger(p0); break;
            case EGestureStates.TrackingSingle: UpdateGestureWithOneFinger(p0); break;
            case EGestureStates.InitDouble:
                (m_Finger0StartPos, m_FingersBaseDist, m_GestureState, m_GestureInfo) =
                    (p0, (int)Vector2.DistanceSquared(p0, p1), EGestureStates.TrackingDouble, EGestureInfos.PinchStart);
                break;
            case EGestureStates.TrackingDouble: UpdateGestureWithTwoFingers(p0, p1); break;
        }
    }

    void UpdateWaiting()
    {
        // The time runs from the start of the last touch. Taps begun at 0 and 0.15 seconds are
        // reported as a double tap once 0.335 has passed.
        if (m_TapCount < 1 || World.Time - m_LastTap <= MultipleTimeDelay) return;
        // Two taps give SingleTap + 2 - 1, which is DoubleTap. Four or more fire nothing and are
        // dropped.
        if (m_TapCount <= 3) FireGesture(EFiringGesture.SingleTap + m_TapCount - 1);
        m_TapCount = 0;
    }

    void InitGestureWithOneFinger(Vector2 p)
    {
        // The limit is a squared distance: a tolerance of 5 gives 5 * 225 = 1125, or about 33
        // pixels. One of 16 is halved to 8 first.
        float tolerance = m_ContinuousFingerTolerance > c_FingerToleranceBase ? m_ContinuousFingerTolerance / 2 : m_ContinuousFingerTolerance;
        // A touch that comes soon enough but too far from the last one leaves the count as it is.
        if (World.Time - m_LastTap >= MultipleTimeDelay) m_TapCount = 1;
        else if (Vector2.DistanceSquared(m_Finger0StartPos, p) < tolerance * m_DBTapDistTrigger) m_TapCount++;
        if (m_LongTapTrackOn) m_GestureInfo = EGestureInfos.LongTapEnd;
        (m_Finger0StartPos, m_TouchDelay, m_GestureState, m_LastTap) = (p, 0, EGestureStates.TrackingSingle, World.Time);
    }

    void UpdateGestureWithOneFinger(Vector2 p)
    {
        if (m_TouchCount != 1)
        {
            if (m_TouchCount > 2) return;
            // Sent when a lone finger lifts or a second one joins, even if no LongTapStart came
            // before.
            m_GestureInfo = EGestureInfos.LongTapEnd;
            m_GestureState = m_TouchCount == 0 ? EGestureStates.Waiting : EGestureStates.InitDouble;
            return;
        }
        var way = p - m_Finger0StartPos;
        // Under 5 pixels the finger rests, over 40 it may swipe; in between neither happens and
        // the touch is tracked further.
        int distance = (int)way.LengthSquared();
        if (distance < m_MinDistTrigger) HoldStill();
        else if (m_LongTapTrackOn) m_GestureInfo = EGestureInfos.LongTapEnd;
        if (distance > m_MaxDistTrigger) Swipe(Direction(way));
    }

    void HoldStill()
    {
        m_TouchDelay += World.Clock.Delta;
        if (m_TouchDelay >= m_LongTouchMinDelay) m_GestureInfo = EGestureInfos.LongTapStart;
        // Here LongTapEnd replaces the LongTapStart set just above, so the step that fires the
        // gesture also ends its tracking.
        if (m_TouchDelay >= m_LongTouchDelay)
        {
            FireGesture(EFiringGesture.LongTap);
            m_GestureInfo = EGestureInfos.LongTapEnd;
        }
        // The last tap is the start of this touch: after 0.75 seconds the value is 0.25 / 0.5 =
        // 0.5, after 0.25 seconds it is -0.5.
        LongTouchInfoValue = (float)(World.Time - m_LastTap - m_LongTouchMinDelay) / (m_LongTouchDelay - m_LongTouchMinDelay);
    }

    /// <summary>
    /// The direction has length 1, so X and Y cannot both pass 0.8. A swipe must lie within about
    /// 37 degrees of an axis; an even diagonal has 0.71 in both and fires nothing.
    /// </summary>
    void Swipe(Vector2 way)
    {
        if (way.X < -c_Straight) FireGesture(EFiringGesture.LeftMove);
        else if (way.X > c_Straight) FireGesture(EFiringGesture.RightMove);
        if (way.Y > c_Straight) FireGesture(EFiringGesture.UpMove);
        else if (way.Y < -c_Straight) FireGesture(EFiringGesture.DownMove);
    }

    void UpdateGestureWithTwoFingers(Vector2 p0, Vector2 p1)
    {
        if (m_TouchCount != 2)
        {
            (m_GestureState, m_GestureInfo) = (EGestureStates.Waiting, EGestureInfos.PinchEnd);
            return;
        }
        float distance = Vector2.DistanceSquared(p0, p1);
        // The lower bound of 1 avoids a division by zero when both fingers began in one place.
        PinchValue = distance / Math.Max(1, m_FingersBaseDist);
        // Fingers that began 100 pixels apart have a base of 10000, so they fire above 15000
        // (about 122 pixels) or below 7500 (about 87).
        if (distance > c_PinchOut * m_FingersBaseDist) FireGesture(EFiringGesture.PinchOut);
        else if (distance < c_PinchIn * m_FingersBaseDist) FireGesture(EFiringGesture.PinchIn);
    }

    /// <summary>The keys O and I stand for pinches. After any gesture all fingers must go before the next.</summary>
    void FakeComputerGesture()
    {
        if (Devices?.WentDown(EKey.O) == true) FireGesture(EFiringGesture.PinchOut);
        else if (Devices?.WentDown(EKey.I) == true)
        {
            FireGesture(EFiringGesture.PinchIn);
            m_GestureState = EGestureStates.Freeing;
        }
        else if (m_FiredGesture != EFiringGesture.None) m_GestureState = EGestureStates.Freeing;
        if (m_GestureInfo == EGestureInfos.LongTapEnd) (m_LongTapTrackOn, m_TouchDelay) = (false, 0);
        else if (m_GestureInfo == EGestureInfos.LongTapStart) m_LongTapTrackOn = true;
    }

    /// <summary>Of length 1, or none for next to nothing.</summary>
    internal static Vector2 Direction(Vector2 way) => way.Length() is > c_Nearly0 and var length ? way / length : Vector2.Zero;
}
