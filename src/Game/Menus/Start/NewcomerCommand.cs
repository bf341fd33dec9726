using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Scripting;
using PawBrawl.Menus.Lobby;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Events;

namespace PawBrawl.Menus.Start;

/// <summary>Somebody plays for the first time, as a guest, and wants no lessons: he says yes to everything until he stands in the lobby. Who is known just goes there.</summary>
public sealed class NewcomerCommand : ScriptCommand
{
    const double c_Patience = 120;

    /// <summary>Seconds in which a screen answers a press.</summary>
    const double c_Answer = 3;

    static readonly string[] s_Answers = ["Validate", "NextRewardButton", "Close"], s_Ways = ["AgreeButton", "GuestLoginButton", "SkipFTUE"];

    double m_Latest, m_LastPress;
    string m_Pressed = "";

    public override string Usage => "newcomer";

    static bool IsHome => PBMainLobbyPlayAppState.Instance?.StateMachine?.TopState is MainMenuLobbyMenuState { HasBegun: true } && Main.TopState is GameAppState;

    public override void Begin(string[] args) => m_Latest = World.Clock.RealTime + c_Patience;

    public override bool IsDone()
    {
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException($"The newcomer stays at {PBMainLobbyPlayAppState.Instance?.StateMachine?.TopStateReference}.");
        if (RegisterUI.IsLockedUIEvents || BlackFader.IsFading || LoadingScreen.IsShowing) return false;
        // On a slow machine the game would ask about its quality and lead the script into the settings.
        MainSave.DontAskQuality = true;
        // Nor into the party that he was in when the game was closed.
        ProgressionSave.Party = "";
        // Nor is it to ask after his first match.
        if (MainSave.HasSeenPushNotifcation == -1) MainSave.HasSeenPushNotifcation = 0;
        if (IsHome) return true;
        bool isAsked = Main.TopState is not GameAppState;
        string[] names = isAsked ? s_Answers : s_Ways;
        var buttons = World.Scenes.Roots().SelectMany(static root => root.GetAll<Button>()).Where(button => names.Contains(button.Name) && button.IsInteractable).ToArray();
        if (buttons.MinBy(button => Array.IndexOf(names, button.Name)) is not { } next || next.Name == m_Pressed && World.Clock.Time < m_LastPress + c_Answer) return false;
        if (!isAsked) (m_Pressed, m_LastPress) = (next.Name, World.Clock.Time);
        next.Click();
        return false;
    }
}
