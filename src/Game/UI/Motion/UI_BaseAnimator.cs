namespace PawBrawl.UI.Motion;

/// <summary>
/// A short animation of an interface object that screens ask for by name, through <see cref="AnimActivator"/>. It always
/// reports its end, also when it is interrupted, hidden or switched off: whoever waits for it would lock all input.
/// </summary>
public abstract class UI_BaseAnimator : TQBehaviour
{
    const float c_ShortestTime = 0.01f;
    const float c_LongestFrame = 0.1f;
    const float c_NotPlaying = -1;

    [Setting] float m_AnimationTime = 1;
    [Setting] bool m_DeactivateAtAwake;
    [Setting] bool m_DeactivateAtAnimEnd;
    [Setting] bool m_AnimateAtStart;
    [Setting] bool m_DestroyAtAnimationEnd;
    [Setting] bool m_DestroyScriptAtAnimationEnd;
    [Setting] bool m_MirrorHorizontally;
    [Setting] bool m_Loop;

    /// <summary>An endless one moves with all others that take as long, whenever they began: a picture can be faded into another one of the same.</summary>
    [Setting] bool m_IsInStep;
    [Setting] bool m_ConserveAnimationRatio = true;
    [Setting] bool m_IgnoreWhenInactive;
    [Setting] bool m_InitAtFirstFrame;

    /// <summary>
    /// Played by one above it that is just being switched on, it is not yet; if that is switched off again at once, nothing
    /// tells this one.
    /// </summary>
    bool m_IsAwake;

    /// <summary>Played already, so the first pose is not taken when the object is first shown.</summary>
    bool m_HasPlayed;

    Action? m_OnEnd;
    bool m_MirrorHorizontallyInternal;
    float m_CurrentAnimationTime = c_NotPlaying;
    float? m_PreviousAnimationTime;
    bool? m_PreviousAnimationWasMirrored;

    public string AnimName { get; set; } = "";

    public bool IsPlaying => m_CurrentAnimationTime >= 0;

    /// <summary>It never ends by itself.</summary>
    public bool IsLooping => m_Loop;

    /// <summary>Seconds.</summary>
    public float AnimationTime => m_AnimationTime;

    /// <summary>For one-shot animations made in code: the component goes when it has played.</summary>
    protected void PlayOnceIn(float seconds) =>
        (m_AnimationTime, m_DestroyScriptAtAnimationEnd, m_AnimateAtStart, m_DeactivateAtAnimEnd, m_DestroyAtAnimationEnd) = (seconds, true, false, false, false);

    public virtual void CreateDefaultCurves(float magicValue) { }

    /// <summary>Jumps to the last pose.</summary>
    public virtual void Stop()
    {
        if (IsPlaying) End(true);
    }

    /// <summary>Remembers the pose that the animation starts from.</summary>
    protected virtual void InitStartValues(SceneObject? anchor) { }

    /// <summary>Poses the object for a progress from 0 to 1.</summary>
    protected abstract void UpdateSpecificAnimation(float t);

    public bool Play() => Play(null, null, null);

    public bool Play(bool? mirrored, Action? onEndAnimation) => Play(null, onEndAnimation, mirrored);

    public bool PlayMirrored(Action? onEndAnimation) => Play(null, onEndAnimation, true);

