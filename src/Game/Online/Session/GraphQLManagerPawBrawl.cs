using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Online.Parties;
using PawBrawl.Services.Platform;
using Tarvo.Data.PawBrawl;
using EBackendPartyType = Tarvo.Data.PawBrawl.EPartyType;
using EPartyType = PawBrawl.Online.Parties.EPartyType;

namespace PawBrawl.Online.Session;

/// <summary>
/// The way to the game's own backend. Tells it all the time that the player is there, and hears what is new for him. All callers take
/// their contexts from here.
/// </summary>
public sealed partial class GraphQLManagerPawBrawl : GraphQLManager<EnvQueryContext, EnvMutationContext>
{
    const float c_LastSeenAtTick = 10;

    TQTimer? m_LastSeenAtTimer;
    bool m_HeartbeatEnable;
    List<PingNotificationData>? m_PingsData;
    string m_Player = "";

    /// <summary>Once for each kind of news in an answer.</summary>
    public event Action<PingNotificationData>? OnPingNotificationReceived;

    /// <summary>There are news, or the player has seen some.</summary>
    public static event Action? NewsReceived;

    /// <summary>Where the lobby shows red dots; none before the first news.</summary>
    public static MainLobbyAvailableActionsData? RedBadge { get; private set; }

    /// <summary>The account is played in another place now. Nobody is signed in here any more.</summary>
    public static event Action? PlaceTaken;

    public static GraphQLManagerPawBrawl? Instance => Find<GraphQLManagerPawBrawl>();

    /// <summary>The player's party. None as long as there can be none: then nobody is asked to join one.</summary>
    public static IParties? Parties { get; set; }

    public static UserAuthInputData? UserAuthInputData => ClientPlayFabManager.UserAuthInputData;

    /// <summary>The newest friend notices that were dealt with: only newer ones are told.</summary>
    public LastNotificationUpdatesData LastNotificationUpdate { get; private set; } = new();

    public override void Initialize()
    {
        base.Initialize();
        LastNotificationUpdate = new();
        ClientPlayFabManager.LoginSuccess += EnableHeartbeat;
        ClientPlayFabManager.LogoutSuccess += DisableHeartbeat;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        ClientPlayFabManager.LoginSuccess -= EnableHeartbeat;
        ClientPlayFabManager.LogoutSuccess -= DisableHeartbeat;
    }

    public bool HasNotification(out PingNotificationData? pingData, ENotificationType notificationType)
    {
        pingData = m_PingsData?.Find(ping => ping.Type == notificationType);
        return pingData != null;
    }

    /// <summary>The player has looked at his friend notices of a kind: only newer ones are told from now on.</summary>
    public void MarkSeen(ENotificationType notificationType)
    {
        if (!HasNotification(out var ping, notificationType)) return;
        switch (notificationType)
        {
            case ENotificationType.FRIEND_ACCEPT: LastNotificationUpdate.FriendAccept = ping!.LastUpdate; break;
            case ENotificationType.FRIEND_REFUSE: LastNotificationUpdate.FriendRefuse = ping!.LastUpdate; break;
            case ENotificationType.FRIEND_DELETE: LastNotificationUpdate.FriendDelete = ping!.LastUpdate; break;
            case ENotificationType.FRIEND_REQUEST:
                LastNotificationUpdate.FriendRequest = ping!.LastUpdate;
                if (RedBadge != null) RedBadge.FriendRequest = false;
                NewsReceived?.Invoke();
                break;
        }
    }

    /// <summary>Calls back within this scene, as soon as the services have told for the first time what is new.</summary>
    public void WaitForPingsData(Action? callback) => CoroutineManager.DelayUntil(() => m_PingsData != null, () => callback?.Invoke());

