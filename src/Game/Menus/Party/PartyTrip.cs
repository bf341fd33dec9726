using System.Collections;
using PawBrawl.App.Flow;
using PawBrawl.Backend.Hosted;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Scoring;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Parties;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Party;

/// <summary>
/// A party's way into a match and back, in the order in which it happens. The party has no session while its members fight, so what
/// has to outlast the match is kept here, by each member's own program.
/// </summary>
sealed class PartyTrip
{
    /// <summary>What keeps the others from the party, for who has left their match early.</summary>
    public enum EDelay { None, Match, Results }

    /// <summary>Seconds for which a member who goes into a match stays in the party.</summary>
    const float c_ShortestStay = 0.5f, c_LongestStay = 5;

    /// <summary>Seconds from a member's last word to his leaving, so that the others hear it.</summary>
    const float c_LastWord = 0.5f;

    const float c_JoinDelay = 0.5f;

    /// <summary>Seconds for which players wait once one of them has said that he plays again: longer than the party's countdown, which a member could stop.</summary>
    const double c_LongestDecision = 20;

    /// <summary>Seconds that everybody has to look at his results and answer, whoever has answered before he saw them; and until he is asked at all.</summary>
    const double c_TimeToAnswer = 15, c_LongestShow = 30;

    /// <summary>Seconds for which who has gone home to play again waits there for friends who had not answered yet.</summary>
    const double c_LongestReturn = 12;

    /// <summary>Seconds that friends get for the best player and the results, before who has left their match early can begin the next one.</summary>
    const double c_LongestResults = 30;

    /// <summary>Ids of all who went into the match, this player included. None when he has started the game again since.</summary>
    readonly HashSet<string> m_Members;

    readonly string m_Room, m_Player = ClientPlayFabManager.PlayFabId;
    bool m_IsOver;

    /// <summary>When the player could say for the first time that he plays again.</summary>
    static double? s_AskedAt;

    /// <summary>Somebody has said that he plays again, and the time to answer runs.</summary>
    static bool s_IsDeciding;

    /// <summary>Friends who had not answered yet when the player went home from the results, and until when the next match waits for them.</summary>
    static (int Friends, double Until) s_Awaited;

    /// <summary>When who has left the match early heard that it had ended.</summary>
    double? m_EndedAt;

    PartyTrip(string? party, string room, IEnumerable<string> members, FusionPartyPlayerData? player = null, FusionPartyPlayerData? leader = null)
    {
        (Party, m_Room, m_Members) = (party, room, [.. members]);
        Team = player is { Team: true };
        if (leader != null) (GameMode, BotsEnabled) = (leader.SelectedGameMode, leader.BotsEnabled);
    }

    /// <summary>The latest; none before the first.</summary>
    public static PartyTrip? Last { get; private set; }

    /// <summary>The party's code.</summary>
    public string? Party { get; }

    /// <summary>The match in which the player's friends may still be; empty when it is over, or he went there alone.</summary>
    public static string UnfinishedRoom => Last is { m_IsOver: false, m_Members.Count: not 1 } trip && trip.Party == FusionPartyManager.CurrentSessionName ? trip.m_Room : "";

    /// <summary>The player's side and his leader's rules, with which the party goes on after the match.</summary>
    public bool Team { get; }
    public EArenaGameMode GameMode { get; } = EArenaGameMode.TeamVersus;
    public bool BotsEnabled { get; } = true;

    /// <summary>1. The player goes into a match. His program leaves the party once all others have heard from it where to go.</summary>
    public static void Depart()
    {
        if (!FusionPartyManager.IsActive || FusionPartyManager.Instance.Live() is not { } party) return;
        var player = FusionPartyManager.LocalPlayer is { InNetworkPipeline: true } record ? record : null;
        Last = new(FusionPartyManager.CurrentSessionName, MatchmakingData.RoomName ?? "", party.Gone.Where(static member => member.IsInGame).Select(static member => member.Id).Concat(FusionPartyManager.CurrentMembers.Values.Select(static member => member.MemberId)), player, FusionPartyManager.Leader);
        (FusionPartyManager.CurrentInGamePartyCount, FusionPartyManager.KeepSessionName) = (Last.m_Members.Count, true);
        // Left from the match before, it would send the party into one more by itself.
        FusionPartyPlayerData.PlayingAgainCount = 0;
        if (player != null) player.IsInGame = true;
        TQLog.Info($"Departing with a party of {FusionPartyManager.CurrentInGamePartyCount} players to wait for");
        party.StartRoutine(LeaveOnceAllFollow(party));
    }

