using PawBrawl.Netplay;

namespace PawBrawl.Menus.Party;

/// <summary>Who is in the party, and what its members tell each other.</summary>
public sealed partial class FusionPartyManager
{
    /// <summary>Seconds that a member has to leave by himself. Whose line is dead is no member any more by then.</summary>
    const float c_KickDelay = 9;

    /// <summary>Seconds that a player may be in the session without a record. Every game writes its record at once; one that stands still for so long has lost its line by then.</summary>
    const float c_HiddenDelay = 40;

    /// <summary>Seconds for which who has just begun to lead may only stand in for somebody who is on his way back.</summary>
    const double c_StandInTime = 180;

    /// <summary>Number of the player who leads, and since when he does so, as far as this program knows.</summary>
    (int Number, double Since) m_Lead = (-1, 0);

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

    /// <summary>Nobody lets himself be sent away by him: his friends are still in their match, and his program was faster. The founder always leads.</summary>
    internal bool IsStandIn => m_Lead.Number > 0 && World.Clock.RealTime - m_Lead.Since < c_StandInTime;

    void NoteLeader()
    {
        int first = m_Runner.ActivePlayers.Select(static player => player.PlayerId).DefaultIfEmpty(-1).Min();
        if (first != m_Lead.Number) m_Lead = (first, World.Clock.RealTime);
    }

    /// <summary>For the leader alone. A member whose program does not leave when it is told to is put out, and cannot come back.</summary>
    public void KickPlayer(PlayerRef player)
    {
        if (!IsLeader)
        {
            TQLog.Warning("You are not the leader of the group, you cannot kick");
            return;
        }
        LocalPlayer.Live()?.RPC_LeaveParty(player);
        PutOut(player, m_Arrivals.GetValueOrDefault(player));
    }

    /// <summary>As often as it takes: the session refuses it to whoever leads only until somebody before him is back.</summary>
    void PutOut(PlayerRef player, double arrival) => CoroutineManager.DelayRealtime(c_KickDelay, () =>
    {
        if (!HasStayed(player, arrival) || !IsLeader) return;
        m_Runner.Disconnect(player);
        PutOut(player, arrival);
    }, this);

    bool HasStayed(PlayerRef player, double since) => m_Runner.IsRunning && m_Runner.ActivePlayers.Contains(player) && m_Arrivals.GetValueOrDefault(player) == since;

    /// <summary>A player without a record is shown to nobody, but takes a friend's place in the session. The leader's program puts him out.</summary>
    void PutOutIfHidden(PlayerRef player, double arrival) => CoroutineManager.DelayRealtime(c_HiddenDelay, () =>
    {
        if (!HasStayed(player, arrival)) return;
        if (!CurrentMembers.ContainsKey(player) && CurrentMembers.Count > 0 && IsLeader) m_Runner.Disconnect(player);
        PutOutIfHidden(player, arrival);
    }, this);

    /// <summary>Sends everybody away and ends the party.</summary>
    public void DisbandParty()
    {
        foreach (var player in m_Runner.ActivePlayers.Where(player => player != m_Runner.LocalPlayer).ToArray()) KickPlayer(player);
        m_Runner.Shutdown();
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
