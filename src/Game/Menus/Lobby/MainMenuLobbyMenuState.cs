using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.App.Screens;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;

namespace PawBrawl.Menus.Lobby;

/// <summary>The hub. So far its large button is the only one that leads anywhere: into a match against bots.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class MainMenuLobbyMenuState : BaseMainLobbyMenuState
{
    public MainMenuLobbyMenuState() : base(EPBAppState.MainMenuLobby) => m_HasBackButton = m_HasHomeButton = false;

    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut(LobbyNotice.Show, useDelayFromUnlockInputs: true);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name != "PlayButton") return false;
        button.Interactable = false;
        MatchSearch.Begin(failed: () => { if (button != null) button.Interactable = true; });
        return true;
    }
}
