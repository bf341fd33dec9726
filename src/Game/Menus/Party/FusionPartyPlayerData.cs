using PawBrawl.Engine.Interface;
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
/// What a member of the party tells the others, written by his own program alone. When the member leads, his record takes the others along
/// into a search or to a server.
/// </summary>
public sealed partial class FusionPartyPlayerData : TQNetworker
{
    const float c_NoticeTime = 2;

    EArenaGameMode m_FirstGameMode = EArenaGameMode.TeamVersus;
    bool m_FirstBotsEnabled = true;
    FollowedMember m_Followed = null!;

    /// <summary>The member's name as the services know it; none until they have answered.</summary>
    string? m_KnownName;

    public static event Action? OnTeamChanged;
    public static event Action<EArenaGameMode>? OnSelectedGameModeChanged;
    public static event Action<bool>? OnBotsEnabledChanged;

    /// <summary>How many wanted to play again when this player went home from his last match.</summary>
    public static int PlayingAgainCount { get; set; }

    [Networked(Cap = 16)] public partial string PlayFabEntityID { get; private set; }
    [Networked(Cap = 16, Changed = nameof(CheckIdentity))] public partial string PlayFabPlayerID { get; private set; }
    [Networked(Cap = 16)] public partial string PlayFabDisplayName { get; private set; }
    [Networked(Cap = 64, Changed = nameof(OnTicketChanged))] public partial string MatchmakingTicketID { get; set; }

    /// <summary>The server that the leader has got: its session's id, "@" and its region.</summary>
    [Networked(Cap = 64, Changed = nameof(OnServerChanged))] public partial string DedicatedServerIDAndRegion { get; set; }
    [Networked] public partial bool IsInMatchmakingScreen { get; set; }
    [Networked] public partial bool IsInGame { get; set; }

    /// <summary>The member has the party's screen open, and not his wardrobe.</summary>
    [Networked] public partial bool IsReady { get; set; }
    [Networked(Changed = nameof(OnTeamFlagChanged))] public partial bool Team { get; private set; }

    /// <summary>Of a private room. Only what the leader's record says counts, here and for the bots.</summary>
    [Networked(Default = nameof(m_FirstGameMode), Changed = nameof(OnGameModeChanged))] public partial EArenaGameMode SelectedGameMode { get; set; }
    [Networked(Default = nameof(m_FirstBotsEnabled), Changed = nameof(OnBotsChanged))] public partial bool BotsEnabled { get; set; }
    [Networked(Changed = nameof(OnPlayAgainChanged))] public partial EPlayAgainState PlayAgain { get; set; }

    /// <summary>
    /// Tells a member that he is sent away. Only who came to the party before all others is obeyed: whoever else leads may merely stand in
    /// for somebody, so it is left to the services (<see cref="FusionPartyManager.KickPlayer"/>).
    /// </summary>
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_LeaveParty([RpcTarget] PlayerRef target);

    public bool IsOtherTeamFull => CountOthers(!Team) >= FusionPartyManager.TeamSize;

    /// <summary>The member's name as the services know it. Until they have answered it is the one that his record says, of at most 16 letters.</summary>
    public string ShownName => m_KnownName ?? PlayFabDisplayName;

    /// <summary>None until it was asked for once.</summary>
    [NotSetting] public Sprite? PlayerThumbnail { get; private set; }

    /// <summary>The member's id, proved to the party's session by his ticket. Only where the session asks for no tickets it is the one that the record says.</summary>
    public string MemberId => Runner.Live()?.GetPlayerUserId(Player) ?? PlayFabPlayerID;

    PlayerRef Player => Network!.InputAuthority;

    /// <summary>The record does not claim to be another player's.</summary>
    bool IsHonest => HasStateAuthority || PlayFabPlayerID.Length == 0 || PlayFabPlayerID == MemberId;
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

    /// <param name="onSuccess">Not called when the services do not answer.</param>
    public void DownloadThumbnail(Action<Sprite?> onSuccess) => DownloadThumbnail(MemberId, portrait =>
    {
        PlayerThumbnail = portrait;
        onSuccess(portrait);
    });

