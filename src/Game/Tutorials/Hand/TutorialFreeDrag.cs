using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.Tutorials.Hand;

/// <summary>A hand that draws eights below a few words, until it is stopped: drag wherever you like.</summary>
public sealed class TutorialFreeDrag : BaseTutorial
{
    const string c_Bump = "Bump";
    const float c_Magnitude = 100, c_CycleDuration = 1;

    TutorialInGameText m_Text = null!;
    TutorialInput m_Input = null!;

    public string Text { get => m_Text.Live()?.Text ?? ""; set { if (m_Text != null) m_Text.Text = value; } }

    /// <param name="origin">In pixels from the window's lower left corner.</param>
    public static TutorialFreeDrag? DisplayFreeDrag(Vector3 origin, string? text = null, Action? done = null)
    {
        if (InstantiateTutorialInGameText() is not { } made)
        {
            done?.Invoke();
            return null;
        }
        if (text != null) made.Text = text;
        made.Object.Position = CanvasUtility.ScreenToWorldPoint(origin);
        made.m_OnDone += done;
        return made;
    }

    /// <summary>In the middle of the window.</summary>
    public static TutorialFreeDrag? DisplayFreeDrag(string? text = null, Action? done = null) => DisplayFreeDrag(new(UserInterface.Current!.ScreenSize / 2, 0), text, done);

    public static TutorialFreeDrag? InstantiateTutorialInGameText() => InstantiateTutorial<TutorialFreeDrag>("FreeDragTutorial");

    public void StartAnim(Action? done = null)
    {
        m_OnDone += done;
        m_Text.Live()?.Display();
        m_Input.Live()?.PlayFreeDragAnim(c_Magnitude, c_CycleDuration, () => AnimActivator.PlayAnimations(Object, c_Bump));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Text = Object.GetBelow<TutorialInGameText>(includeInactive: true)!;
        m_Input = Object.GetBelow<TutorialInput>(includeInactive: true)!;
        m_Text.IsValid("TutorialFreeDrag.Text");
        m_Input.IsValid("TutorialFreeDrag.Input");
    }

    protected override void OnStart() => StartAnim();
}
