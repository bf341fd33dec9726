using PawBrawl.App.Boot;
using PawBrawl.Backend.Hosted;
using PawBrawl.Menus.Party;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Parties;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Matching;

/// <summary>A match server of one's own, in place of one from the queue.</summary>
public sealed partial class PlayFabMatchmaker
{
    /// <summary>Around the server's place in the log, which is often looked for.</summary>
    const int c_LineLength = 116;

    /// <summary>Whether there is a server, and the id of its session. Each request ends with exactly one of these.</summary>
    public static event Action<bool, string?>? OnRequestServerCompleted;

    /// <summary>The open request for a server; none after its answer or when it was called off.</summary>
    RequestMultiplayerServer? m_AwaitedServer;

    /// <param name="initialPlayers">None for the player alone.</param>
    public void RequestMultiplayerServer(string? buildAlias, IReadOnlyList<string>? initialPlayers = null)
    {
        if (EndIfCancelled()) return;
        if (!PlayFabQosHelper.IsMeasured)
        {
            TQLog.Warning("User do not have region latencies yet, cannot request multiplayer server");
            CompleteRequest(null);
            return;
        }
        initialPlayers ??= [ClientPlayFabManager.PlayFabId];
        string cookie = CreateCookie(initialPlayers).ToJson();
        TQLog.Info($"Requesting multiplayer server using alias {buildAlias}...");
        TQLog.Info($"Requesting multiplayer server with the following {initialPlayers.Count} initial players: {string.Concat(initialPlayers.Select(static player => player + ", "))}");
        TQLog.Info("Session cookie sent: " + cookie.Replace("\"", "\\\""));
        AwaitServer(new(buildAlias ?? "", [.. PlayFabQosHelper.RegionLatencies!.Keys], Guid.NewGuid().ToString(), initialPlayers, cookie, Revision.NetworkVersion));
    }

    void AwaitServer(RequestMultiplayerServer request)
    {
        m_AwaitedServer = request;
        Ask(request, server =>
        {
            if (m_AwaitedServer != request) return;
            if (server.ServerId == null)
            {
                AwaitServer(request);
                return;
            }
            string line = new('=', c_LineLength);
            TQLog.Info(line);
            TQLog.Info($"Found server on {server.Region}! (ID: {server.SessionId}) ServerId: {server.ServerId} BuildID: {server.BuildId} VmId: {server.VmId}");
            TQLog.Info(line);
            CurrentRegion = server.Region;
            CompleteRequest(server.SessionId);
        }, error =>
        {
            if (m_AwaitedServer != request) return;
            string report = error.GenerateErrorReport();
            TQLog.Warning($"Problems occured while requesting multiplayer server:\n{report}");
            Main.PopUpError(error.Error == EPlayFabError.IncompatibleVersion ? Localization.GetLocalizedText("OtherVersion")
                : error is { Error: EPlayFabError.MultiplayerServerError, ServerMessage.Length: > 0 } ? error.ServerMessage
                : $"{Localization.GetLocalizedText("ErrorRequestingServer")} {Localization.GetLocalizedText("GameRequiresStableInternet")}", report);
            CompleteRequest(null);
        });
    }

    /// <summary>Ends the request when the player has called off the search, or a member has left his party.</summary>
    bool EndIfCancelled()
    {
        if (!m_AskedToCancel) return false;
        Cancel();
        CompleteRequest(null);
        return true;
    }

    /// <summary>For members who wait for their leader's server: their own request ends without one.</summary>
    public static void TriggerFalseServerRequest() => CompleteRequest(null);

    static void CompleteRequest(string? sessionId)
    {
        // What was cancelled is this request, not the next search.
        IsMatchmaking = false;
        if (Instance.Live() is { } matchmaker) (matchmaker.m_AskedToCancel, matchmaker.m_AwaitedServer) = (false, null);
        OnRequestServerCompleted?.Invoke(sessionId != null, sessionId);
    }

    /// <summary>A private room plays as its leader wants; friends who search together are on one side.</summary>
    static PawBrawlServerSessionCookie CreateCookie(IReadOnlyList<string> initialPlayers)
    {
        if (!FusionPartyManager.IsActive || !FusionPartyManager.IsLeader || FusionPartyManager.Leader is not { } leader) return new();
        return FusionPartyManager.CurrentPartyType switch
        {
            EPartyType.PrivateRoom => new()
            {
                IsPrivateGameDedicatedServer = true, ForcedGameMode = leader.SelectedGameMode, BotsEnabled = leader.BotsEnabled,
                InitialPlayersWithTeamAssignment = Assign(static member => member.Team ? FirstPlayFabTeamID : SecondPlayFabTeamID),
            },
            EPartyType.Squad when initialPlayers.Count > 1 => new()
            {
                IsPartyDedicatedServer = true, ForcedGameMode = EArenaGameMode.TeamVersus, InitialPlayersWithTeamAssignment = Assign(static _ => FirstPlayFabTeamID),
            },
            _ => new(),
        };

        static TeamAssignment[] Assign(Func<FusionPartyPlayerData, string> team) =>
            [.. FusionPartyManager.CurrentMembers.Values.Select(member => new TeamAssignment(null, new(member.PlayFabEntityID, ClientPlayFabManager.c_PlayFabAccountEntityType), team(member)))];
    }
}
