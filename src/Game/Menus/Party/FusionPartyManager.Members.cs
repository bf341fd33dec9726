using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Netplay;

namespace PawBrawl.Menus.Party;

/// <summary>Who is in the party, and what its members tell each other.</summary>
public sealed partial class FusionPartyManager
{
    /// <summary>Seconds after which somebody who comes back is there to stay.</summary>
    const float c_ReturnDelay = 1.5f;

    /// <summary>Who has ended a search by coming back to the party that he leads. Each does so once, or he could keep the others from every match.</summary>
    readonly HashSet<PlayerRef> m_HaveEndedSearch = [];

    /// <summary>When each player came to the present session, the last time: whoever comes back has his old number.</summary>
    readonly Dictionary<PlayerRef, double> m_Arrivals = [];

    public static Dictionary<PlayerRef, FusionPartyPlayerData> CurrentMembers { get; } = [];
    public static List<KeyValuePair<PlayerRef, FusionPartyPlayerData>> OrderedMembers => [.. CurrentMembers.OrderBy(static member => member.Key.PlayerId)];
    public static FusionPartyPlayerData? Leader => CurrentMembers.Count > 0 ? OrderedMembers[0].Value.Live() : null;
    public static FusionPartyPlayerData? LocalPlayer => Instance.Live() is { } manager ? CurrentMembers.GetValueOrDefault(manager.m_Runner.LocalPlayer) : null;
    public static IReadOnlyList<PlayerRef>? CurrentFusionPlayers => Current.Live()?.m_Runner.ActivePlayers;

    /// <summary>False, and logged, when nobody can tell.</summary>
    public static bool IsLeader
    {
        get
        {
            if (Current is not { } manager) return false;
            if (CurrentMembers.Count > 0) return OrderedMembers[0].Key == manager.m_Runner.LocalPlayer;
            TQLog.Warning("CurrentMembers is empty");
            return false;
        }
    }

    /// <summary>For the leader alone. The services put the other one out, who comes back only when he is invited; or say why not.</summary>
    public async void KickPlayer(PlayerRef player)
    {
        if (!IsLeader)
        {
            TQLog.Warning("You are not the leader of the group, you cannot kick");
            return;
        }
        LocalPlayer.Live()?.RPC_LeaveParty(player);
        if (await SendAway(player) is { } refusal) PlayFabErrorHelper.ShowError(refusal);
    }

    /// <returns>Why he stays.</returns>
    internal Task<PlayFabError?> SendAway(PlayerRef player) => EndMembership(m_Runner.SessionName, m_Runner.GetPlayerUserId(player) ?? "");

    static async Task<PlayFabError?> EndMembership(string session, string member)
    {
        try { await new EndMembership(session, member).Ask(); }
        catch (PlayFabException e)
        {
            TQLog.Warning(e.Message);
            return e.Error;
        }
        return null;
    }

    bool HasStayed(PlayerRef player, double since) => m_Runner.IsRunning && m_Runner.ActivePlayers.Contains(player) && m_Arrivals.GetValueOrDefault(player) == since;

    /// <summary>He led the party before its last match, and leads it again: the search of who led it meanwhile would take the others away from him.</summary>
    void EndSearchWithoutLeader(PlayerRef player, double arrival)
    {
        if (!Matching.PlayFabMatchmaker.IsMatchmaking || Matching.PlayFabMatchmaker.Instance.Live() is not { } search || !search.HasBegunBefore(arrival)) return;
        if (HasStayed(player, arrival) && Leader is { } leader && CurrentMembers.GetValueOrDefault(player) == leader && m_HaveEndedSearch.Add(player)) search.EndForParty();
    }

    /// <summary>Sends everybody away and leaves the party, which ends with that.</summary>
    public async void DisbandParty()
    {
        await Task.WhenAll(m_Runner.ActivePlayers.Where(player => player != m_Runner.LocalPlayer).Select(SendAway));
        if (this != null) m_Runner.Shutdown();
    }

    public static void UpdatePlayerReadyForParty(bool isReady)
    {
        if (IsActive && LocalPlayer is { InNetworkPipeline: true } player) player.IsReady = isReady;
    }

    public static void UpdatePlayerMatchmakingStateForParty(bool isInMatchmaking)
    {
        if (!IsActive || LocalPlayer is not { InNetworkPipeline: true } player) return;
        TQLog.Info($"Player is {(isInMatchmaking ? "" : "not ")}in matchmaking");
        player.IsInMatchmakingScreen = isInMatchmaking;
    }

    public static void UpdatePlayerGameStateForParty(bool isInGame)
    {
        if (!IsActive || LocalPlayer is not { InNetworkPipeline: true } player) return;
        TQLog.Info($"Player {(isInGame ? "entered match while in party" : "is back in the party")} ");
        player.IsInGame = isInGame;
        if (isInGame) (player.MatchmakingTicketID, player.DedicatedServerIDAndRegion) = ("", "");
    }

    public static void LogTeams()
    {
        TQLog.Info($"Teams:\nTeam 0:\n{Names(false)}Team 1:\n{Names(true)}");

        static string Names(bool team) => string.Concat(OrderedMembers.Where(member => member.Value.Team == team).Select(static member => member.Value.ShownName + "\n"));
    }

    internal static void TellTicket(string id) => OnMatchmakingTicketIdChanged?.Invoke(id);
    internal static void TellServer(string idAndRegion) => OnDedicatedServerIDAndRegionChanged?.Invoke(idAndRegion);
    internal static void TellJoined(PlayerRef player) => OnPlayerJoined?.Invoke(player);
}
