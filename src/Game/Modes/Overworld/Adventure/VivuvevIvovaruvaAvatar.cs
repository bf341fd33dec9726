/*
 * Moves the figure by two tweens and an animator. The tween on the child AvatarImage makes the
 * hops, the one on this object joins it for the cut scene, and the animator plays the fast-forward
 * clips through two bools. OnCreate gathers them, and the calls that start a motion do nothing
 * where one is missing. The take-off clip reports its end through OnClipEvent, which leads to the
 * event handlers and back to the resting position.
 */
using System.Numerics;
using PawBrawl.App.MetaGames;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>The figure on the road. It stays where it is; the road moves below it.</summary>
public sealed class VivuvevIvovaruvaAvatar : TQBehaviour, IAnimatorListener
{
    const string c_StartPlayPreAnim = "startPlayPreAnim", c_StartPlayFlyInAnim = "startPlayFlyInAnim", c_Squash = "Hop";

    TweenValue? m_ParentTweener;
    TweenValue m_Tweener = null!;
    Area m_AvatarImgTransform = null!;
    Animator? m_PreFastForwardAnimator;

    public AvatarFigure? Figure => Object.Find("AvatarImage")?.Get<AvatarFigure>();

    public void AvatarJump()
    {
        // A hop in progress is left to finish. A call in the meantime is dropped, not queued, and
        // its squash with it.
        if (m_Tweener == null || m_Tweener.IsActive) return;
        m_Tweener.Play();
        AnimActivator.PlayAnimations(m_Tweener.Object, c_Squash);
    }

    public void SetAnimationLoop(bool loops)
    {
        if (m_Tweener != null) m_Tweener.Loop = loops;
    }

    public void SetAnimationDuration(float seconds)
    {
        if (m_Tweener != null) m_Tweener.Duration = seconds;
    }

    public float GetAnimationDuration() => m_Tweener.Live()?.Duration ?? 0;

    /// <summary>Called when it has landed.</summary>
    public void OnEnd(Action callback)
    {
        if (m_Tweener != null) m_Tweener.OnEnd = callback;
    }

    /// <summary>It curls up and takes off.</summary>
    public void StartPreFastForwardScene() => m_PreFastForwardAnimator.Live()?.SetBool(c_StartPlayPreAnim, true);

    public void StartAvatarFlyIn()
    {
        TQLog.Log("Avatar Fly In");
        m_PreFastForwardAnimator.Live()?.SetBool(c_StartPlayFlyInAnim, true);
    }

    /// <summary>It hops out of the picture.</summary>
    public void StartNextLevelCutScene()
    {
        m_Tweener.Live()?.Play();
        m_ParentTweener.Live()?.Play();
    }

    public void ResetAvatarPosition()
    {
        // Both tweens stop before the positions are written, so neither is still playing over
        // them. The image loses only its height and keeps its X, while the figure's own area goes
        // to zero on both axes.
        m_Tweener.Live()?.Stop();
        m_ParentTweener.Live()?.Stop();
        if (m_AvatarImgTransform != null) m_AvatarImgTransform.AnchoredPosition = m_AvatarImgTransform.AnchoredPosition with { Y = 0 };
        Get<Area>()!.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>Told by the clip.</summary>
    public void OnPreFastForwardSceneAnimEnded()
    {
        m_PreFastForwardAnimator.Live()?.SetBool(c_StartPlayPreAnim, false);
        // Listeners hear of the end before the position is reset, so they still find the figure
        // where the clip left it.
        VivuvevIvovaruvaEventHandlers.TriggerAvatarPreFastForwardAnimationEnded();
        TQLog.Log("Pre Fast Forward Animation ended. Reset pos now!!! " + Get<Area>()!.AnchoredPosition);
        ResetAvatarPosition();
    }

    void IAnimatorListener.OnClipEvent(string name, object? argument)
    {
        // The clip's event carries the method's name as text, so whoever renames the method must
        // change the clip too.
        if (name == nameof(OnPreFastForwardSceneAnimEnded)) OnPreFastForwardSceneAnimEnded();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (m_ParentTweener, m_PreFastForwardAnimator) = (Get<TweenValue>(), Get<Animator>());
        FindComponent(out m_Tweener, "AvatarImage");
        FindComponent(out m_AvatarImgTransform, "AvatarImage");
    }
}
