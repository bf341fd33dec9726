using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Menus.Matching;
using PawBrawl.Menus.Party;
using PawBrawl.Netplay;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Parties;

namespace PawBrawl.Menus.Lobby;

/// <summary>Takes the player along with his party, wherever in the lobby he is.</summary>
public sealed partial class PBMainLobbyPlayAppState
{
    const char c_BeforeRegion = '@';

    void FollowParty()
    {
        BasePartyMenuState.FollowsParty = false;
        FusionPartyManager.OnMatchmakingTicketIdChanged += OnMatchmakingTicketIdChanged;
        FusionPartyManager.OnDedicatedServerIDAndRegionChanged += OnDedicatedServerIDAndRegionChanged;
        FusionPartyManager.OnPartyJoined += OnPartyJoined;
    }

    void StopFollowingParty()
    {
        FusionPartyManager.OnMatchmakingTicketIdChanged -= OnMatchmakingTicketIdChanged;
        FusionPartyManager.OnDedicatedServerIDAndRegionChanged -= OnDedicatedServerIDAndRegionChanged;
        FusionPartyManager.OnPartyJoined -= OnPartyJoined;
    }

    void OnMatchmakingTicketIdChanged(string ticketId)
    {
        if (!string.IsNullOrEmpty(ticketId)) PlayFabMatchmaker.TicketToJoin = ticketId;
        if (StateMachine is not { } screens) return;
        // The lobby goes on also below a pop-up that is still open.
        screens.ExecuteBackgroundUpdates = true;
        CloseMenusAbove();
        screens.ChangeState(EPBAppState.MainMenuLobbyMatching);
    }

    /// <summary>Only onto a match server that the services have opened for this player: a leader's own program may name any room.</summary>
    static void OnDedicatedServerIDAndRegionChanged(string idAndRegion)
    {
        if (string.IsNullOrEmpty(idAndRegion) || idAndRegion.Split(c_BeforeRegion) is not [{ Length: > 0 } sessionId, var region, ..])
        {
            TQLog.Error("Server ID & region are invalid");
            return;
        }
        new FindRoom($"{sessionId}@{Revision.CompleteRevision}").Send(found =>
        {
            if (found.Ticket.Length > 0) Follow(sessionId, region);
            else TQLog.Warning($"The party's leader goes to {sessionId}, which is no match server's");
        }, _ => Follow(sessionId, region)); // the match tells the player that the services do not answer
    }

    static void Follow(string sessionId, string region)
    {
        if (PBMainMenuManagerBase.Instance.Live() is not { } manager)
        {
            TQLog.Error("Main menu manager not found");
            return;
        }
        MatchmakingData.NetworkGameMode = EGameMode.Client;
        manager.StartGame(sessionId, region, 2 * FusionPartyManager.CurrentMembers.Count, PBMainMenuManagerBase.MatchDuration, addBotsForMissingPlayers: true, isPublic: true, solo: false, ftue: false);
    }

    void OnPartyJoined(PartySession session)
    {
        EPBAppState? screen = FusionPartyManager.Instance.Live()?.PartyType switch { EPartyType.PrivateRoom => EPBAppState.PrivateRoomParty, EPartyType.Squad => EPBAppState.FriendParty, _ => null };
        if (screen is not { } known || StateMachine?.IsStateRegistered(known) != true) return;
        CloseMenusAbove();
        BasePartyMenuState.FollowsParty = !known.Equals(StateMachine.TopStateReference);
        StateMachine.ChangeState(known);
    }

    /// <summary>The lobby's own screens stand still and unseen below the shop and the settings.</summary>
    void CloseMenusAbove()
    {
        for (int i = 0; i < StackIndex; i++) (Fsm!.GetStackState(i) as MenuState)?.CloseImmediatly();
    }
}