    static IEnumerator LeaveOnceAllFollow(FusionPartyManager party)
    {
        double latest = World.Clock.RealTime + c_LongestStay;
        yield return Wait.RealSeconds(c_ShortestStay);
        yield return Wait.Until(() => World.Clock.RealTime >= latest || FusionPartyManager.CurrentMembers.Values.All(static member => member.IsInGame));
        if (FusionPartyManager.IsActive) party.LeaveParty();
    }

    /// <summary>The results show the player that he can play again.</summary>
    public static void TellAsked() => s_AskedAt ??= World.Clock.RealTime;

    /// <summary>Whole seconds in which the player can still say that he plays again; none while nobody has said so.</summary>
    public static int? SecondsToAnswer => s_IsDeciding ? Math.Max(PartyCountdownTimer.SecondsLeft ?? 0, (int)Math.Ceiling(s_AskedAt + c_TimeToAnswer - World.Clock.RealTime ?? 0)) : null;

    /// <summary>2. The match is over, and the party meets in a session of its own to say who plays again. Nobody waits for friends who have left the match.</summary>
    public static void Meet()
    {
        if (FusionPartyManager.CurrentSessionName is not { Length: > 0 } name)
        {
            TQLog.Info("not joining party");
            return;
        }
        FusionPartyInitializer.Init();
        (s_AskedAt, s_IsDeciding) = (null, false);
        if (Last is { } trip)
        {
            trip.m_IsOver = true;
            FusionPartyManager.CurrentInGamePartyCount = trip.m_Members.Count(static member => !PBPlayDataManager.Instance.Deserters.Contains(member));
        }
        CoroutineManager.Delay(c_JoinDelay, () =>
        {
            if (FusionPartyManager.Instance.Live() is not { } party)
            {
                TQLog.Error("party manager instance is null!");
                return;
            }
            TQLog.Info($"joining party {name}{FusionPartyManager.PostPartyRoomNameSuffix}...");
            party.ComeBack(name + FusionPartyManager.PostPartyRoomNameSuffix, FusionPartyManager.CurrentPartyType);
        });
    }

    /// <summary>3. Waits until this player refuses, until all who are awaited want to play again, or until the time to say so is up; then he goes home.</summary>
    /// <param name="player">The local player's record in the session after the match.</param>
    public static IEnumerator Decide(FusionPartyPlayerData player)
    {
        yield return Wait.Until(() => player.PlayAgain == EPlayAgainState.Refused || PartyCountdownTimer.IsTimeUp || CountPlayingAgain() > 0);
        s_IsDeciding = true;
        double latest = World.Clock.RealTime + c_LongestDecision;
        yield return Wait.Until(() => player.PlayAgain == EPlayAgainState.Refused || PartyCountdownTimer.IsTimeUp || World.Clock.RealTime >= latest || player.PlayAgain == EPlayAgainState.Accepted && DoAllPlayAgain());
        // The party's time began with the first who was done with his results.
        if (player.PlayAgain == EPlayAgainState.None) yield return Wait.Until(() => player.PlayAgain != EPlayAgainState.None || World.Clock.RealTime >= (s_AskedAt + c_TimeToAnswer ?? latest + c_LongestShow));
        bool playsAgain = player.PlayAgain == EPlayAgainState.Accepted;
        if (player.PlayAgain == EPlayAgainState.None) LobbyNotice.RegisterErrorMessage(Localization.GetLocalizedText("Party_TooLate"), "no answer after a match");
        if (!playsAgain) player.PlayAgain = EPlayAgainState.Refused;
        TQLog.Info(!playsAgain ? "Current user does not want to play again" : DoAllPlayAgain() ? "EVERYONE IS HERE" : "Not everyone wants to play, playing again still");
        GoHome(playsAgain);
    }

    /// <summary>Friends who have gone home from the results are not waited for, unless they come back.</summary>
    static bool DoAllPlayAgain() => FriendsAtHome().Count() + CountPlayingAgain() >= FusionPartyManager.CurrentInGamePartyCount;

