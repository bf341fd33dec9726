using PawBrawl.Match.Flow;
using PawBrawl.Match.Stage;
using PawBrawl.Menus.Matching;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Parties;
using PawBrawl.Online.Session;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Party;

/// <summary>
/// A member of the party, written by his own program alone. The leader's takes the others along, into a search or to a server;
/// after a match all say by theirs whether they play again.
/// </summary>
public sealed partial class FusionPartyPlayerData : TQNetworker
{
    const float c_LeaveDelay = 0.5f, c_NoticeTime = 2;

    EArenaGameMode m_FirstGameMode = EArenaGameMode.TeamVersus;
    bool m_FirstBotsEnabled = true;

    /// <summary>The members go home already.</summary>
    static bool s_IsLeaving;

    /// <summary>The player's side and his leader's rules when the party went into its last match: the next one begins with them.</summary>
    static (string? Party, bool Team, EArenaGameMode GameMode, bool BotsEnabled) s_Before;

    /// <summary>Ids of members who have gone home from the results. The party does not wait for them, unless they come back.</summary>
    readonly HashSet<string> m_Gone = [];

    /// <summary>His words as a leader that are followed: whoever wants to leave him has to find the time for it.</summary>
    readonly Allowance m_Words = new(5, 6);

    /// <summary>About what there is a word that waits.</summary>
    readonly HashSet<string> m_Waiting = [];

    public static event Action? OnTeamChanged;
    public static event Action<EArenaGameMode>? OnSelectedGameModeChanged;
    public static event Action<bool>? OnBotsEnabledChanged;

    /// <summary>How many wanted to play again when this player went home.</summary>
    public static int PlayingAgainCount { get; set; }

    [Networked(Cap = 16)] public partial string PlayFabEntityID { get; private set; }
    [Networked(Cap = 16, Changed = nameof(CheckIdentity))] public partial string PlayFabPlayerID { get; private set; }
    [Networked(Cap = 16)] public partial string PlayFabDisplayName { get; private set; }
    [Networked(Cap = 64, Changed = nameof(OnTicketChanged))] public partial string MatchmakingTicketID { get; set; }

    /// <summary>The server that the leader has got: its session's id, "@" and its region.</summary>
    [Networked(Cap = 64, Changed = nameof(OnServerChanged))] public partial string DedicatedServerIDAndRegion { get; set; }
    [Networked] public partial bool IsInMatchmakingScreen { get; set; }
    [Networked] public partial bool IsInGame { get; set; }

    /// <summary>He stands at the party's screen, and not in his wardrobe.</summary>
    [Networked] public partial bool IsReady { get; set; }
    [Networked(Changed = nameof(OnTeamFlagChanged))] public partial bool Team { get; private set; }

    /// <summary>The leader's counts, as with the bots.</summary>
    [Networked(Default = nameof(m_FirstGameMode), Changed = nameof(OnGameModeChanged))] public partial EArenaGameMode SelectedGameMode { get; set; }
    [Networked(Default = nameof(m_FirstBotsEnabled), Changed = nameof(OnBotsChanged))] public partial bool BotsEnabled { get; set; }
    [Networked(Changed = nameof(OnPlayAgainChanged))] public partial EPlayAgainState PlayAgain { get; set; }

    /// <summary>Sends a member away. Only the leader is obeyed.</summary>
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_LeaveParty([RpcTarget] PlayerRef target);

    public bool IsOtherTeamFull => Count(!Team) >= FusionPartyManager.TeamSize;

    /// <summary>Who he is, as the party's session knows by his ticket, whatever his record says or does not say. Where nobody asks for tickets, as he says.</summary>
    public string MemberId => Runner.Live()?.GetPlayerUserId(Player) ?? PlayFabPlayerID;

    PlayerRef Player => Network!.InputAuthority;
    bool IsHimself => HasStateAuthority || PlayFabPlayerID.Length == 0 || PlayFabPlayerID == MemberId;
    bool IsLeader => FusionPartyManager.Leader == this;

    public void SwitchPlayerTeam()
    {
        if (IsOtherTeamFull)
        {
            TQLog.Warning("Can't change team");
            Notify(Localization.GetLocalizedText("Party_Error_CantChangeTeam"));
            return;
        }
        TQLog.Info($"{PlayFabDisplayName} switching sides");
        Team = !Team;
    }

