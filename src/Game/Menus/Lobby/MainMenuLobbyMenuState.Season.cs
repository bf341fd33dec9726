using PawBrawl.App.Boot;
using PawBrawl.App.League;
using PawBrawl.App.PopUps;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.League;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Lobby;

/// <summary>What the player hears when a season of the league is over.</summary>
public sealed partial class MainMenuLobbyMenuState
{
    /// <summary>In this run the player was told of the season's end, or there was none to tell. The hub's buttons work from then on.</summary>
    static bool s_SeasonsPopUpShown;

    bool m_HasAskedForNextSeason;

    /// <summary>The season was looked at since this screen was entered, and was not over.</summary>
    bool m_WatchesSeason;

    static bool IsSeasonOver => ZenithLeagueDataManager.Instance.SeasonData is { } season && season.SeasonEndDate < ServicesClock.Now;

    /// <summary>Whoever leaves the game open for days hears of it, too.</summary>
    void CheckSeasonsEnd()
    {
        if (m_WatchesSeason && IsSeasonOver && IsInFront && Main.TopState is not BasePopUpState) CheckSeason();
    }

    /// <summary>Once in each run, and again when a season ends meanwhile.</summary>
    void CheckSeason()
    {
        m_BannerRenderer?.SetPlayerRankData();
        m_WatchesSeason = !IsSeasonOver;
        if (s_SeasonsPopUpShown && !IsSeasonOver && !m_HasAskedForNextSeason || !ZenithLeagueDataManager.Instance.IsDataReceived) return;
        s_SeasonsPopUpShown = true;
        ZenithLeagueDataManager.Instance.IsSeasonEnded(() =>
        {
            if (!Active) return;
            if (!IsSeasonOver) ShowFinalRank();
            else if (!m_HasAskedForNextSeason)
            {
                m_HasAskedForNextSeason = true;
                ZenithLeagueDataManager.Instance.Load();
            }
        });
    }

    /// <summary>Of the season before, once on this device. What it brings waits in the mailbox.</summary>
    void ShowFinalRank()
    {
        m_HasAskedForNextSeason = false;
        if (ZenithLeagueDataManager.Instance.SeasonData?.PreviousSeason is not { SeasonCounter: { } counter, FinalRank: not null } season) return;
        string seen = $"{ClientPlayFabManager.PlayFabId} {counter}";
        if (MainSave.SeenSeason == seen) return;
        MainSave.SeenSeason = seen;
        ShowHub(false);
        ZenithLeagueFinalRankPopUpState.Show(Fsm!, season, () =>
        {
            ShowHub(true);
            ShowRewards();
        });
    }

    /// <summary>Without its buttons only the player and his buddies are left, who look on.</summary>
    void ShowHub(bool isVisible)
    {
        SetCommonHeaderActive(isVisible);
        if (m_GuiPrefab.Live()?.Find("Safe") is { } buttons) buttons.GetOrAdd<CanvasGroup>().Alpha = isVisible ? 1 : 0;
    }
}