    /// <summary>
    /// Plays forwards, or backwards when mirrored. False when it does not start; the callback has run then.
    /// </summary>
    /// <param name="anchor">Where to put the object first.</param>
    /// <param name="onEndAnimation">Runs at once if nothing would be seen, because the parent is inactive.</param>
    public bool Play(SceneObject? anchor, Action? onEndAnimation, bool? mirrored)
    {
        bool isParentInactive = Object.Parent is { } parent && !parent.ActiveInHierarchy;
        if (m_IgnoreWhenInactive && !Object.Active)
        {
            onEndAnimation?.Invoke();
            return false;
        }
        if (IsPlaying) End(false);
        if (IsPlaying)
        {
            // A listener of End has started it again; that play stays.
            onEndAnimation?.Invoke();
            return false;
        }

        if (isParentInactive) onEndAnimation?.Invoke();
        Guard(() => InitStartValues(anchor));
        Guard(() => Object.SetActive(true));
        // An object that hides itself in OnCreate has just done so, and is shown again.
        if (!Object.Active) Guard(() => Object.SetActive(true));
        // Showing it may have made a listener play it; that play is replaced by this one.
        var replaced = m_OnEnd;
        m_OnEnd = isParentInactive ? null : onEndAnimation;
        m_MirrorHorizontallyInternal = mirrored ?? m_MirrorHorizontally;

        float start = 0;
        if (m_ConserveAnimationRatio && m_PreviousAnimationTime is { } before)
            start = m_PreviousAnimationWasMirrored == m_MirrorHorizontallyInternal ? before : Math.Clamp(m_AnimationTime - before, 0, Math.Max(0, m_AnimationTime));
        m_CurrentAnimationTime = start;
        m_HasPlayed = true;
        m_PreviousAnimationTime = null;
        Guard(InitAnimation);
        if (replaced != null) Guard(replaced);
        // It cannot move on when something has switched it off as soon as it was shown.
        if (!EnabledInHierarchy) TellEnd();
        else if (!m_IsAwake && m_OnEnd != null) CoroutineManager.DelayOneFrame(() => { if (!m_IsAwake) TellEnd(); }, mode: ECoroutinePersistanceMode.Persistent);
        return true;
    }

    /// <summary>Shows the first pose of that direction without playing.</summary>
    public void InitAtFirstFrame(bool? mirrored = null)
    {
        // Begins at the first frame, not where an interrupted play would go on.
        if (IsPlaying) End(false);
        m_PreviousAnimationTime = null;
        Play(mirrored, null);
        if (IsPlaying) End(false);
    }

    /// <summary>Ends the play where it is; the next one goes on from there.</summary>
    public void Pause()
    {
        if (IsPlaying) End(false);
    }

    /// <param name="callOnEnd">Whether to jump to the last pose first.</param>
    public void End(bool callOnEnd)
    {
        if (callOnEnd) Guard(() => UpdateAnimationInternal(1));
        // Over before it is hidden, or being hidden would end it a second time, and with it whatever the listener plays next.
        StopTime(callOnEnd);
        if (m_DeactivateAtAnimEnd) Guard(() => Object.SetActive(false));
        TellEnd();
        if (m_DestroyScriptAtAnimationEnd) Destroy();
        if (m_DestroyAtAnimationEnd) Object.Destroy();
    }

    void TellEnd()
    {
        var onEnd = m_OnEnd;
        m_OnEnd = null;
        if (onEnd != null) Guard(onEnd);
    }

    /// <summary>Whatever fails on the way, the end is reported.</summary>
    void Guard(Action step)
    {
        try { step(); }
        catch (Exception e) { TQLog.Error(e, this); }
    }

    public void StopTime(bool forceReset)
    {
        if (!IsPlaying) return;
        bool isInterrupted = !forceReset && m_CurrentAnimationTime < m_AnimationTime;
        m_PreviousAnimationTime = isInterrupted ? m_CurrentAnimationTime : null;
        m_PreviousAnimationWasMirrored = isInterrupted ? m_MirrorHorizontallyInternal : null;
        m_CurrentAnimationTime = c_NotPlaying;
    }

    /// <summary>Shows the pose of the present time.</summary>
    public void InitAnimation() => UpdateAnimationInternal(Math.Clamp(m_CurrentAnimationTime / Math.Max(m_AnimationTime, c_ShortestTime), 0, 1));

    public void UpdateAnimationInternal(float t) => UpdateSpecificAnimation(m_MirrorHorizontallyInternal ? 1 - t : t);

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_DeactivateAtAwake) Object.SetActive(false);
    }

    protected override void OnStart()
    {
        if (IsPlaying) return;
        if (m_AnimateAtStart) Play();
        else if (m_InitAtFirstFrame && !m_HasPlayed) InitAtFirstFrame();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsPlaying) return;
        m_CurrentAnimationTime += Math.Min(World.Clock.RealDelta, c_LongestFrame);
        if (m_IsInStep) m_CurrentAnimationTime = (float)World.Clock.RealTime;
        if (m_Loop) m_CurrentAnimationTime %= Math.Max(m_AnimationTime, c_ShortestTime);
        if (m_CurrentAnimationTime >= m_AnimationTime) End(true);
        else InitAnimation();
    }

    protected override void OnEnabled() => m_IsAwake = true;

    protected override void OnDisabled()
    {
        m_IsAwake = false;
        Stop();
    }
}
