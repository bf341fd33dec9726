using PawBrawl.Backend.Client;

namespace PawBrawl.Online.Session;

/// <summary>What is asked again and again, from the start of the program to its end. Each asks only for a signed-in player.</summary>
public sealed partial class GraphQLManagerPawBrawl
{
    const int c_DelayBetweenHeartbeat = 3, c_DelayBetweenMailChecks = 30, c_DelayBetweenNFTSkinsUpdate = 300;

    /// <summary>When the services answered a heartbeat last, with whatever.</summary>
    static double s_LastAnswer;

    /// <summary>They have left more than one heartbeat without an answer.</summary>
    public static bool AreServicesAway { get; private set; }

    /// <summary>The services do not know the session any more. Told once.</summary>
    public static event Action? SessionLost;

    public static void StartGlobalHeartbeat() => Repeat(c_DelayBetweenHeartbeat, static manager => manager.SendPlayerProfileHeartbeat());
    public static void StartPollingCheckForNFTSkinsUpdate() => Repeat(c_DelayBetweenNFTSkinsUpdate, static manager => manager.SendNFTSkinsUpdate());
    public static void StartPollingForNewMails() => Repeat(c_DelayBetweenMailChecks, static _ => MainLobbyGraphQLRequestsManager.QueryPollForMails());

    static void Repeat(int period, Action<GraphQLManagerPawBrawl> step)
    {
        if (ClientPlayFabManager.IsLogged && Instance is { } manager) step(manager);
        CoroutineManager.Delay(period, () => Repeat(period, step), mode: ECoroutinePersistanceMode.Persistent);
    }

    async void SendPlayerProfileHeartbeat()
    {
        if (!m_HeartbeatEnable || UserAuthInputData is not { } auth) return;
        double sent = World.Clock.RealTime;
        try
        {
            bool isHere = await m_MutationContext!.PlayerProfileHeartbeat(auth).ToItem();
            HearServices(sent, isAnswered: true);
            // An answer about an earlier session says nothing about this one.
            if (isHere || auth != UserAuthInputData || !m_HeartbeatEnable) return;
        }
        catch (Exception e)
        {
            TQLog.Warning("No heartbeat: " + RequestFault.Describe(e));
            HearServices(sent, e is not WebRequestException);
            if (!RequestFault.IsSignedOut(e) || auth != UserAuthInputData || !m_HeartbeatEnable) return;
            ClientPlayFabManager.AuthenticationModule?.SessionEnded();
            SessionLost?.Invoke();
            return;
        }
        TQLog.Warning("You are not allowed to be connected on this device!");
        ClientPlayFabManager.AuthenticationModule?.SessionEnded();
        PlaceTaken?.Invoke();
    }

    /// <param name="sent">When they were asked: what has waited in vain since before their last answer says nothing.</param>
    static void HearServices(double sent, bool isAnswered)
    {
        if (isAnswered) (s_LastAnswer, AreServicesAway) = (World.Clock.RealTime, false);
        else if (sent > s_LastAnswer + c_DelayBetweenHeartbeat) AreServicesAway = true;
    }

    async void SendNFTSkinsUpdate()
    {
        if (UserAuthInputData is not { } auth) return;
        try
        {
            if ((await m_QueryContext!.CheckPlayerNFTSkinsUpdate(auth).ToItem())?.HasUpdates != true || auth != UserAuthInputData) return;
        }
        catch (Exception e)
        {
            TQLog.Warning("New skins are unknown: " + RequestFault.Describe(e));
            return;
        }
        TQLog.Log("NFT has update => Updating inventory");
        ClientPlayFabManager.InventoryModule?.Refresh(static () =>
        {
            TQLog.Log("Inventory up to date");
            ClientPlayFabManager.UserData?.FashionLoadout?.AvatarSkin?.CheckSkinValidity(notifyEvent: true, checkInventory: true);
        }, null);
    }
}
