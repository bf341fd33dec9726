using System.Collections;

namespace PawBrawl.Tutorials.Hand;

/// <summary>The hand itself, which flattens as it presses.</summary>
public sealed class TutorialHand : TQBehaviour
{
    const float c_PressTime = 0.25f, c_ClickDownScale = 0.85f;

    [Setting] SceneObject? m_ScaledTransform;
    Routine? m_CurrentAnim;

    public void PlayClickDownAnim(Action? done = null) => Play(reverse: false, done);
    public void PlayClickUpAnim(Action? done = null) => Play(reverse: true, done);

    /// <summary>It stays pressed.</summary>
    public void StopCurrentAnim()
    {
        if (m_CurrentAnim == null) return;
        m_CurrentAnim.Stop();
        m_CurrentAnim = null;
        UpdateScaleRatio(1);
    }

    /// <param name="t">From 0, at rest, to 1, pressed.</param>
    public void UpdateScaleRatio(float t)
    {
        if (m_ScaledTransform.Live() is { } hand) hand.LocalScale = hand.LocalScale with { Y = float.Lerp(1, c_ClickDownScale, Smooth(t)) };
    }

    public IEnumerator PlayClickDownAnimCoroutine(float animDuration, bool reverse, Action? done = null)
    {
        for (float time = 0; time < animDuration;)
        {
            time += World.Clock.Delta;
            UpdateScaleRatio(reverse ? 1 - time / animDuration : time / animDuration);
            yield return null;
        }
        m_CurrentAnim = null;
        done?.Invoke();
    }

    internal IEnumerator Press() => PlayClickDownAnimCoroutine(c_PressTime, reverse: false);
    internal IEnumerator Release() => PlayClickDownAnimCoroutine(c_PressTime, reverse: true);

    /// <summary>Starts and ends gently.</summary>
    internal static float Smooth(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return t * t * (3 - 2 * t);
    }

    void Play(bool reverse, Action? done)
    {
        m_CurrentAnim?.Stop();
        m_CurrentAnim = StartRoutine(PlayClickDownAnimCoroutine(c_PressTime, reverse, done));
    }
}
