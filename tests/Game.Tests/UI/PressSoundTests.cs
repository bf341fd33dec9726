/*
 * Checks which sound a press makes and that changes made by code stay silent. The constructor
 * connects the interface's Pressing event to PressSounds and loads the sound banks. Control then
 * builds a control with a name and a look, Press submits it as a user would, and Heard reads the
 * sounds that are playing.
 */
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.UI.Events;

namespace PawBrawl.Game.Tests.UI;

/// <summary>Presses are heard, each as what it does, and only when somebody presses.</summary>
public sealed class PressSoundTests : IDisposable
{
    readonly ContentGame m_Content = new();
    readonly SceneObject m_Canvas;

    public PressSoundTests()
    {
        m_Content.Game.Loop.Add(new InputDevices());
        m_Content.Game.Loop.Add(new UserInterface()).Pressing += PressSounds.Play;
        // The bank list below is read from this bundle, so loading has to be done first.
        m_Content.Wait<bool>(done => AssetLoader.LoadAssetPackageAsync(EBundle.Static, done));
        FmodAudioPlayer.Instance.BankManager.LoadBundleList(EBundle.Static);
        m_Canvas = new SceneObject("Canvas");
        m_Canvas.Add<Canvas>();
    }

    public void Dispose() => m_Content.Dispose();

    /// <summary>
    /// What the master bus is playing right now, not a record of the past, so it is read straight
    /// after the presses.
    /// </summary>
    static string[] Heard => [.. FmodAudioPlayer.Instance.BusMaster!.Bus.GetPlaying().Select(static sound => sound.Event)];

    /// <summary>
    /// The look goes onto an image beside the control, as the sound can depend on both name and
    /// look.
    /// </summary>
    T Control<T>(string name, string look = "") where T : Control, new()
    {
        var o = new SceneObject(name, m_Canvas);
        o.Add<Image>(image => image.Style = look);
        return o.Add<T>();
    }

    /// <summary>
    /// Goes through the submit handler, because Click on its own counts as done by the game and
    /// makes no sound.
    /// </summary>
    static void Press(Control control) => ((ISubmit)control).OnSubmit();

    /// <summary>
    /// The name goes before the look: with leaf, Close cancels but ClaimMailButton confirms, and
    /// with lagoon, BackButton goes back but Validate confirms.
    /// </summary>
    [Theory]
    [InlineData("Close", "leaf", "Menu_Cancel")]
    [InlineData("MatchingCancelButton", "pale", "Menu_Cancel")]
    [InlineData("BackButton", "lagoon", "Menu_Transition_Back")]
    [InlineData("Background", "glass", "Menu_ButtonPress_Select")]
    [InlineData("Validate", "lagoon", "Menu_ButtonPress_Confirm")]
    [InlineData("ClaimMailButton", "leaf", "Menu_ButtonPress_Confirm")]
    [InlineData("FindMatchButton", "hero", "Menu_ButtonPress_Play")]
    [InlineData("PlayerButton", "deep", "Menu_ButtonPress_Select")]
    public void A_button_sounds_like_what_it_does(string name, string look, string sound)
    {
        Press(Control<Button>(name, look));
        Assert.Equal([sound], Heard);
    }

    [Fact]
    public void Switches_tabs_and_shut_buttons_have_sounds_of_their_own_and_what_the_game_does_has_none()
    {
        // Setting IsOn and calling Click change or trigger the controls without a press, so
        // nothing may be heard.
        var toggle = Control<Toggle>("Sound");
        toggle.IsOn = true;
        Control<Button>("Close").Click();
        Assert.Empty(Heard);

        Press(toggle);
        Control<Button>("Buy").Interactable = false;
        // A button that can't be used still answers a press, with the locked sound.
        Press(m_Canvas.Find("Buy")!.Get<Button>()!);
        Assert.Equal(["Menu_ButtonPress_Checkbox", "Menu_ButtonPress_Locked"], Heard);
    }
}
