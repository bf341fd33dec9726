using PawBrawl.Engine.Animation;

namespace PawBrawl.UI.Motion;

/// <summary>Waits for its first user.</summary>
public static class AnimatorHelper
{
    /// <summary>
    /// Calls back when the state that was just asked for has played through. Never when the animator is destroyed before.
    /// </summary>
    public static void OnAnimationEnd(Animator animator, Action onComplete) => CoroutineManager.DelayOneFrame(() =>
    {
        if (animator != null) animator.WhenPlayed(() => { if (animator != null) onComplete(); });
    });
}