    /// <summary>The player goes into a match, and his party with him.</summary>
    internal void Depart()
    {
        IsInGame = true;
        // Or whoever leads the party after this match would go into one more by itself.
        PlayingAgainCount = 0;
        if (FusionPartyManager.Leader is { } leader) s_Before = (FusionPartyManager.CurrentSessionName, Team, leader.SelectedGameMode, leader.BotsEnabled);
    }

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        // A second record, or one that speaks for nobody, makes no member: only what a member's own program has sent first counts.
        if (!Player.IsNone && IsHimself && FusionPartyManager.CurrentMembers.GetValueOrDefault(Player).Live() == null)
        {
            FusionPartyManager.CurrentMembers[Player] = this;
            FusionPartyManager.TellJoined(Player);
            if (!HasStateAuthority && MemberId.Length > 0) AskName();
            s_IsLeaving = false;
        }
        if (FusionPartyManager.Instance.Live() is { } manager) Object.SetParent(manager.Object);
    }

    protected override void SpawnedInput()
    {
        base.SpawnedInput();
        (PlayFabEntityID, PlayFabPlayerID, PlayFabDisplayName) = (ClientPlayFabManager.EntityId, ClientPlayFabManager.PlayFabId, ClientPlayFabManager.PlayerProfile.DisplayName ?? "");
        m_KnownName = ClientPlayFabManager.PlayerProfile.DisplayName;
        bool isBack = s_Before.Party == Runner!.SessionName;
        PickTeam(isBack && s_Before.Team);
        if (isBack) (SelectedGameMode, BotsEnabled) = (s_Before.GameMode, s_Before.BotsEnabled);
        TQLog.Info($"Spawned in Lobby with PlayFabID: {PlayFabEntityID}");
        PlayFabMatchmaker.OnMatchmakingTicketCreated += OnTicketCreated;
        PlayFabMatchmaker.OnMatchmakingCanceled += OnMatchmakingCanceled;
        PlayFabMatchmaker.OnRequestServerCompleted += OnRequestServerCompleted;
        PartyCountdownTimer.OnPartyCountdownTimerTick += OnCountdownTick;
        FusionPartyManager.OnPlayerLeft += OnPlayerLeft;
    }

    protected override void LateSpawned()
    {
        base.LateSpawned();
        TellMembers();
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        if (FusionPartyManager.CurrentMembers.GetValueOrDefault(Player) != this) return;
        FusionPartyManager.CurrentMembers.Remove(Player);
        FusionPartyManager.LastGone = (Player, MemberId, PlayFabDisplayName);
        if (IsInGame)
        {
            FusionPartyManager.Companions.Add(MemberId);
            FusionPartyManager.GoneAhead = Player;
        }
        TellMembers();
    }

    protected override void DespawnedInput()
    {
        base.DespawnedInput();
        PlayFabMatchmaker.OnMatchmakingTicketCreated -= OnTicketCreated;
        PlayFabMatchmaker.OnMatchmakingCanceled -= OnMatchmakingCanceled;
        PlayFabMatchmaker.OnRequestServerCompleted -= OnRequestServerCompleted;
        PartyCountdownTimer.OnPartyCountdownTimerTick -= OnCountdownTick;
        FusionPartyManager.OnPlayerLeft -= OnPlayerLeft;
    }

    /// <summary>Whoever gives himself out as somebody else is no member any more, and the leader has him sent away.</summary>
    void CheckIdentity()
    {
        if (IsHimself) return;
        TQLog.Warning($"Player {Player} is not who he says");
        bool isLeader = FusionPartyManager.IsLeader;
        if (FusionPartyManager.CurrentMembers.GetValueOrDefault(Player) == this) FusionPartyManager.CurrentMembers.Remove(Player);
        if (isLeader) Runner!.Disconnect(Player);
        TellMembers();
    }

    static int Count(bool team) => FusionPartyManager.CurrentMembers.Values.Count(member => member.Team == team);

    static void TellMembers()
    {
        OnTeamChanged?.Invoke();
        TQLog.Info($"Current member count is: {FusionPartyManager.CurrentMembers.Count}");
    }

    /// <summary>The first three are on one side.</summary>
    void PickTeam(bool wanted)
    {
        bool isFull = FusionPartyManager.CurrentMembers.Values.Count(member => member != this && member.Team == wanted) >= FusionPartyManager.TeamSize;
        Team = isFull ? !wanted : wanted;
        TQLog.Info($"{PlayFabDisplayName} added to team {(Team ? 1 : 0)}");
    }

    void OnTicketCreated(string id) => MatchmakingTicketID = id;
    void OnMatchmakingCanceled() => MatchmakingTicketID = "";

    void OnRequestServerCompleted(bool success, string? sessionId)
    {
        if (success) DedicatedServerIDAndRegion = $"{sessionId}@{PlayFabMatchmaker.CurrentRegion}";
    }

    void OnCountdownTick() => CheckPlayAgain(isCountdownOver: true);

    void OnPlayerLeft(PlayerRef player)
    {
        if (FusionPartyManager.LastGone.Player == player) m_Gone.Add(FusionPartyManager.LastGone.Id);
        if (PlayAgain == EPlayAgainState.Accepted) CheckPlayAgain(isCountdownOver: false);
    }

    /// <summary>Follows the leader's ticket into a match. Those of other members are ignored.</summary>
    void OnTicketChanged()
    {
        // He searches already, and would join himself.
        if (FusionPartyManager.LocalPlayer != this) Follow("matchmaking ticket id", () => MatchmakingTicketID, FusionPartyManager.TellTicket);
    }

    void OnServerChanged() => Follow("dedicated server id", () => DedicatedServerIDAndRegion, FusionPartyManager.TellServer);

    void Follow(string what, Func<string> word, Action<string> tell)
    {
        if (FusionPartyManager.Instance.Live() is not { HasRunner: true }) TQLog.Error("No runner!");
        else if (word() is { Length: > 0 } value && IsLeader && !m_Waiting.Contains(what))
        {
            double now = World.Clock.RealTime, wait = HasStateAuthority ? 0 : m_Words.Wait(now);
            if (wait > 0)
            {
                m_Waiting.Add(what);
                CoroutineManager.DelayRealtime((float)wait, () =>
                {
                    m_Waiting.Remove(what);
                    if (this != null && InNetworkPipeline) Follow(what, word, tell);
                });
                return;
            }
            m_Words.Spend(now);
            TQLog.Info($"Received {what}: {value}");
            tell(value);
        }
    }

    void OnTeamFlagChanged(bool before)
    {
        OnTeamChanged?.Invoke();
        TQLog.Info($"Team Changed from {before} to {Team} for player {Player}");
        FusionPartyManager.LogTeams();
    }

    void OnGameModeChanged(EArenaGameMode before)
    {
        if (IsLeader && before != SelectedGameMode) OnSelectedGameModeChanged?.Invoke(SelectedGameMode);
    }

    void OnBotsChanged(bool before)
    {
        if (IsLeader && before != BotsEnabled) OnBotsEnabledChanged?.Invoke(BotsEnabled);
    }

    void OnPlayAgainChanged()
    {
        TQLog.Info($"Player {Player} play again state: {PlayAgain}");
        FusionPartyManager.LocalPlayer.Live()?.CheckPlayAgain(isCountdownOver: false);
    }

    static void ReceiveLeaveParty(RpcInfo info)
    {
        if (FusionPartyManager.OrderedMembers is not [var leader, ..] || leader.Key != info.Source) return;
        FusionPartyManager.Instance.Live()?.LeaveParty();
        Notify(Localization.GetLocalizedText("Party_SentAway"));
    }

    internal static void Notify(string text) => MenuNotificationManager.Instance.Live()?.ShowNotification(text, c_NoticeTime, ECanvasSortingLayer.ImportantUI);

    /// <summary>Right after a match all who have played together wait for each other's word. Back in the lobby the leader searches again once they are complete.</summary>
    void CheckPlayAgain(bool isCountdownOver)
    {
        if (FusionPartyManager.Instance.Live() is not { } manager) return;
        if (!manager.IsAfterMatch)
        {
            if (PlayingAgainCount > 0 && PlayingAgainCount == FusionPartyManager.CurrentMembers.Count && FusionPartyManager.IsLeader && FusionPartyManager.CurrentPartyType == EPartyType.Squad)
                BasePartyMenuState.TriggerClickPlayAction();
            return;
        }
        // Whoever still looks at the results stays there until the time is up, whatever the others do.
        int gone = m_Gone.Count(static id => FusionPartyManager.CurrentMembers.Values.All(member => member.MemberId != id));
        if (PlayAgain == EPlayAgainState.Accepted && gone + FusionPartyManager.CurrentMembers.Values.Count(static member => member.PlayAgain == EPlayAgainState.Accepted) >= FusionPartyManager.CurrentInGamePartyCount)
        {
            TQLog.Info("EVERYONE IS HERE");
            GoHome(playAgain: true);
        }
        else if (!isCountdownOver) return;
        else if (PlayAgain == EPlayAgainState.Accepted)
        {
            TQLog.Info("Not everyone wants to play, playing again still");
            GoHome(playAgain: true);
        }
        else
        {
            PlayAgain = EPlayAgainState.Refused;
            TQLog.Info("Current user does not want to play again");
            GoHome(playAgain: false);
        }
    }

    /// <summary>In two steps, so that the others still hear this member's word.</summary>
    static void GoHome(bool playAgain)
    {
        if (s_IsLeaving) return;
        s_IsLeaving = true;
        PlayingAgainCount = FusionPartyManager.CurrentMembers.Values.Count(static member => member.PlayAgain == EPlayAgainState.Accepted);
        CoroutineManager.Delay(c_LeaveDelay, () =>
        {
            if (!FusionPartyManager.IsActive)
            {
                LeaveGameScene();
                return;
            }
            FusionPartyManager.KeepSessionName = playAgain;
            FusionPartyManager.Instance.Live()?.LeaveParty();
            CoroutineManager.Delay(c_LeaveDelay, LeaveGameScene);
        });
    }

    static void LeaveGameScene()
    {
        TQLog.Info("Exiting game scene...");
        PBPlayAppState.ExitGameScene();
    }
}
