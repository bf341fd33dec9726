/*
 * Shows the player's league rank, his progress and the time left in the season on a panel of
 * another screen, and opens the league screen from its button. OnSetRoot finds the parts and then
 * calls SetPlayerRankData, which reads the league manager and shares the work among SetSeason,
 * SetPlayerRank and SetProgressionBar. Without a season DisplayDefault takes their place.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.League;
using PawBrawl.App.MetaGames;
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.League;

/// <summary>The player's rank at a glance, and the way to the league.</summary>
public sealed class PlayerRankPanelRenderer : StateRenderer
{
    SceneObject m_SliderContainer = null!;
    Image m_PlayerRankImage = null!, m_SliderImage = null!;
    Text m_CurrentRankText = null!, m_CurrentXpText = null!;
    Countdown m_Countdown = null!;

    static ZenithLeagueDataManager League => ZenithLeagueDataManager.Instance;

    /// <summary>
    /// No season leads to the default look. A season without player points is logged and leaves the
    /// panel as it was.
    /// </summary>
    public void SetPlayerRankData()
    {
        if (League.SeasonData is not { } season) DisplayDefault();
        else if (League.PlayerRankData?.RankPoints is not { } points) TQLog.Error($"{nameof(League.PlayerRankData)} is null!");
        else
        {
            var rank = MainLobbyHelper.GetLeagueRankFromScore(points);
            SetSeason(season);
            SetPlayerRank(rank);
            SetProgressionBar(rank, points);
        }
    }

    public void SetSeason(ZenithLeagueSeasonData season)
    {
        if (m_Countdown == null || season is not { SeasonStartDate: { } start, SeasonEndDate: { } end }) return;
        m_Countdown.SetGetTimeLeftMethod(LeagueMenuState.TimeLeftToString);
        m_Countdown.SetStatus(start, end);
    }

    public void SetPlayerRank(EZenithLeagueRankType rank)
    {
        // Icon and name go together: if either part is missing, neither is written.
        if (m_PlayerRankImage == null || m_CurrentRankText == null) return;
        if (MainLobbyHelper.GetRankIcon(rank, withPedestal: true) is { } icon) m_PlayerRankImage.Sprite = icon;
        m_CurrentRankText.Value = ZenithLeagueRankDisplay.NameOf(rank);
    }

    public void SetProgressionBar(EZenithLeagueRankType rank, int points)
    {
        if (m_SliderImage == null || m_CurrentXpText == null) return;
        // Above Diamond there is nothing left to climb, so bar and points are hidden.
        if (rank > EZenithLeagueRankType.Diamond)
        {
            m_SliderContainer.Live()?.SetActive(false);
            m_CurrentXpText.Object.SetActive(false);
            return;
        }
        if (League.GetRankData(rank + 1)?.RankPointsFrom is not { } to) return;
        m_CurrentXpText.Value = DisplayHelper.DisplayProgress(points, to);
        // The cast keeps the division from being one of whole numbers, and to > from keeps it from
        // dividing by zero. With ranks beginning at 200 and 300, 250 points fill 50 / 100 = 0.5.
        if (League.GetRankData(rank)?.RankPointsFrom is { } from && to > from) m_SliderImage.FillAmount = (float)(points - from) / (to - from);
    }

    /// <summary>Between seasons.</summary>
    public void DisplayDefault()
    {
        if (m_Countdown != null && m_Countdown.Object.Find("TextCountdown")?.Get<Text>() is { } time) time.Value = Localization.GetLocalizedText("League_Ended");
        SetPlayerRank(EZenithLeagueRankType.Unranked);
        // Written here once more because SetPlayerRank leaves the name alone when the image is
        // missing.
        if (m_CurrentRankText != null) m_CurrentRankText.Value = ZenithLeagueRankDisplay.NameOf(EZenithLeagueRankType.Unranked);
        if (m_SliderImage != null) m_SliderImage.FillAmount = 0;
        if (m_CurrentXpText != null) m_CurrentXpText.Value = "0 / 100";
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("InformationButton") || m_ParentState?.Fsm is not { } fsm) return false;
        // The state now on top becomes the one to return to. If its reference is no EPBAppState
        // the cast gives null, and the league screen then closes to the hub.
        LeagueMenuState.Show(fsm, fsm.TopStateReference as EPBAppState?);
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindGameObject(out m_SliderContainer, "LevelBar");
        FindComponent(out m_PlayerRankImage, "CurrentRankImage");
        FindComponent(out m_SliderImage, "ProgressionFiller");
        FindComponent(out m_CurrentRankText, "CurrentRankText");
        FindComponent(out m_CurrentXpText, "CurrentRankXp");
        FindComponent(out m_Countdown, "CountDown");
        // Must come after the parts are found, since the setters skip those that are null.
        SetPlayerRankData();
    }
}
