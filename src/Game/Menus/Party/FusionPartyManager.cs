using PawBrawl.App.Scenes;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Netplay;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Parties;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.Menus.Party;

/// <summary>
/// The player's party: friends in a session of their own, before and after a match. Its name is the code by which friends join.
/// Of the members who are there the one who first came leads. Around a match the session is left and only its name is kept: <see cref="PartyTrip"/>.
/// </summary>
public sealed partial class FusionPartyManager : TQBehaviour, IParties
{
    public const int SquadSize = 3, PrivateRoomSize = 6, TeamSize = 3, RoomCodeLength = 6;

    /// <summary>Names the session in which a party meets right after a match.</summary>
    public const string PostPartyRoomNameSuffix = OpenParty.c_AfterMatch;

    /// <summary>Addresses of templates. They are loaded when needed, since packages come and go with the scenes.</summary>
    [Setting] string m_PlayerData = "";
    [Setting] string m_Countdown = "";
    NetworkRunner m_Runner = null!;
    bool m_IsLoading, m_CoversScreen;
    readonly List<GoneMember> m_Gone = [];

    public static event Action? OnPartyStarting, OnPartyLeft;
    public static event Action<PartySession>? OnPartyCreated, OnPartyJoined;
    public static event Action<string>? OnPartyError;

    /// <summary>The leader has begun a search; or has a server, named as "session@region". All members follow.</summary>
    public static event Action<string>? OnMatchmakingTicketIdChanged, OnDedicatedServerIDAndRegionChanged;
    public static event Action<PlayerRef>? OnPlayerJoined, OnPlayerLeft;

    public static FusionPartyManager? Instance { get; private set; }
    public static bool IsActive { get; private set; }

    /// <summary>Of the present party, or of the one that waits for its members after a match.</summary>
    public static string? CurrentSessionName { get; private set; }
    public static EPartyType CurrentPartyType { get; private set; }

    /// <summary>How many went into the last match together.</summary>
    public static int CurrentInGamePartyCount { get; set; }

    /// <summary>The party will be joined again by its name after it has been left.</summary>
    public static bool KeepSessionName { get; set; }

    /// <summary>Of the session that was started last.</summary>
    public EPartyType PartyType { get; private set; }

    /// <summary>A party is being formed or left; nothing else can be asked for.</summary>
    [NotSetting] public bool IsLoading
    {
        get => m_IsLoading;
        private set
        {
            if (m_IsLoading == value) return;
            m_IsLoading = value;
            // The party meets again while the best player of the match is shown: no loading screen may cover him.
            if (value && GameManager.Instance is { GameScene: EGameScene.PBEndGame }) return;
            if (value) LoadingScreen.Instance.Show();
            else if (m_CoversScreen) LoadingScreen.Instance.Hide();
            m_CoversScreen = value;
        }
    }

    /// <summary>Who has left the party's present session since this player came, each once, the latest last.</summary>
    internal IReadOnlyList<GoneMember> Gone => m_Gone;
    internal MemberProfiles Profiles { get; } = new();
    internal bool IsAfterMatch => m_Runner.SessionName.Contains(PostPartyRoomNameSuffix);
    internal bool HasRunner => m_Runner.IsRunning;

    bool IParties.IsActive => IsActive;
    bool IParties.IsAlone => IsActive && !m_IsLoading && CurrentMembers.Count == 1;
    bool IParties.IsMatchmaking => Matching.PlayFabMatchmaker.IsMatchmaking;
    string? IParties.CurrentSessionName => CurrentSessionName;
    void IParties.JoinParty(string sessionName, EPartyType type) => JoinParty(sessionName, type);

    static FusionPartyManager? Current
    {
        get
        {
            if (Instance.Live() is { } manager) return manager;
            TQLog.Error("FusionPartyManager is null");
            return null;
        }
    }

    /// <summary>Begins a party in the region that is nearest to this player.</summary>
    public async void CreateParty(EPartyType type)
    {
        if (!BeginLoading(type)) return;
        bool isMeasured = PlayFabQosHelper.IsMeasured || await PlayFabQosHelper.MeasureRegions() != null;
        if (this == null) return;
        if (isMeasured) StartSession(CreateName(), EPartyWay.New);
        else Explain(EShutdownReason.Error, "No QoS servers found");
    }

