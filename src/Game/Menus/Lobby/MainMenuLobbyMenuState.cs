using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Matching;
using PawBrawl.Menus.Party;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Menus.Lobby;

/// <summary>The hub. So far its large button is the only one that leads anywhere: into a match.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class MainMenuLobbyMenuState : BaseMainLobbyMenuState
{
    const string c_PlayButton = "PlayButton";

    public MainMenuLobbyMenuState() : base(EPBAppState.MainMenuLobby) => m_HasBackButton = m_HasHomeButton = false;

    public override void Enter()
    {
        base.Enter();
        AmplitudeAnalytics.Instance.SendMainLobbyScreenViewed();
        LockedBlackFadeOut(LobbyNotice.Show, useDelayFromUnlockInputs: true);
        FusionPartyManager.ReturnToParty();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        foreach (string part in (ReadOnlySpan<string>)["MainLobbyBanner", "DayWins", "ContactRedBadge", "AdventureRedBadge"]) DeactivateObject(part);
        foreach (var button in m_GuiPrefab!.GetAll<Button>()) button.Interactable = button.Name == c_PlayButton;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name != c_PlayButton) return false;
        button.Interactable = false;
        MatchSearch.Begin(failed: () => { if (button != null) button.Interactable = true; });
        return true;
    }
}
