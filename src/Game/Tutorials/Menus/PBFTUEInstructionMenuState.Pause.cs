using PawBrawl.Engine.Interface;
using PawBrawl.Tutorials.Hand;
using PawBrawl.UI.Motion;

namespace PawBrawl.Tutorials.Menus;

/// <summary>Hands that point, and how a lesson steps aside while something else needs the screen.</summary>
public abstract partial class PBFTUEInstructionMenuState
{
    const string c_LayerAnimation = "ShowLayer";
    const float c_DelayBeforeResume = 0.5f, c_TutorialAnimOffset = 15;

    /// <summary>Seconds in which everybody has read two sentences.</summary>
    const float c_DelayBeforeClickAnim = 7;

    readonly List<BaseTutorial> m_Hands = [];
    SceneObject? m_ClickAnimPosition;
    TutorialInput? m_ClickAnim;
    Routine? m_TryToResume;
    float m_Unanswered;

    /// <summary>Told once for each change.</summary>
    public event Action? OnFTUEPause, OnFTUEResume;

    public bool IsFTUEPaused { get; private set; }

    /// <summary>A hand that taps on a control until it is stopped by <see cref="StopHand"/>.</summary>
    /// <param name="clickAnim">The one that points there already: it stays.</param>
    /// <param name="newParent">The hand belongs to this and hides with it.</param>
    public TutorialInput? PlayClickAnim(SceneObject? animPosition, TutorialInput? clickAnim = null, SceneObject? newParent = null)
    {
        EnableSkipButton(true);
        if (animPosition == null || clickAnim != null) return clickAnim;
        return Keep(TutorialInput.PointAt(animPosition, c_TutorialAnimOffset, newParent));
    }

    /// <summary>Taps on the words, for who does not know that a tap goes on.</summary>
    public void PlayInstructionClickAnimation() => m_ClickAnim = PlayClickAnim(m_ClickAnimPosition, m_ClickAnim.Live());

    public void StopInstructionClickAnimation()
    {
        m_Unanswered = 0;
        StopHand(ref m_ClickAnim);
    }

    /// <summary>Fades out the whole lesson while something else needs the screen. What is shown or hidden meanwhile takes effect when it resumes.</summary>
    public virtual void Pause()
    {
        CoroutineManager.StopCoroutine(m_TryToResume);
        m_TryToResume = null;
        if (IsFTUEPaused) return;
        SetPaused(true);
        OnFTUEPause?.Invoke();
    }

    public virtual void Resume()
    {
        m_TryToResume = null;
        if (!IsFTUEPaused) return;
        SetPaused(false);
        OnFTUEResume?.Invoke();
    }

    /// <summary>In half a second, unless it is paused again by then.</summary>
    public virtual void TryToResume() => m_TryToResume ??= CoroutineManager.Delay(c_DelayBeforeResume, Resume);

    /// <summary>For hands of any kind: they step aside with the lesson and leave with it.</summary>
    protected T? Keep<T>(T? hand) where T : BaseTutorial
    {
        m_Hands.RemoveAll(static gone => gone == null);
        if (hand == null) return null;
        m_Hands.Add(hand);
        hand.Object.SetActive(!IsFTUEPaused);
        return hand;
    }

    protected static void StopHand<T>(ref T? hand) where T : BaseTutorial
    {
        hand.Live()?.StopAndDestroy();
        hand = null;
    }

    /// <summary>Shows a hand at a control, or takes it away.</summary>
    protected void Highlight(ref TutorialInput? hand, bool active, SceneObject? target)
    {
        if (!active) StopHand(ref hand);
        else if (target != null) hand = PlayClickAnim(target, hand.Live());
    }

    void StopHands()
    {
        foreach (var hand in m_Hands) hand.Live()?.StopAndDestroy();
        m_Hands.Clear();
    }

    void SetPaused(bool paused)
    {
        IsFTUEPaused = paused;
        foreach (var hand in m_Hands) hand.Live()?.Object.SetActive(!paused);
        if (m_GuiPrefab.Live()?.Get<CanvasGroup>() is not { } layer) return;
        layer.BlocksRays = layer.Interactable = !paused;
        AnimActivator.PlayAnimations(m_GuiPrefab, c_LayerAnimation, mirrored: paused);
    }

    void Forget()
    {
        CoroutineManager.StopCoroutine(m_TryToResume);
        (m_TryToResume, IsFTUEPaused) = (null, false);
    }
}