    /// <summary>Into a party to which the player was invited.</summary>
    /// <param name="debug">In whatever region this program is.</param>
    public void JoinParty(string sessionName, EPartyType type, bool debug = false)
    {
        if (BeginLoading(type)) StartSession(sessionName, EPartyWay.Invitation, debug);
    }

    /// <summary>Into the party to which a code leads that the player has typed, whatever kind of party that is.</summary>
    public void JoinByCode(string code, EPartyType expected)
    {
        if (BeginLoading(expected)) StartSession(code, EPartyWay.Code);
    }

    /// <summary>Into a party in which the player has been before.</summary>
    internal void ComeBack(string sessionName, EPartyType type)
    {
        if (BeginLoading(type)) StartSession(sessionName, EPartyWay.Back);
    }

    /// <summary>For good, unless <see cref="KeepSessionName"/> is set.</summary>
    public void LeaveParty()
    {
        if (WaitsForLoading()) return;
        if (IsActive && !KeepSessionName) _ = EndMembership(m_Runner.SessionName, ClientPlayFabManager.PlayFabId);
        CloseSession();
    }

    void CloseSession()
    {
        TQLog.Info($"{nameof(FusionPartyManager)} shuts its runner down ({PartyType})");
        m_Runner.Shutdown(destroyObject: false);
        OnPartyLeft?.Invoke();
    }

    /// <summary>Whether newcomers can join by the code. Members can always come back.</summary>
    public static void SetOpen(bool isOpen)
    {
        if (IsActive && CurrentSessionName is { } name) new SetPartyOpen(name, isOpen).Send(static _ => { }, static error => TQLog.Warning(error.GenerateErrorReport()));
    }

    /// <summary>The player does not come back to his party after the match.</summary>
    public static void GiveUp()
    {
        if (CurrentSessionName is { } party) _ = EndMembership(party, ClientPlayFabManager.PlayFabId);
        Forget();
    }

