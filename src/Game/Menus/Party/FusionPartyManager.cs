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
/// Whoever has been in it longest leads. Around a match the session is left and only its name is kept.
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

    /// <summary>Ids of those who go into the match together, also of members who went a moment before this one.</summary>
    internal static HashSet<string> Companions { get; } = [];

    /// <summary>Who has left the party last to go into a match.</summary>
    internal static PlayerRef GoneAhead { get; set; }

    /// <summary>Who left last. His record goes before the party hears of it.</summary>
    internal static (PlayerRef Player, string Id, string Name) LastGone { get; set; }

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
            // The best player of a match is not covered: his friends come to the party meanwhile.
            if (value && GameManager.Instance is { GameScene: EGameScene.PBEndGame }) return;
            if (value) LoadingScreen.Instance.Show();
            else if (m_CoversScreen) LoadingScreen.Instance.Hide();
            m_CoversScreen = value;
        }
    }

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
    public void CreateParty(EPartyType type)
    {
        if (WaitsForLoading()) return;
        (IsLoading, PartyType) = (true, type);
        if (PlayFabQosHelper.IsMeasured) StartSession(null, OnPartyCreated, false);
        else
        {
            PlayFabQosHelper.OnListQosServerLatency += OnMeasured;
            PlayFabQosHelper.OnListQosServerLatencyError += OnNotMeasured;
            PlayFabQosHelper.TestForBestRegionLatency();
        }

        void OnMeasured(IReadOnlyDictionary<string, int> latencies)
        {
            if (StopMeasuring()) StartSession(null, OnPartyCreated, false);
        }

        void OnNotMeasured()
        {
            if (StopMeasuring()) Explain(EShutdownReason.Error, "No QoS servers found");
        }

        bool StopMeasuring()
        {
            PlayFabQosHelper.OnListQosServerLatency -= OnMeasured;
            PlayFabQosHelper.OnListQosServerLatencyError -= OnNotMeasured;
            return this != null;
        }
    }

    /// <param name="debug">In whatever region this program is.</param>
    public void JoinParty(string sessionName, EPartyType type, bool debug = false)
    {
        if (WaitsForLoading()) return;
        (IsLoading, PartyType) = (true, type);
        StartSession(sessionName, OnPartyJoined, debug);
    }

    /// <summary>Into whatever party a code leads to.</summary>
    public void JoinByCode(string code, EPartyType expected)
    {
        if (WaitsForLoading()) return;
        (IsLoading, PartyType) = (true, expected);
        StartSession(code, OnPartyJoined, debug: false, anyType: true);
    }

    public void LeaveParty()
    {
        if (WaitsForLoading()) return;
        TQLog.Info($"{nameof(FusionPartyManager)} shuts its runner down ({PartyType})");
        m_Runner.Shutdown(destroyObject: false);
        OnPartyLeft?.Invoke();
    }

    /// <summary>Back from a match the player joins his party again, once for each entry of the lobby. False when none waits for him.</summary>
    public static bool ReturnToParty()
    {
        if (string.IsNullOrEmpty(CurrentSessionName) || Lobby.PBMainLobbyPlayAppState.SkipToPartyHandled) return false;
        Lobby.PBMainLobbyPlayAppState.SkipToPartyHandled = true;
        FusionPartyInitializer.Init();
        if (CurrentPartyType != EPartyType.None) Instance.Live()?.JoinParty(CurrentSessionName, CurrentPartyType);
        return true;
    }

    /// <summary>Newcomers can join by the code, or not. Whoever has been in the party can always come back.</summary>
    public static void SetOpen(bool isOpen)
    {
        if (IsActive && CurrentSessionName is { } name) new Backend.Hosted.SetPartyOpen(name, isOpen).Send(static _ => { }, static error => TQLog.Warning(error.GenerateErrorReport()));
    }

    /// <summary>The party that waits for this player after a match does so in vain.</summary>
    public static void Forget()
    {
        (CurrentSessionName, CurrentPartyType) = (null, EPartyType.None);
        // Or the next party would be taken for this one, complete again, and sent into a match.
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
        InternetConnectivityManager.OnConnectionRestored += OnConnectionRestored;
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
        InternetConnectivityManager.OnConnectionRestored -= OnConnectionRestored;
        FusionPartyUI.OnValidate -= LeaveParty;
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
        Companions.Clear();
        GoneAhead = PlayerRef.None;
        IsActive = true;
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
            CurrentSessionName = CurrentSessionName[..Math.Min(CurrentSessionName.Length, RoomCodeLength)];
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
        LeaveParty();
    }

    void PlayerJoined(NetworkRunner runner, PlayerRef player)
    {
        if (player != runner.LocalPlayer)
        {
            PutOutIfHidden(player, runner.SessionName);
            return;
        }
        TQLog.Info($"Player {player.PlayerId} spawned in party");
        Spawn(m_PlayerData, player);
        SpawnCountdown();
    }

    /// <summary>A party whose member has left cannot keep its search, unless it has led him to the match already.</summary>
    void PlayerLeft(NetworkRunner runner, PlayerRef player)
    {
        TQLog.Info($"Player {player.PlayerId} despawned in party");
        if (player != GoneAhead && Matching.PlayFabMatchmaker.IsMatchmaking)
        {
            Matching.PlayFabMatchmaker.Instance.Live()?.AskForceCancelMatchmaking(analytics: true);
            if (LastGone.Player == player) FusionPartyPlayerData.Notify(Localization.GetLocalizedText("Party_LeftSearch", LastGone.Name));
        }
        SpawnCountdown();
        OnPlayerLeft?.Invoke(player);
    }

    /// <summary>The party's first player makes it; who comes later finds it.</summary>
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
        if (reason != EShutdownReason.Ok && IsActive) OnPartyError?.Invoke(reason.ToString());
    }
}
