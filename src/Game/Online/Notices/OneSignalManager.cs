/*
 * Turns the news pings that GraphQLManagerPawBrawl raises into desktop notices for a player who
 * has the game minimised. A login stores the player's id and subscribes OnNews; a logout only
 * clears the id, which is enough to silence it. OnNews shows a text when Initialize has found its
 * configuration, notices are on, a player is set and the game loop is paused. The first object
 * created becomes the shared Instance and is kept across scenes; a later one destroys itself.
 */
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Saves;
using PawBrawl.Online.Session;
using PawBrawl.Services.Platform;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Online.Notices;

/// <summary>
/// Notices for a minimised game: mail, invitations and friends, as the services' news tell of them. They are those of the desktop;
/// where it has none, the game shows them itself.
/// </summary>
public sealed class OneSignalManager : TQBehaviour, IPushNotificationSystem
{
    /// <summary>
    /// The newest LastUpdate handled for each type. It is static, so it outlives a logout and this
    /// object.
    /// </summary>
    static readonly Dictionary<ENotificationType, DateTimeOffset> s_Told = [];

    /// <summary>
    /// Initialize sets both, and reads the enabled flag from the save, so a
    /// SetPushNotificationsEnabled call made before it is overwritten.
    /// </summary>
    bool m_IsInitialized, m_IsEnabled;
    string? m_ExternalUserId;

    /// <summary>How the game shows a notice by itself.</summary>
    public static Action<string>? ShowInGame { get; set; }

    public void Initialize()
    {
        TQLog.Info("Notices start.");
        if (!TQSettings.Instance.IsValid("Push configuration") || TQSettings.Instance!.OneSignalAppId.Length == 0)
        {
            TQLog.Error("There are no notices: their configuration is not available.");
            return;
        }
        (m_IsInitialized, m_IsEnabled) = (true, MainSave.HasSeenPushNotifcation == 1);
    }

    public void SetExternalUserId(string externalUserId)
    {
        m_ExternalUserId = externalUserId;
        TQLog.Info($"Notices are for {externalUserId}.");
    }

    public void RemoveExternalUserId()
    {
        m_ExternalUserId = null;
        TQLog.Info("Notices are for nobody.");
    }

    /// <summary>Desktops ask nothing: who wants notices has them.</summary>
    public void RequestPermission(Action<bool>? onPromptCompleted)
    {
        TQLog.Info("Notices are allowed.");
        onPromptCompleted?.Invoke(true);
    }

    public void SetPushNotificationsEnabled(bool enabled)
    {
        m_IsEnabled = enabled;
        TQLog.Info($"Notices are {(enabled ? "on" : "off")}.");
    }

    protected override void OnCreate()
    {
        if (!IPushNotificationSystem.Instance.IsNull() && !ReferenceEquals(IPushNotificationSystem.Instance, this))
        {
            // Leaves before Instance is touched, so the first object stays in charge.
            Object.Destroy();
            return;
        }
        base.OnCreate();
        IPushNotificationSystem.Instance = this;
        World.Scenes.Keep(Object);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ClientPlayFabManager.LoginSuccess += OnLoginSuccess;
        ClientPlayFabManager.LogoutSuccess += RemoveExternalUserId;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ClientPlayFabManager.LoginSuccess -= OnLoginSuccess;
        ClientPlayFabManager.LogoutSuccess -= RemoveExternalUserId;
        // A duplicate that is destroyed must not clear the Instance of the object that stays.
        if (ReferenceEquals(IPushNotificationSystem.Instance, this)) IPushNotificationSystem.Instance = null;
    }

    void OnLoginSuccess(LoginResult result)
    {
        SetExternalUserId(result.PlayFabId);
        if (GraphQLManagerPawBrawl.Instance is not { } news) return;
        // Taken off before it is added, so a second login does not make each ping count twice.
        news.OnPingNotificationReceived -= OnNews;
        news.OnPingNotificationReceived += OnNews;
    }

    /// <summary>The services repeat what the player has not looked at yet; he is told once.</summary>
    void OnNews(PingNotificationData news)
    {
        // A type not seen yet yields the default date, which is older than real news, so its first
        // ping passes. After one stamped 12:00, another stamped 12:00 is dropped and one stamped
        // 12:05 passes.
        if (news.Type is not { } type || news.LastUpdate is not { } when || s_Told.GetValueOrDefault(type) >= when) return;
        // Noted before the checks below: news that comes while the game is visible or notices are
        // off counts as told and does not pop up later.
        s_Told[type] = when;
        if (!m_IsInitialized || !m_IsEnabled || m_ExternalUserId == null || !World.Loop.IsPaused || TextOf(type) is not { } id) return;
        string text = Localization.GetLocalizedText(id);
        if (!DesktopNotices.Show("PawBrawl", text)) ShowInGame?.Invoke(text);
    }

    /// <summary>
    /// Null keeps a type silent; a new kind of notice needs its text id here.
    /// </summary>
    static string? TextOf(ENotificationType type) => type switch
    {
        ENotificationType.PARTY_INVITE => "Notice.PartyInvite",
        ENotificationType.MAIL => "Notice.Mail",
        ENotificationType.FRIEND_REQUEST => "Notice.FriendRequest",
        ENotificationType.FRIEND_ACCEPT => "Notice.FriendAccept",
        _ => null,
    };
}