    static IEnumerable<GoneMember> FriendsAtHome() => FusionPartyManager.Instance.Live()?.Gone.Where(static one => FusionPartyManager.CurrentMembers.Values.All(member => member.MemberId != one.Id)) ?? [];

    static int CountPlayingAgain() => FusionPartyManager.CurrentMembers.Values.Count(static member => member.PlayAgain == EPlayAgainState.Accepted);

    /// <summary>4. From the results to the lobby.</summary>
    /// <param name="playsAgain">He will join his party again there. Otherwise he has left it.</param>
    public static void GoHome(bool playsAgain)
    {
        FusionPartyPlayerData.PlayingAgainCount = CountPlayingAgain() + FriendsAtHome().Count(static friend => friend.PlaysAgain);
        s_Awaited = (FusionPartyManager.CurrentMembers.Values.Count(static member => member.PlayAgain == EPlayAgainState.None), World.Clock.RealTime + c_LongestReturn);
        // The player's record, on which Decide runs, ends with the party's session.
        CoroutineManager.Delay(FusionPartyManager.IsActive ? c_LastWord : 0, () =>
        {
            if (FusionPartyManager.IsActive)
            {
                FusionPartyManager.KeepSessionName = playsAgain;
                FusionPartyManager.Instance.Live()?.LeaveParty();
            }
            else if (!playsAgain) FusionPartyManager.GiveUp();
            TQLog.Info("Exiting game scene...");
            PBPlayAppState.ExitGameScene();
        });
    }

    /// <summary>5. In the lobby the player joins his party again, once for each entry. False when none waits for him.</summary>
    public static bool Return()
    {
        // Somebody else may have signed in after the match.
        if (Last is { } trip && trip.m_Player != ClientPlayFabManager.PlayFabId) FusionPartyManager.Forget();
        if (FusionPartyManager.CurrentSessionName is not { Length: > 0 } name || PBMainLobbyPlayAppState.SkipToPartyHandled) return false;
        PBMainLobbyPlayAppState.SkipToPartyHandled = true;
        FusionPartyInitializer.Init();
        if (FusionPartyManager.CurrentPartyType != EPartyType.None) FusionPartyManager.Instance.Live()?.ComeBack(name, FusionPartyManager.CurrentPartyType);
        return true;
    }

    /// <summary>
    /// 6. Called once a second for as long as the party's countdown runs: when all who play again are back, their leader's program presses Play. Who still
    /// looked at his results may be among them.
    /// </summary>
    public static void SearchAgain()
    {
        int late = FusionPartyManager.CurrentMembers.Count - FusionPartyPlayerData.PlayingAgainCount;
        bool areAllBack = late == s_Awaited.Friends || late >= 0 && late < s_Awaited.Friends && World.Clock.RealTime >= s_Awaited.Until;
        if (FusionPartyPlayerData.PlayingAgainCount > 0 && areAllBack
            && FusionPartyManager.IsLeader && FusionPartyManager.CurrentPartyType == EPartyType.Squad) BasePartyMenuState.TriggerClickPlayAction();
    }

    /// <summary>The player has closed the game in a match and goes back to his party, whose friends may still be there.</summary>
    /// <param name="room">What was <see cref="UnfinishedRoom"/> then.</param>
    public static void Resume(string party, string room) => Last = new(party, room, []);

    /// <summary>
    /// For who has left the match early and waits in the party's screen: what keeps his friends, none when they can be back. The match's server ends
    /// with it; then they look at its results.
    /// </summary>
    public async Task<EDelay> AskDelay()
    {
        if (m_IsOver || m_Members.Count == 1 || m_Room.Length == 0 || Party != FusionPartyManager.CurrentSessionName) return EDelay.None;
        if (m_EndedAt == null)
        {
            try
            {
                if ((await new FindRoom(m_Room).Ask()).Room != null) return EDelay.Match;
            }
            catch (PlayFabException e)
            {
                TQLog.Warning(e.Error.GenerateErrorReport());
                return EDelay.None;
            }
            m_EndedAt = World.Clock.RealTime;
        }
        m_IsOver = World.Clock.RealTime > m_EndedAt + c_LongestResults;
        return m_IsOver ? EDelay.None : EDelay.Results;
    }
}
