using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Results;
using PawBrawl.Tutorials.Hand;

namespace PawBrawl.Tutorials;

/// <summary>A hand on the way home after the first match.</summary>
public sealed class ResultTutorials : TQBehaviour
{
    const float c_TutorialAnimOffset = 15;

    TutorialInput? m_ClickAnim;

    protected override void OnCreate()
    {
        base.OnCreate();
        FTUEResultScreenMenuState.OnlyHomeIsLeft += HighlightNextButton;
    }

    protected override void OnDestroyed()
    {
        FTUEResultScreenMenuState.OnlyHomeIsLeft -= HighlightNextButton;
        m_ClickAnim.Live()?.StopAndDestroy();
        base.OnDestroyed();
    }

    void HighlightNextButton(Button home) => CoroutineManager.DelayOneFrame(() =>
    {
        if (home != null) m_ClickAnim = TutorialInput.PointAt(home.Object, c_TutorialAnimOffset);
    }, this);
}
