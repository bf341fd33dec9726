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

    static readonly string[] s_Answers = ["Validate", "NextRewardButton", "Close"], s_Ways = ["AgreeButton", "GuestLoginButton", "SkipFTUE"];

    double m_Latest;

    public override string Usage => "newcomer";

    static bool IsHome => EPBAppState.MainMenuLobby.Equals(PBMainLobbyPlayAppState.Instance?.StateMachine?.TopStateReference) && Main.TopState is GameAppState
        && !PBFTUEManager.HaveToGrantReward && MainSave.HasSeenPushNotifcation != -1;

    public override void Begin(string[] args) => m_Latest = World.Clock.RealTime + c_Patience;

    public override bool IsDone()
    {
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException($"The newcomer stays at {PBMainLobbyPlayAppState.Instance?.StateMachine?.TopStateReference}.");
        if (RegisterUI.IsLockedUIEvents || BlackFader.IsFading || LoadingScreen.IsShowing) return false;
        if (IsHome) return true;
        string[] names = Main.TopState is GameAppState ? s_Ways : s_Answers;
        var buttons = World.Scenes.Roots().SelectMany(static root => root.GetAll<Button>()).Where(button => names.Contains(button.Name) && button.IsInteractable).ToArray();
        buttons.MinBy(button => Array.IndexOf(names, button.Name)).Live()?.Click();
        return false;
    }
}
