using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Tutorials.Hand;

/// <summary>A few words that float over the game.</summary>
public sealed class TutorialInGameText : BaseTutorial
{
    public const float c_DefaultVisiblityDuration = -1;

    Text m_Text = null!;

    public string Text { get => m_Text.Live()?.Value ?? ""; set { if (m_Text != null) m_Text.Value = value ?? ""; } }

    /// <param name="origin">In pixels from the window's lower left corner.</param>
    /// <param name="visibilityDuration">Seconds of game time; below 0 it stays until it is stopped.</param>
    public static TutorialInGameText? DisplayTutorialText(string text, Vector3 origin, float visibilityDuration = c_DefaultVisiblityDuration, Action? done = null)
    {
        if (InstantiateTutorialInGameText() is not { } made)
        {
            done?.Invoke();
            return null;
        }
        made.Object.Position = origin;
        made.Text = text;
        made.Display(visibilityDuration, done);
        return made;
    }

    /// <summary>In the middle of the window.</summary>
    public static TutorialInGameText? DisplayTutorialText(string text, float visibilityDuration = c_DefaultVisiblityDuration, Action? done = null) =>
        DisplayTutorialText(text, new(UserInterface.Current!.ScreenSize / 2, 0), visibilityDuration, done);

    public static TutorialInGameText? InstantiateTutorialInGameText() => InstantiateTutorial<TutorialInGameText>("InGameTutorialText");

    /// <param name="done">When it has gone.</param>
    public void Display(float visibilityDuration = c_DefaultVisiblityDuration, Action? done = null)
    {
        m_OnDone = done;
        PopIn(() => { if (visibilityDuration > 0) CoroutineManager.Delay(visibilityDuration, StopAndDestroy, this); });
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Text = Object.GetBelow<Text>(includeInactive: true)!;
        m_Text.IsValid("TutorialInGameText.Text");
    }
}