    /// <summary>Nothing leads to the last party any more.</summary>
    public static void Forget()
    {
        (CurrentSessionName, CurrentPartyType) = (null, EPartyType.None);
        // Or it would send the player's next party into a match by itself.
        FusionPartyPlayerData.PlayingAgainCount = 0;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance.Live() != null)
        {
            Object.Destroy();
            return;
        }
        Instance = this;
        GraphQLManagerPawBrawl.Parties = this;
        App.Screens.PartyReactiveButtons.IsInParty = static () => IsActive || Instance.Live() is { m_IsLoading: true };
        m_Runner = Object.GetOrAdd<NetworkRunner>();
        m_Runner.PlayerJoined += PlayerJoined;
        m_Runner.PlayerLeft += PlayerLeft;
        m_Runner.ShutDown += OnShutDown;
        OnPartyCreated += OnCreated;
        OnPartyJoined += OnJoined;
        OnPartyLeft += OnLeft;
        OnPartyError += OnError;
        InternetConnectivityManager.OnConnectionLost += OnConnectionLost;
        FusionPartyUI.OnValidate += LeaveParty;
    }

    /// <summary>A party that is to be joined again outlives the scene by its name.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!ReferenceEquals(Instance, this)) return;
        if (IsActive) OnLeft();
        Instance = null;
        GraphQLManagerPawBrawl.Parties = null;
        App.Screens.PartyReactiveButtons.IsInParty = null;
        OnPartyCreated -= OnCreated;
        OnPartyJoined -= OnJoined;
        OnPartyLeft -= OnLeft;
        OnPartyError -= OnError;
        InternetConnectivityManager.OnConnectionLost -= OnConnectionLost;
        FusionPartyUI.OnValidate -= LeaveParty;
    }

    internal void Remember(GoneMember member)
    {
        m_Gone.RemoveAll(known => known.Id == member.Id);
        m_Gone.Add(member);
    }

    bool BeginLoading(EPartyType type)
    {
        if (WaitsForLoading()) return false;
        (IsLoading, PartyType) = (true, type);
        return true;
    }

    bool WaitsForLoading()
    {
        if (m_IsLoading) TQLog.Warning("The party is still loading");
        return m_IsLoading;
    }

    void OnCreated(PartySession session)
    {
        Lobby.PBMainLobbyPlayAppState.SkipToPartyHandled = true;
        (CurrentSessionName, CurrentPartyType) = (session.Name, PartyType);
        IsActive = true;
        FollowedMember.TellHome();
        UnfinishedParty.Begin();
        FusionPartyUI.ShowPartyInfos(true);
    }

    void OnJoined(PartySession session)
    {
        OnCreated(session);
        PlayFabQosHelper.TestForBestRegionLatency();
    }

    static void OnLeft()
    {
        if (KeepSessionName && CurrentSessionName != null)
        {
            CurrentSessionName = OpenParty.CodeOf(CurrentSessionName);
            TQLog.Info($"Keeping session name {CurrentSessionName}");
        }
        else Forget();
        KeepSessionName = IsActive = false;
        CurrentMembers.Clear();
        FusionPartyUI.ShowPartyInfos(false);
    }

    void OnError(string error)
    {
        IsLoading = false;
        CloseSession();
    }

    void PlayerJoined(NetworkRunner runner, PlayerRef player)
    {
        if (player != runner.LocalPlayer)
        {
            double arrival = m_Arrivals[player] = World.Clock.RealTime;
            CoroutineManager.DelayRealtime(c_ReturnDelay, () => EndSearchWithoutLeader(player, arrival), this);
            return;
        }
        TQLog.Info($"Player {player.PlayerId} spawned in party");
        Spawn(m_PlayerData, player);
        if (runner.ActivePlayers.Count == 1) SpawnCountdown();
    }

    /// <summary>A party whose member has left cannot keep his search, unless he has gone into the match that it found.</summary>
    void PlayerLeft(NetworkRunner runner, PlayerRef player)
    {
        TQLog.Info($"Player {player.PlayerId} despawned in party");
        var member = m_Gone.Find(gone => gone.Player == player);
        if (member is not { IsInGame: true } && Matching.PlayFabMatchmaker.IsMatchmaking && Matching.PlayFabMatchmaker.Instance.Live() is { } search && !search.HasBegunBefore(m_Arrivals.GetValueOrDefault(player)))
        {
            search.EndForParty(() =>
            {
                if (member != null) FusionPartyPlayerData.Notify(Localization.GetLocalizedText("Party_LeftSearch", member.Name));
            });
        }
        SpawnCountdown();
        OnPlayerLeft?.Invoke(player);
    }

    /// <summary>Made by who begins the session, and when it has gone with its maker by the next one who leads. All others find it there.</summary>
    void SpawnCountdown()
    {
        if (PartyCountdownTimer.IsThere || m_Runner.ActivePlayers.Min(static player => player.PlayerId) != m_Runner.LocalPlayer.PlayerId) return;
        TQLog.Info("Spawning Party Timer...");
        Spawn(m_Countdown, PlayerRef.None);
    }

    void Spawn(string template, PlayerRef input)
    {
        if (World.Assets.Load<SceneObject>(template) is { } found) m_Runner.Spawn(found, input: input);
        else TQLog.Error($"The party's template {template} is missing");
    }

    /// <summary>The line to the others is gone, without the player's own doing.</summary>
    void OnShutDown(NetworkRunner runner, EShutdownReason reason)
    {
        if (reason == EShutdownReason.Ok || !IsActive) return;
        if (reason is EShutdownReason.Disconnected or EShutdownReason.GameIsFull) FusionPartyPlayerData.Notify(Localization.GetLocalizedText(reason == EShutdownReason.Disconnected ? "Party_SentAway" : "Party_Error_GameIsFull"));
        if (reason == EShutdownReason.ConnectionTimeout) CutOff(runner.SessionName, reason);
        else OnPartyError?.Invoke(reason.ToString());
    }
}
