/*
 * Shows the rank a player reached in a past season, in a popup that closes by its button. Show
 * opens the popup and hands it the season's data; once the prefab is loaded, a
 * ZenithLeagueRankDisplay is put on its "Content" object and given rank and title.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.PopUps;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.League;

/// <summary>The rank with which the player has ended a season.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class ZenithLeagueFinalRankPopUpState : PopupMenuState
{
    const string c_PrefabPath = "PawBrawl/Menu/MainLobby/ZenithLeague/";

    ZenithLeaguePreviousSeasonPlayerDataData? m_PrevSeasonData;

    public ZenithLeagueFinalRankPopUpState() : base(EPBAppState.ZenithLeagueFinalRankPopUp) => (m_PrefabPath, m_BackgroundBehaviour) = (c_PrefabPath, EBackBehaviour.Hidden);

    public static void Show(FSM fsm, ZenithLeaguePreviousSeasonPlayerDataData? season, Action? onExitState = null)
    {
        // The data is handed over after opening, and just when Open returns a popup.
        if (Open<ZenithLeagueFinalRankPopUpState>(fsm, EPBAppState.ZenithLeagueFinalRankPopUp, onExitState) is { } popUp) popUp.m_PrevSeasonData = season;
    }

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
    }

    public override void Exit()
    {
        // The renderers go first, as the prefab they work on is unloaded at the end.
        RemoveStateRenderers();
        base.Exit();
        UnloadPrefab();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        // Without data, a final rank or the "Content" object, the popup still opens but no rank is
        // written.
        if (m_PrevSeasonData is { FinalRank: { } rank } season && m_GuiPrefab!.Find("Content") is { } place) AddStateRenderer<ZenithLeagueRankDisplay>(place).Initialize(rank, Localization.GetLocalizedText("League_FinalRank", season.SeasonName));
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("CloseButton")) return false;
        CloseWithAnim();
        return true;
    }
}