    /// <summary>Invites friends to the party that the player is in.</summary>
    /// <returns>False when not all of them could be told.</returns>
    public async Task<bool> SendPartyInvites(List<string> invitedPlayers, EPartyType partyType)
    {
        if (Parties == null) TQLog.Error("FusionLobbyManager.Instance is null, cannot send invites");
        else if (string.IsNullOrEmpty(Parties.CurrentSessionName)) TQLog.Error("FusionLobbyManager.CurrentSessionName is null, cannot send invites");
        else
        {
            string session = Parties.CurrentSessionName;
            TQLog.Info($"Inviting {invitedPlayers.Count} to party {session}");
            try
            {
                foreach (var part in GraphQLHelper.SubdiviseItems(invitedPlayers))
                    await m_MutationContext!.PartyInvite(session, ConvertPartyType(partyType), part, UserAuthInputData!).IncludeAll(true).ToEnumerable();
                return true;
            }
            catch (Exception e) { TQLog.Warning("Invitations were not sent: " + RequestFault.Describe(e)); }
        }
        return false;
    }

    public static EBackendPartyType ConvertPartyType(EPartyType type) => Enum.TryParse(type.ToString(), out EBackendPartyType other) ? other : EBackendPartyType.None;
    public static EPartyType ConvertPartyType(EBackendPartyType type) => Enum.TryParse(type.ToString(), out EPartyType other) ? other : EPartyType.None;

    protected override void OnLoginSuccess(LoginResult? success)
    {
        if (success != null) m_QueryContext!.Headers.TryAdd(HostedProtocol.c_DeviceHeader, Device.UniqueIdentifier);
        // What was seen belongs to one player; another one begins anew.
        if (m_Player != ClientPlayFabManager.PlayFabId) (m_Player, LastNotificationUpdate) = (ClientPlayFabManager.PlayFabId, new());
        InitLastSeenAtTick();
    }

    void EnableHeartbeat(LoginResult result) => m_HeartbeatEnable = true;

    void DisableHeartbeat()
    {
        m_HeartbeatEnable = AreServicesAway = false;
        m_PingsData = null;
        RedBadge = null;
    }

    bool Has(ENotificationType type) => HasNotification(out _, type);

    void InitLastSeenAtTick()
    {
        if (m_LastSeenAtTimer != null)
        {
            m_LastSeenAtTimer.CallOnEndAtShutdown = false;
            RemoveTQComponent(ref m_LastSeenAtTimer);
        }
        m_LastSeenAtTimer = AddTQComponent<TQTimer>();
        m_LastSeenAtTimer.OnEnd = UpdateLastSeenAtValueAndNotifications;
        UpdateLastSeenAtValueAndNotifications();
    }

    void UpdateLastSeenAtValueAndNotifications()
    {
        SendPlayerProfilePingWithNotifications();
        m_LastSeenAtTimer!.StartTimer(c_LastSeenAtTick);
    }

    async void SendPlayerProfilePingWithNotifications()
    {
        if (!m_HeartbeatEnable || UserAuthInputData is not { } auth) return;
        try
        {
            var pings = (await m_MutationContext!.PlayerProfileHeartbeatWithNotifications(LastNotificationUpdate, null, auth).IncludeAll(true).ToEnumerable()).ToList();
            if (auth != UserAuthInputData) return;
            m_PingsData = pings;
            // An empty answer is told on only when there was news before, so that its red dot goes.
            if (pings.Count == 0 && RedBadge is not ({ Mail: true } or { Adventure: true } or { FriendRequest: true })) return;
            foreach (var ping in pings.Where(ping => ping.Type != null)) OnPingNotificationReceived?.Invoke(ping);
            RedBadge = new MainLobbyAvailableActionsData { Mail = Has(ENotificationType.MAIL), Adventure = Has(ENotificationType.ADVENTURE), FriendRequest = Has(ENotificationType.FRIEND_REQUEST) };
            NewsReceived?.Invoke();
        }
        catch (Exception e)
        {
            if (!RequestFault.IsReplaced(e)) TQLog.Error("Exception SendPlayerProfilePingWithNotifications. " + RequestFault.Describe(e));
        }
    }
}
