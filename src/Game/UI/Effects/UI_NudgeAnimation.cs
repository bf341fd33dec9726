using System.Collections;
using PawBrawl.UI.Motion;

namespace PawBrawl.UI.Effects;

/// <summary>Plays a row of animations, each a moment after the one before, to catch the eye.</summary>
public sealed class UI_NudgeAnimation : TQBehaviour
{
    [Setting] UI_BaseAnimator[] m_Animations = [];
    [Setting] float m_Delay = 0.1f;

    public void StartAnimation()
    {
        if (m_Animations.Length > 0) StartRoutine(PlayInTurn());
    }

    /// <summary>All go back to their first pose. Those whose turn has not come yet still play.</summary>
    public void StopAnimation()
    {
        foreach (var animation in m_Animations)
            if (animation) animation.InitAtFirstFrame();
    }

    IEnumerator PlayInTurn()
    {
        foreach (var animation in m_Animations)
        {
            if (m_Delay > 0) yield return Wait.Seconds(m_Delay);
            if (animation) animation.Play();
        }
    }
}
