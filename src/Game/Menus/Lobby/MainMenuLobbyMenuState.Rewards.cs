using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.PopUps;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Rewards;
using PawBrawl.Online.MetaGames;
using PawBrawl.Online.Session;
using PawBrawl.UI.Effects;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Lobby;

/// <summary>What new levels and the wins of the day bring.</summary>
public sealed partial class MainMenuLobbyMenuState
{
    const int c_MaxWinsPerDay = 5;

    /// <summary>Given by the services, and not shown yet.</summary>
    static PlayerLevelUpData? s_LvlUpData;
    static WinsOfTheDayClaimData? s_WinsOfDayData;

    /// <summary>The player has played enough matches to be asked for a rating of the game.</summary>
    static bool s_IsRatingDue;

    Text m_TimeDayWinText = null!;
    SliderMultipleSpriteFiller m_DayWinSlider = null!;

    /// <summary>The services have told the wins since this screen was entered; older ones may have changed in a match.</summary>
    bool m_AreWinsNew;

    /// <summary>Asked for, and neither answered nor refused.</summary>
    bool m_AwaitsLevel;

    /// <summary>When wins count anew, if that is still to come.</summary>
    DateTimeOffset? m_NextDay;
    int m_ShownAt = -1;

    int m_WinsToday;
    List<CycleObtainableRewardItemData> m_DayGifts = [];

    bool IsInFront => Active && Fsm?.TopState == this;

    /// <summary>The tour of the lobby begins at once, so gifts of the day wait for the next visit.</summary>
    static bool IsFirstVisit => PBFTUEManager.FTUELobbyEnabled && PBFTUEManager.CurrentStepUI == 0;

    internal static void CountMatch() => s_IsRatingDue |= MonetizationRSD.RateGame();

    void FindDayWins()
    {
        FindComponent(out m_TimeDayWinText, "TimerDayWinsText", setActive: false);
        m_ShownAt = -1;
        if (FindComponent(out m_DayWinSlider, "MSSDayWins")) ShowWins(0);
    }

    void ShowWins(int wins)
    {
        m_WinsToday = wins;
        m_DayWinSlider.Live()?.SetValue(wins, 0, c_MaxWinsPerDay, RoundOffMode.None);
    }

    /// <summary>What each win of the day brings. The page leads into a match.</summary>
    void ShowDayGifts()
    {
        DayWinsPopUpContent.AddNextData((m_WinsToday, m_DayGifts));
        string left = m_NextDay is { } next ? Localization.GetLocalizedText("DayWins.Reset", DisplayHelper.DisplayTimeSpanHighestUnit(next - ServicesClock.Now)) : "";
        Main.PopUp(Localization.GetLocalizedText("DayWins.Info"), left, Localization.GetLocalizedText("DayWins.Title"), onValidate: Play, onClose: static () => { }, popupVariant: "PawBrawl/DayWinsPopup",
            yes: Localization.GetLocalizedText("DayWins.Play"));
    }

    /// <summary>An answer that still waits to be shown holds rewards that come once.</summary>
    void RequestRewards()
    {
        m_AreWinsNew = false;
        MGGraphQLRequestsManager.Instance?.MutationClaimDayWins(answer =>
        {
            if (s_WinsOfDayData?.Rewards is { } untold) answer.Rewards = [.. untold, .. answer.Rewards ?? []];
            (s_WinsOfDayData, m_AreWinsNew) = (answer, true);
            ShowRewards();
        });
        if (s_LvlUpData != null) return;
        m_AwaitsLevel = true;
        MainLobbyGraphQLRequestsManager.MutationGetPlayerLevelUp(answer =>
        {
            s_LvlUpData = answer;
            GoOn();
        }, GoOn);

        void GoOn()
        {
            m_AwaitsLevel = false;
            ShowRewards();
        }
    }

    void CheckNextDay()
    {
        if (m_NextDay is not { } next) return;
        if (next > ServicesClock.Now)
        {
            ShowTimeLeft(next);
            return;
        }
        if (Main.TopState is BasePopUpState) return;
        m_NextDay = null;
        RequestRewards();
    }

    void ShowRewards()
    {
        if (m_AwaitsLevel || !m_AreWinsNew || !IsInFront || IsFirstVisit) return;
        var level = s_LvlUpData;
        s_LvlUpData = null;
        if (level != null && ToRewards(level.Rewards) is { Length: > 0 } rewards) PopUpHelper.DisplayLevelUpPopup(rewards, level, ShowDayWins, Localization.GetLocalizedText("LevelUpTo", level.Level));
        else ShowDayWins();
    }

    /// <summary>Follows the pop-up of a new level. A player who has left the hub by then sees his wins when he is back.</summary>
    void ShowDayWins()
    {
        if (s_WinsOfDayData is not { } day || !IsInFront) return;
        s_WinsOfDayData = null;
        m_NextDay = day.ResetDate > ServicesClock.Now ? day.ResetDate : null;
        m_DayGifts = day.Gifts ?? [];
        int wins = day.Wins ?? 0;
        if (m_TimeDayWinText != null)
        {
            m_TimeDayWinText.Object.SetActive(wins == c_MaxWinsPerDay);
            if (day.ResetDate is { } reset) ShowTimeLeft(reset);
        }
        if (ToRewards(day.Rewards) is { Length: > 0 } rewards) PopUpHelper.CreateRewardPopup(rewards, stackItem: true, isRewardPurchased: false, onValidation: null, Localization.GetLocalizedText("DayWins.Title"), currencyAnimation: true);
        else AskForRating();
        ShowWins(wins);
    }

    void ShowTimeLeft(DateTimeOffset reset)
    {
        int second = (int)World.Clock.RealTime;
        if (second == m_ShownAt || m_TimeDayWinText.Live() is not { Object.Active: true }) return;
        m_ShownAt = second;
        m_TimeDayWinText.Value = Localization.GetLocalizedText("MainMenuLobby_Reset", DisplayHelper.DisplayCasual(reset - ServicesClock.Now));
    }

    /// <summary>In a quiet moment: when nothing else has come up.</summary>
    void AskForRating()
    {
        if (!s_IsRatingDue || !Active || Main.TopState is BasePopUpState) return;
        s_IsRatingDue = false;
        RateGamePopUp.PopUp();
    }

    static PossibleReward[] ToRewards(List<Tarvo.Data.PawBrawl.InventoryItemData>? items) => [.. (items ?? []).Select(static item => PossibleReward.GetFrom(item.FriendlyId, item.Amount)).OfType<PossibleReward>()];
}
