using PawBrawl.App.Boot;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.App.League;

/// <summary>What is known of the league: the season with its ranks, the player's place in it, and what his last match changed.</summary>
public sealed class ZenithLeagueDataManager : TQBehaviourManager<ZenithLeagueDataManager>
{
    const string c_PopupEndSeasonPath = "PawBrawl/ZenithLeague/ZenithSeasonEndPopUp", c_SeasonEndedKey = "MainMenuLobby_ZLSeasonEnded";

    readonly OrderedDictionary<EZenithLeagueRankType, ZenithLeagueRankData> m_Ranks = [];
    string m_Player = "";
    string? m_AskedFor;

    /// <summary>After each time that the player's rank was asked for, also without an answer.</summary>
    public event Action? OnZenithLeagueScoreUpdated;
    public event Action? OnSeasonInitialized;
    public event Action? OnSeasonInitalizationError;

    public ZenithLeagueSeasonData? SeasonData { get; private set; }
    public ZenithLeaguePlayerProfileData? PlayerRankData { get; private set; }
    public ZenithLeagueScoreUpdate? ZenithLeagueScoreUpdate { get; private set; }

    /// <summary>In the season's order.</summary>
    public IReadOnlyDictionary<EZenithLeagueRankType, ZenithLeagueRankData> Ranks => m_Ranks;
    public EZenithLeagueRankType PlayerRank { get; private set; }

    /// <summary>There is a season.</summary>
    public bool IsDataReady { get; private set; }

    /// <summary>The services have answered, or failed to.</summary>
    public bool IsDataReceived { get; private set; }

    /// <summary>They did not answer the last time.</summary>
    public bool HasFailed { get; private set; }
    public bool IsScoreUpdateReady { get; private set; }

    /// <summary>Asks for the season. Whoever comes while the answer is still out waits for the same one.</summary>
    public void Load()
    {
        string player = ClientPlayFabManager.PlayFabId;
        if (m_AskedFor == player) return;
        m_AskedFor = player;
        MainLobbyGraphQLRequestsManager.QueryGetZenithLeagueSeasonSummary(season =>
        {
            End();
            SetZenithLeagueSeasonData(season);
        }, () =>
        {
            End();
            OnInitializationError();
        });

        void End() => m_AskedFor = m_AskedFor == player ? null : m_AskedFor;
    }

    /// <param name="seasonData">None between seasons.</param>
    public void SetZenithLeagueSeasonData(ZenithLeagueSeasonData? seasonData)
    {
        (IsDataReceived, HasFailed) = (true, false);
        if (seasonData != null)
        {
            SeasonData = seasonData;
            m_Ranks.Clear();
            foreach (var band in seasonData.Rank ?? [])
                if (band.RankType is { } rank) m_Ranks.TryAdd(rank, band);
            SetZenithLeagueProfileData(seasonData.PlayerProfile);
            IsDataReady = true;
        }
        OnSeasonInitialized?.Invoke();
    }

    public void OnInitializationError()
    {
        IsDataReceived = HasFailed = true;
        OnSeasonInitalizationError?.Invoke();
    }

    public void SetZenithLeagueProfileData(ZenithLeaguePlayerProfileData? profile)
    {
        if (profile == null) return;
        PlayerRankData = profile;
        if (SeasonData != null && profile.RankPoints is { } points) PlayerRank = MainLobbyHelper.GetLeagueRankFromScore(points);
    }

    public ZenithLeagueRankData? GetRankData(EZenithLeagueRankType rank) => m_Ranks.GetValueOrDefault(rank);

    /// <summary>After a match: the difference is what it brought.</summary>
    public void RefreshPlayerZenithRank()
    {
        // The result of the match before must not pass for that of this one.
        (ZenithLeagueScoreUpdate, IsScoreUpdateReady) = (null, false);
        MainLobbyGraphQLRequestsManager.QueryGetPlayerZenithLeagueData(TakeRank, () => TellScoreUpdate(null));
    }

    public int GetEarnedRankPoint() => ZenithLeagueScoreUpdate is { } update ? update.CurrentRankPoints - update.PreviousRankPoints : 0;

    public bool IsPopUpSeasonAlreadyShown() => ClientPlayFabManager.UserData?.SeasonEnds?.ZenithLeagueEnded ?? true;

    public void SetPopUpSeasonEndShown(bool enable)
    {
        if (ClientPlayFabManager.UserData?.SeasonEnds is { } ends) ends.ZenithLeagueEnded = enable;
    }

    /// <summary>Tells the player of the season's end, once.</summary>
    /// <param name="callback">Called once, when he has read it or at once.</param>
    public void IsSeasonEnded(Action? callback)
    {
        bool isOver = SeasonData == null ? !HasFailed : ServicesClock.Now > SeasonData.SeasonEndDate;
        if (!IsPopUpSeasonAlreadyShown() && isOver)
        {
            Main.PopUpInfo(Localization.GetLocalizedText(c_SeasonEndedKey), null, "", callback, c_PopupEndSeasonPath);
            SetPopUpSeasonEndShown(true);
            return;
        }
        if (SeasonData?.SeasonEndDate != null && !isOver) SetPopUpSeasonEndShown(false);
        callback?.Invoke();
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_Player = ClientPlayFabManager.PlayFabId;
        ClientPlayFabManager.LoginSuccess += OnLogin;
    }

    protected override void OnDestroyed()
    {
        ClientPlayFabManager.LoginSuccess -= OnLogin;
        base.OnDestroyed();
    }

    /// <summary>Another player has a rank of his own, or none yet.</summary>
    void OnLogin(LoginResult result)
    {
        if (m_Player == ClientPlayFabManager.PlayFabId) return;
        m_Player = ClientPlayFabManager.PlayFabId;
        (PlayerRankData, PlayerRank, ZenithLeagueScoreUpdate) = (null, EZenithLeagueRankType.Unranked, null);
    }

    void TakeRank(ZenithLeaguePlayerProfileData? profile)
    {
        // Everybody begins a season with other points: those are no gain or loss of a match in which it began.
        if (profile?.RankPoints is not { } points || ServicesClock.Now > SeasonData?.SeasonEndDate)
        {
            TellScoreUpdate(null);
            return;
        }
        var (before, previous) = (PlayerRankData?.RankPoints ?? 0, PlayerRankData != null ? PlayerRank : EZenithLeagueRankType.Unranked);
        SetZenithLeagueProfileData(profile);
        TellScoreUpdate(new(before, points, previous, MainLobbyHelper.GetLeagueRankFromScore(points)));
    }

    void TellScoreUpdate(ZenithLeagueScoreUpdate? update)
    {
        (ZenithLeagueScoreUpdate, IsScoreUpdateReady) = (update, true);
        OnZenithLeagueScoreUpdated?.Invoke();
    }
}

/// <summary>What a match has changed.</summary>
public sealed record ZenithLeagueScoreUpdate(int PreviousRankPoints, int CurrentRankPoints, EZenithLeagueRankType PreviousRank, EZenithLeagueRankType CurrentRank)
{
    public bool ScoreUpdate => PreviousRankPoints != CurrentRankPoints;
    public bool RankUpdate => PreviousRank != CurrentRank;
}
