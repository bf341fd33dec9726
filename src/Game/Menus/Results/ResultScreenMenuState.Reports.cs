using PawBrawl.App.Flow;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Results;

/// <summary>What the match has changed in the player's rating, and the report that it is over.</summary>
public partial class ResultScreenMenuState
{
    const float c_WithoutData = 1;

    static PlayerSkill? s_CachedPlayerSkill;

    /// <summary>An answer is awaited.</summary>
    bool m_RefreshUserEventsConnected;

    bool m_GameWon;
    int m_MyFinalCrystalCount, m_BotCountT1, m_BotCountT2;
    string m_MatchType = "";

    /// <summary>By how much the rating has changed; none when nobody knows it.</summary>
    public static PlayerSkill? GetPlayerSkillEvolution(bool log)
    {
        if (!ClientPlayFabManager.IsReadOnlyUserDataReady || ClientPlayFabManager.ReadOnlyUserData?.PlayerSkill is not { } skill) return null;
        if (s_CachedPlayerSkill is not { } before)
        {
            if (log) TQLog.Warning("PlayerSkillEvolution Error: PreparePlayerSkillEvolution() was not called");
            return new() { Mu = 0, Sigma = 0 };
        }
        var evolution = new PlayerSkill { Mu = skill.Mu - before.Mu, Sigma = skill.Sigma - before.Sigma };
        if (log) TQLog.Info($"PlayerSkillEvolution: {evolution}");
        return evolution;
    }

    /// <summary>The player's data is as the services have it after the match, or will not come.</summary>
    protected virtual void OnUserReady()
    {
        m_RefreshUserEventsConnected = false;
        GetPlayerSkillEvolution(log: true);
        if (!ClientPlayFabManager.IsReadOnlyUserDataReady || m_MatchType.Length == 0) return;
        var skill = ClientPlayFabManager.ReadOnlyUserData?.PlayerSkill;
        AmplitudeAnalytics.Instance.SendGameCompleted(MatchmakingData.GameTime, m_GameWon ? "won" : "lost", m_MyFinalCrystalCount, skill?.Mu ?? -1, skill?.Sigma ?? -1, m_MatchType, m_BotCountT1, m_BotCountT2);
        AppsFlyerManager.Instance.SendOnMatchCompleteEvent(m_MyFinalCrystalCount);
    }

    /// <summary>The match's data goes with this screen, the report is sent later.</summary>
    void ReadFigures()
    {
        m_MatchType = "";
        if (m_Player is not { } player || !ClientPlayFabManager.IsReadOnlyUserDataReady) return;
        (m_MyFinalCrystalCount, m_GameWon) = (player.VoduzStats.NbCrystal, player.IsInLeadingTeam);
        var players = PBPlayDataManager.Instance.PlayerStatusDatas;
        int teams = players.Select(static one => one.Team).Distinct().Count();
        var bots = players.Where(static one => one.IsBot).ToList();
        // With more than two teams, all bots count as the first one's.
        (m_BotCountT1, m_BotCountT2) = teams > 2 ? (bots.Count, 0) : (bots.Count(static bot => bot.Team == EPawBrawlTeam.Red), bots.Count(static bot => bot.Team == EPawBrawlTeam.Blue));
        m_MatchType = PBFTUEManager.FTUEBotGameEnabled ? "FTUE" : players.Count == 1 ? "SOLO" : teams > 2 ? "FFA" : $"{players.Count / 2}V{players.Count / 2}";
    }

    void RefreshUserDataToGetRewards()
    {
        s_CachedPlayerSkill = ClientPlayFabManager.ReadOnlyUserData?.PlayerSkill;
        m_RefreshUserEventsConnected = true;
        if (ClientPlayFabManager.IsReadOnlyUserDataReady) ClientPlayFabManager.ReadOnlyUserDataModule!.Refresh(Answer, OnRefreshUserDataError);
        else CoroutineManager.Delay(c_WithoutData, Answer);
    }

    void OnRefreshUserDataError(PlayFabError error)
    {
        TQLog.Warning("UserDataRequestError at RefreshMVPClientReady, playerSkill evolution can't be shown");
        Answer();
    }

    /// <summary>Sends the report once, also when the player has gone home meanwhile.</summary>
    void Answer()
    {
        if (m_RefreshUserEventsConnected) OnUserReady();
    }
}
