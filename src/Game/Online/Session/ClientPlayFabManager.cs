/*
 * Holds the session of the signed-in player and gives the rest of the game static access to it.
 * OnCreate builds one module for authentication and one for each kind of data, and passes the
 * authentication module's events on as static ones. A login sets the identity, starts the loading
 * handler over the data modules and then raises LoginSuccess; AllDataRequestSuccess or
 * AllDataRequestError follows later. A logout drops the identity and unloads the modules.
 * Inventory changes only set a flag, which OnUpdate turns into one InventoryRefreshed.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Items;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Data.Skins;
using PawBrawl.Online.Modules;
using PawBrawl.Services.Platform;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Online.Session;

/// <summary>
/// The signed-in player: who he is and all that the services keep for him. Everything can be read at any time; before there is a
/// player it is empty. After a login the data is loaded by itself.
/// </summary>
public sealed class ClientPlayFabManager : TQBehaviourManager<ClientPlayFabManager>
{
    public const string c_Tag = "Playfab", c_PlayFabAccountEntityType = EntityKey.c_Player;

    /// <summary>
    /// The limit given to the last save, so that a slow service cannot hold up quitting for long.
    /// </summary>
    static readonly TimeSpan s_LongestSave = TimeSpan.FromSeconds(2);

    /// <summary>
    /// Null until the first LoadModules, then kept and used again for every later login.
    /// </summary>
    PlayFabModuleLoadingHandler? m_ModuleLoadingHandler;
    /// <summary>
    /// This and the modules below are set in OnCreate, and only for the registered manager.
    /// </summary>
    PlayFabAuthenticationModule m_AuthenticationModule = null!;
    PlayFabTitleDataModule m_TitleDataModule = null!;
    PlayFabUserDataModule m_UserDataModule = null!;
    PlayFabReadOnlyUserDataModule m_ReadOnlyUserDataModule = null!;
    PlayFabInventoryModule m_InventoryModule = null!;
    PlayFabCatalogModule m_CatalogModule = null!;
    PlayFabMultiplayerModule m_MultiplayerModule = null!;
    /// <summary>
    /// Set by any number of changes within a frame and cleared by OnUpdate.
    /// </summary>
    bool m_InventoryNeedRefresh;

    /// <summary>The player is known; the data is still on its way.</summary>
    public static event Action<LoginResult>? LoginSuccess;
    public static event Action<PlayFabError>? LoginError;
    public static event Action? LogoutSuccess;

    /// <summary>At most once a frame, when anything that the player owns has changed.</summary>
    public static event Action? InventoryRefreshed;

    /// <summary>After each login one of these two tells how the loading of the data ended.</summary>
    public static event Action? AllDataRequestSuccess;
    public static event Action<PlayFabError>? AllDataRequestError;
    /// <summary>
    /// Carries the session ticket that the authentication module reports for the unverified
    /// account.
    /// </summary>
    public static event Action<string>? TarvoAccountUnverified;

    /// <summary>Who asks, for the game's own API; none when signed out. Never logged or shown.</summary>
    public static UserAuthInputData? UserAuthInputData { get; private set; }

    /// <summary>
    /// Asks IsInstanciated before it touches Instance, so the static properties below can be read
    /// when there is no manager.
    /// </summary>
    static ClientPlayFabManager? Current => IsInstanciated ? Instance : null;

    /// <summary>
    /// From here to AuthType, a missing manager gives empty text, the default profile, false or
    /// None, so callers need no null check.
    /// </summary>
    public static string PlayFabId => AuthenticationModule?.PlayFabId ?? "";
    public static string EntityId => AuthenticationModule?.EntityId ?? "";
    public static EntityKey EntityKey => new(EntityId, c_PlayFabAccountEntityType);
    public static PlayerProfile PlayerProfile => AuthenticationModule?.PlayerProfile ?? PlayFabAuthenticationModule.DefaultPlayerProfile;
    public static bool IsLogged => AuthenticationModule?.IsLogged ?? false;
    public static EPlayFabAuthenticationTypes AuthType => AuthenticationModule?.AuthType ?? EPlayFabAuthenticationTypes.None;

    /// <summary>
    /// The modules are reached through the live manager on each read. Hold no module across scenes
    /// or a shutdown; read the property again.
    /// </summary>
    public static PlayFabAuthenticationModule? AuthenticationModule => Current.Live()?.m_AuthenticationModule;
    public static PlayFabTitleDataModule? TitleDataModule => Current.Live()?.m_TitleDataModule;
    public static PlayFabUserDataModule? UserDataModule => Current.Live()?.m_UserDataModule;
    public static PlayFabReadOnlyUserDataModule? ReadOnlyUserDataModule => Current.Live()?.m_ReadOnlyUserDataModule;
    public static PlayFabCatalogModule? CatalogModule => Current.Live()?.m_CatalogModule;
    public static PlayFabInventoryModule? InventoryModule => Current.Live()?.m_InventoryModule;
    public static PlayFabMultiplayerModule? MultiplayerModule => Current.Live()?.m_MultiplayerModule;

    /// <summary>
    /// A missing module counts as not ready, so false covers both no manager and data still
    /// loading.
    /// </summary>
    public static bool IsTitleDataReady => TitleDataModule?.IsDataReady ?? false;
    public static bool IsUserDataReady => UserDataModule?.IsDataReady ?? false;
    public static bool IsReadOnlyUserDataReady => ReadOnlyUserDataModule?.IsDataReady ?? false;
    public static bool IsCatalogReady => CatalogModule?.IsDataReady ?? false;
    public static bool IsInventoryReady => InventoryModule?.IsDataReady ?? false;
    public static bool IsMultiplayerDataReady => MultiplayerModule?.IsDataReady ?? false;

    /// <summary>
    /// Null as long as the module or its data is missing; each step of the chain passes the null
    /// on.
    /// </summary>
    public static PlayFabTitleData? TitleData => TitleDataModule?.Data;
    public static PlayFabUserData? UserData => UserDataModule?.Data;
    public static PlayFabReadOnlyUserData? ReadOnlyUserData => ReadOnlyUserDataModule?.Data;
    public static PlayFabMultiplayerData? MultiplayerData => MultiplayerModule?.Data;
    public static CatalogItemManager? CatalogItemManager => CatalogModule?.Data?.CatalogItemManager;
    public static SkinCatalog? SkinCatalog => CatalogModule?.Data?.SkinCatalog;
    public static SkinInventory? SkinInventory => InventoryModule?.Data?.SkinInventory;
    public static InventoryItemManager? InventoryItemManager => InventoryModule?.Data?.InventoryItemManager;
    public static string? MainBuildAlias => MultiplayerData?.MainBuildAlias;
    public static string? DebugBuildAlias => MultiplayerData?.DebugBuildAlias;

    /// <summary>The species in the catalog that can fight, in its order. Empty before the catalog is there.</summary>
    public static List<FriendlyID> GetAvailableBuddies() => CatalogItemManager == null ? [] :
        [.. CatalogItemManager.GetItemsByType(EItemContentType.Buddy).Select(item => item.FriendlyID!).Where(buddy => BuddyStatsRSD.Look(buddy) != null)];

    /// <summary>
    /// Does nothing before the first login, as there is no handler yet.
    /// </summary>
    public void UnloadModules() => m_ModuleLoadingHandler?.Unload();

    protected override void OnCreate()
    {
        base.OnCreate();
        // An object that did not become the manager gets no modules and listens to nothing.
        if (!IsRegistered) return;
        m_AuthenticationModule = new();
        (m_TitleDataModule, m_UserDataModule, m_ReadOnlyUserDataModule) = (new(), new(), new());
        (m_InventoryModule, m_CatalogModule, m_MultiplayerModule) = (new(), new(), new());
        m_AuthenticationModule.AuthenticationSuccess += OnLoginSuccess;
        m_AuthenticationModule.AuthenticationError += OnLoginError;
        m_AuthenticationModule.UnauthenticationSuccess += OnLogout;
        m_AuthenticationModule.TarvoAccountUnverified += OnAccountUnverified;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_InventoryNeedRefresh) return;
        // Cleared before the event, so a change that a listener makes is told in the next frame
        // and not lost.
        m_InventoryNeedRefresh = false;
        InventoryRefreshed?.Invoke();
    }

    protected override void OnPaused(bool paused)
    {
        base.OnPaused(paused);
        // Runs on pausing and on resuming alike. SaveUserData does nothing here while the data is
        // not loaded.
        m_UserDataModule.SaveUserData();
    }

    protected override void OnQuit()
    {
        // Comes before base.OnQuit and waits for the save, at most two seconds; an ordinary save
        // would return before it has arrived.
        if (m_UserDataModule.IsDataReady) m_UserDataModule.Data!.SaveAndWait(s_LongestSave);
        base.OnQuit();
    }

    void OnLoginSuccess(LoginResult result)
    {
        UserAuthInputData = new UserAuthInputData { SessionTicket = result.SessionTicket, DeviceId = Device.UniqueIdentifier };
        // MyPlayerID still names the previous player here, so this has to stand before it is set
        // below. When A signs in again his mails are kept; when B follows A they are forgotten.
        if (DataManager.MyPlayerID != PlayFabId) MainLobbyGraphQLRequestsManager.ForgetMails();
        // The progression save is switched to this player before any data is asked for or any
        // listener runs.
        ProgressionSave.BeginFor(PlayFabId);
        DataManager.MyPlayerID = PlayFabId;
        LoadModules();
        PlayFabAuthenticator.AuthenticateWithPlayFab(result);
        Log($"Player {PlayFabId}, entity {EntityId}");
        // Last, so that listeners find the identity and UserAuthInputData set and the loading
        // already begun.
        LoginSuccess?.Invoke(result);
    }

    static void OnLoginError(PlayFabError error) => LoginError?.Invoke(error);
    static void OnAccountUnverified(string sessionTicket) => TarvoAccountUnverified?.Invoke(sessionTicket);

    void OnLogout()
    {
        // Dropped first: heartbeats and skin checks that are still under way compare their own
        // copy with it, and then ignore their answers.
        UserAuthInputData = null;
        PlayFabAuthenticator.Forget();
        UnloadModules();
        // Raised after the unloading, so listeners already see the state without a player.
        LogoutSuccess?.Invoke();
    }

    /// <summary>Asks for all data of the signed-in player anew; every login does so by itself.</summary>
    public void LoadModules()
    {
        // Made once, so that the handlers attached in CreateLoadingHandler are not added again at
        // each login.
        m_ModuleLoadingHandler ??= CreateLoadingHandler();
        m_ModuleLoadingHandler.Load();
    }

    /// <summary>The inventory needs the catalog, so the order counts.</summary>
    PlayFabModuleLoadingHandler CreateLoadingHandler()
    {
        // User data is listed after the inventory too, because PlayFabUserDataModule.Build checks
        // the chosen skins with checkInventory.
        var handler = new PlayFabModuleLoadingHandler(m_CatalogModule, m_InventoryModule, m_TitleDataModule, m_UserDataModule, m_ReadOnlyUserDataModule, m_MultiplayerModule);
        handler.ModuleDownloadSuccess += static (module, message) => Log($"{module.Name} download success. {message}");
        handler.ModuleDownloadError += static (module, error) => LogError($"{module.Name} download error.\n{error.GenerateErrorReport()}");
        handler.ModuleInitializationSuccess += static (module, message) => Log($"{module.Name} initialization success. {message}");
        handler.ModuleInitializationError += static (module, error) => LogError($"{module.Name} initialization error.\n{error.GenerateErrorReport()}");
        handler.AllModulesLoadingSuccess += OnAllLoaded;
        handler.AllModulesLoadingError += static error => AllDataRequestError?.Invoke(error);
        return handler;
    }

    void OnAllLoaded()
    {
        // The load itself counts as a change, so InventoryRefreshed follows in an OnUpdate even if
        // no single item reported one.
        m_InventoryNeedRefresh = true;
        var inventory = m_InventoryModule.Data!.InventoryItemManager;
        // Loading can be repeated on an inventory that is already subscribed. Removing first
        // leaves one handler for each event; removing one that is absent does nothing.
        inventory.OnEntityAdded -= OnInventoryChanged;
        inventory.OnEntityRemoved -= OnInventoryChanged;
        inventory.OnEntityUpdated -= OnInventoryChanged;
        inventory.OnEntityAdded += OnInventoryChanged;
        inventory.OnEntityRemoved += OnInventoryChanged;
        inventory.OnEntityUpdated += OnInventoryChanged;
        AllDataRequestSuccess?.Invoke();
    }

    /// <summary>
    /// Only marks the change: ten items added in one frame lead to one InventoryRefreshed, not ten.
    /// </summary>
    void OnInventoryChanged(Data.Items.InventoryItemData item) => m_InventoryNeedRefresh = true;

    static void Log(string text) => TQLog.Log(c_Tag, "[Playfab] " + text);
    static void LogError(string text) => TQLog.Error("[Playfab] " + text);
}