    public static void DownloadThumbnail(string playFabId, Action<Sprite?> onSuccess) => FusionPartyManager.Instance.Live()?.Profiles.TakePortrait(playFabId, onSuccess);

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        m_Followed = new(this);
        // Only the first record that a member's program sends counts, and none that belongs to nobody.
        if (!Player.IsNone && IsHonest && FusionPartyManager.CurrentMembers.GetValueOrDefault(Player).Live() == null)
        {
            FusionPartyManager.CurrentMembers[Player] = this;
            FusionPartyManager.TellJoined(Player);
            if (!HasStateAuthority && MemberId.Length > 0) AskName();
        }
        if (FusionPartyManager.Instance.Live() is { } manager) Object.SetParent(manager.Object);
    }

    protected override void SpawnedInput()
    {
        base.SpawnedInput();
        (PlayFabEntityID, PlayFabPlayerID, PlayFabDisplayName) = (ClientPlayFabManager.EntityId, ClientPlayFabManager.PlayFabId, ClientPlayFabManager.PlayerProfile.DisplayName ?? "");
        m_KnownName = ClientPlayFabManager.PlayerProfile.DisplayName;
        var trip = PartyTrip.Last is { } last && last.Party == Runner!.SessionName ? last : null;
        PickTeam(trip is { Team: true });
        if (trip != null) (SelectedGameMode, BotsEnabled) = (trip.GameMode, trip.BotsEnabled);
        TQLog.Info($"Spawned in Lobby with PlayFabID: {PlayFabEntityID}");
        PlayFabMatchmaker.OnMatchmakingTicketCreated += OnTicketCreated;
        PlayFabMatchmaker.OnMatchmakingCanceled += OnMatchmakingCanceled;
        PlayFabMatchmaker.OnRequestServerCompleted += OnRequestServerCompleted;
        PartyCountdownTimer.OnPartyCountdownTimerTick += PartyTrip.SearchAgain;
    }

    protected override void LateSpawned()
    {
        base.LateSpawned();
        TellMembers();
        if (HasInputAuthority && FusionPartyManager.Instance.Live() is { IsAfterMatch: true }) StartRoutine(PartyTrip.Decide(this));
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        if (FusionPartyManager.CurrentMembers.GetValueOrDefault(Player) != this) return;
        FusionPartyManager.CurrentMembers.Remove(Player);
        FusionPartyManager.Instance.Live()?.Remember(new(Player, MemberId, ShownName, IsInGame, PlayAgain == EPlayAgainState.Accepted));
        TellMembers();
    }

    protected override void DespawnedInput()
    {
        base.DespawnedInput();
        PlayFabMatchmaker.OnMatchmakingTicketCreated -= OnTicketCreated;
        PlayFabMatchmaker.OnMatchmakingCanceled -= OnMatchmakingCanceled;
        PlayFabMatchmaker.OnRequestServerCompleted -= OnRequestServerCompleted;
        PartyCountdownTimer.OnPartyCountdownTimerTick -= PartyTrip.SearchAgain;
    }

    /// <summary>A record that claims to be another player's makes no member, and the leader's program has its sender put out of the session.</summary>
    void CheckIdentity()
    {
        if (IsHonest) return;
        TQLog.Warning($"Player {Player} is not who he says");
        bool isLeader = FusionPartyManager.IsLeader;
        if (FusionPartyManager.CurrentMembers.GetValueOrDefault(Player) == this) FusionPartyManager.CurrentMembers.Remove(Player);
        if (isLeader) _ = FusionPartyManager.Instance.Live()?.SendAway(Player);
        TellMembers();
    }

    int CountOthers(bool team) => FusionPartyManager.CurrentMembers.Values.Count(member => member != this && member.Team == team);

    async void AskName()
    {
        m_KnownName = FusionPartyManager.Instance.Live() is { } manager ? await manager.Profiles.AskName(MemberId) : null;
        // Other screens have shown the name that the record says meanwhile.
        if (InNetworkPipeline && m_KnownName?.StartsWith(PlayFabDisplayName, StringComparison.Ordinal) == false) TellMembers();
    }

    static void TellMembers()
    {
        OnTeamChanged?.Invoke();
        TQLog.Info($"Current member count is: {FusionPartyManager.CurrentMembers.Count}");
    }

    /// <summary>The first three are on one side.</summary>
    void PickTeam(bool wanted)
    {
        Team = CountOthers(wanted) >= FusionPartyManager.TeamSize ? !wanted : wanted;
        TQLog.Info($"{PlayFabDisplayName} added to team {(Team ? 1 : 0)}");
    }

    void OnTicketCreated(string id) => MatchmakingTicketID = id;
    void OnMatchmakingCanceled() => MatchmakingTicketID = "";

    void OnRequestServerCompleted(bool success, string? sessionId)
    {
        if (success) DedicatedServerIDAndRegion = $"{sessionId}@{PlayFabMatchmaker.CurrentRegion}";
    }

    /// <summary>The member himself searches already, and would join his own search.</summary>
    void OnTicketChanged()
    {
        if (FusionPartyManager.LocalPlayer != this) m_Followed.FollowTicket();
    }

    /// <summary>Also on the leader's own program: this is how he goes to his server.</summary>
    void OnServerChanged() => m_Followed.FollowServer();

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

    void OnPlayAgainChanged() => TQLog.Info($"Player {Player} play again state: {PlayAgain}");

    static void ReceiveLeaveParty(RpcInfo info)
    {
        if (info.Source.PlayerId != 0) return;
        FusionPartyManager.Instance.Live()?.LeaveParty();
        Notify(Localization.GetLocalizedText("Party_SentAway"));
    }

    internal static void Notify(string text) => MenuNotificationManager.Instance.Live()?.ShowNotification(text, c_NoticeTime, ECanvasSortingLayer.ImportantUI);
}
