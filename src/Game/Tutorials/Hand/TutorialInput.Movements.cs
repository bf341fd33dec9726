using System.Collections;
using System.Numerics;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.Tutorials.Hand;

/// <summary>What the hand does. Each movement begins anew when the hand was hidden for a while.</summary>
public sealed partial class TutorialInput
{
    const string c_Click = "Click";
    const float c_XScaling = 1.25f, c_YScaling = 1;

    /// <summary>How far a hand that points reaches up and to the right, in units of the interface.</summary>
    static readonly Vector2 c_Reach = new(90, 125);

    void StartClickAnim(Func<Vector3> origin, int clickNumber, float clickDuration, ELoopMode loop, Action? clickDone, Action? done)
    {
        m_Origin = origin;
        Start(origin(), () => ClickCoroutine(clickNumber, clickDuration, loop, clickDone), done);
    }

    void StartDragAnim(Func<Vector3>[] targets, float durationBetweenTarget, ELoopMode loop, Action? done) =>
        Start(targets.Length > 0 ? targets[0]() : Vector3.Zero, () => DragCoroutine(targets, durationBetweenTarget, loop), done);

    void StartFreeDragAnim(Vector3 origin, float magnitude, float cycleDuration, ELoopMode loop, Action? loopDone, Action? done) =>
        Start(origin with { Z = 0 }, () => FreeDragCoroutine(origin with { Z = 0 }, magnitude, cycleDuration, loop, loopDone), done);

    void Start(Vector3 first, Func<IEnumerator> movement, Action? done)
    {
        m_OnDone = done;
        Put(first);
        PopIn(() =>
        {
            m_Movement = movement;
            if (Object.ActiveInHierarchy) StartRoutine(movement());
        });
    }

    IEnumerator ClickCoroutine(int clickNumber, float clickDuration, ELoopMode loop, Action? clickDone)
    {
        do
        {
            yield return m_Hand.Press();
            for (int i = 1; i < clickNumber; i++)
            {
                yield return m_Hand.Release();
                yield return m_Hand.Press();
            }
            clickDone?.Invoke();
            AnimActivator.PlayAnimations(Object, c_Click);
            yield return Wait.Seconds(clickDuration);
            yield return m_Hand.Release();
        }
        while (loop != ELoopMode.None);
        Finish();
    }

    IEnumerator DragCoroutine(Func<Vector3>[] targets, float durationBetweenTarget, ELoopMode loop)
    {
        do
        {
            if (targets.Length > 0) Put(targets[0]());
            yield return m_Hand.Press();
            m_HandTrail.Object.SetActive(true);
            for (int i = 1; i < targets.Length; i++)
                for (float time = 0; time < durationBetweenTarget;)
                {
                    time += World.Clock.Delta;
                    Put(Vector3.Lerp(targets[i - 1](), targets[i](), TutorialHand.Smooth(time / durationBetweenTarget)));
                    yield return null;
                }
            m_HandTrail.Object.SetActive(false);
            yield return m_Hand.Release();
            if (loop == ELoopMode.PingPong) Array.Reverse(targets);
        }
        while (loop != ELoopMode.None);
        Finish();
    }

    IEnumerator FreeDragCoroutine(Vector3 origin, float magnitude, float cycleDuration, ELoopMode loop, Action? loopDone)
    {
        float unit = CanvasUtility.GameCanvas.Live()?.ScaleFactor ?? 1;
        var reach = new Vector3(c_XScaling, c_YScaling, 0) * magnitude * unit;
        bool reverse = false;
        do
        {
            Put(origin);
            yield return m_Hand.Press();
            yield return Circle(origin - reach with { Y = 0 }, reach, cycleDuration, reverse, 0);
            yield return Circle(origin + reach with { Y = 0 }, reach, cycleDuration, !reverse, 0.5f);
            yield return m_Hand.Release();
            reverse ^= loop == ELoopMode.PingPong;
            loopDone?.Invoke();
        }
        while (loop != ELoopMode.None);
        Finish();
    }

    IEnumerator Circle(Vector3 center, Vector3 reach, float duration, bool reverse, float offset)
    {
        for (float time = 0; time < duration;)
        {
            time += World.Clock.Delta;
            float t = time / duration;
            var (sin, cos) = MathF.SinCos((offset + (reverse ? 1 - t : t)) * MathF.Tau);
            Put(center + reach * new Vector3(cos, sin, 0));
            yield return null;
        }
    }
}
