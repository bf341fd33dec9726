using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using PawBrawl.Online.Session;
using PawBrawl.Services.Platform;

namespace PawBrawl.Online.Analytics;

/// <summary>What players do between the matches.</summary>
public sealed partial class AmplitudeAnalytics
{
    const string c_Lumite = "Lumite", c_ProductName = "PawBrawl", c_NoTransaction = "No transaction found, error", c_DateFormat = "yyyy-MM-dd HH:mm:ss";

    HashSet<ELoadoutInfo>? m_LoadoutInfoCached;
    HashSet<ESettingInfo>? m_SettingInfoCached;

    // The tutorials.
    public void SendFTUEStarted(string timestamp) => Send("FTUEStarted", ("FTUE_started_timestamp", timestamp));

    /// <param name="duration">Seconds since the start.</param>
    public void SendFTUECompleted(double duration) => Send("FTUECompleted", ("FTUE_duration_second", duration));
    public void SendFTUEStepCompleted(Enum step) => Send("FTUECompleted", ("FTUE_step", step.ToString()));

    // The start, accounts and the lobby.
    public void SendUserViewLogInPage() => Send("LoginScreenViewed");
    public void SendUserAccountCreationStarted() => Send("AccountCreationStarted");
    public void SendUserAccountCreationSuccess() => Send("AccountCreationSucceeded");
    public void SendSignInAttempted() => Send("SignInAttemped");

    public void SendSignInFailed(string reason) => Send("SignInFailed", ("fail_reason", WithoutAddresses(reason)));
    public void SendSignInSuccess() => Send("SignInSucceeded");
    public void SendDisplayNameGenerated(string name) => Send("DisplayNameGenerated", ("display_name", name));
    public void SendDisplayNameConfirmed(string name) => Send("DisplayNameConfirmed", ("display_name", name));
    public void SendMainLobbyScreenViewed() => Send("PBHomeScreen");
    public void SendGameLobbyEntered() => Send("GameLobbyEntered");
    public void SendAvatarScreenViewed() => Send("AvatarScreenViewed");
    public void SendAvatarSelectionFinalized() => Send("AvatarSelectionFinalized");
    public void SendMetagamesHubViewed() => Send("MetagameMenuViewed");
    public void SendMetagameEntered(string metagameName) => Send("MetagameViewed", ("metagame_name", metagameName));
    public void SendMetagameLevelCompleted(string metagame, string levelName) => Send("MetagameLevelCompleted", ("metagame", metagame), ("level_name", levelName));

    /// <summary>Who the new player is. His device's own id lets him in, so only its digest is told.</summary>
    public void SendUserAccountCreated()
    {
        if (!IsAvailable) return;
        var profile = ClientPlayFabManager.AuthenticationModule?.RegisteredProfile ?? ClientPlayFabManager.PlayerProfile;
        Send("AccountCreated",
            ("user_id", profile.PlayerId),
            ("user_name", profile.DisplayName),
            ("device_id", Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Device.UniqueIdentifier)).AsSpan(0, 16))),
            ("session_id", m_LoginSession),
            ("account_creation_date", (profile.Created ?? DateTimeOffset.Now).ToString(c_DateFormat, CultureInfo.InvariantCulture)),
            ("app_name", c_ProductName),
            ("wallet_bound", false));
    }

    // The shop. Prices and currencies are texts as the player sees them.
    public void SendShopVisit() => Send("ShopVisited");

    public void SendShopVisited(string shopName, int userBalance)
    {
        if (!IsAvailable) return;
        Send("ShopVisit", ("tab_name", shopName));
        AddToUserProperty("user_pgc_balance", userBalance);
    }

    public void SendItemDetailPageVisted(string itemName, string itemPrice, string currency) => SendItem("ItemDetailPageVisted", itemName, itemPrice, currency);
    public void SendItemCheckoutAttempted(string itemName, string itemPrice, string currency) => SendItem("ItemCheckoutAttempted", itemName, itemPrice, currency);

    /// <param name="receipt">The ids of the transactions.</param>
    public void SendItemCheckoutSucceeded(string itemName, string itemPrice, string currency, List<string>? receipt = null) =>
        SendItem("ItemCheckoutSucceeded", itemName, itemPrice, currency, ("receipt_id", (List<string>)(receipt != null ? [.. receipt] : [c_NoTransaction])));

    public void SendNewBuddyUnlocked(string unlockFrom, string buddyType) => Send("NewBuddyUnlocked", ("unlocked_from", unlockFrom), ("buddy_type", buddyType));

    // What was changed in the loadout and in the settings: marked at once, told when the player leaves them.
    public void LogLoadoutInfo(ELoadoutInfo type) => (m_LoadoutInfoCached ??= []).Add(type);
    public void LogSettingInfo(ESettingInfo type) => (m_SettingInfoCached ??= []).Add(type);

    public void SendLoadoutViewed()
    {
        if (!IsAvailable) return;
        var changed = m_LoadoutInfoCached ?? [];
        m_LoadoutInfoCached = null;
        Send("LoadoutViewed", Marks(ELoadoutInfo.Count, changed));
    }

    /// <summary>A setting that was changed once counts as changed for the rest of the run.</summary>
    public void SendSettingViewed() => Send("SettingViewed", Marks(ESettingInfo.Count, m_SettingInfoCached ?? []));

    static (string, object?)[] Marks<T>(T count, HashSet<T> changed) where T : struct, Enum =>
        [.. Enum.GetValues<T>().Where(type => type.CompareTo(count) < 0 && Convert.ToInt32(type) >= 0).Select(type => (type.ToString().ToLowerInvariant(), (object?)changed.Contains(type)))];

    /// <summary>Errors may name the player's mail address, or his machine and its port.</summary>
    static string WithoutAddresses(string reason) => Address().Replace(reason, "...");

    [GeneratedRegex(@"\S+@\S+|\d+(\.\d+){3}|[\w.\-]+:\d{2,5}\b")]
    private static partial Regex Address();

    void SendItem(string name, string item, string price, string currency, params ReadOnlySpan<(string, object?)> more)
    {
        if (!IsAvailable) return;
        AddToUserProperty("user_pgc_balance", ClientPlayFabManager.InventoryItemManager?.GetItemByFriendlyID(c_Lumite)?.Quantity ?? 0);
        Send(name, [("item_id", item), ("item_price", price), ("currency_type", currency), .. more]);
    }

    void Send(string name, params ReadOnlySpan<(string Name, object? Value)> properties)
    {
        if (!IsAvailable) return;
        if (properties.IsEmpty)
        {
            LogEvent(name);
            return;
        }
        var map = new Dictionary<string, object?>(properties.Length);
        foreach (var (property, value) in properties) map.Add(property, value);
        LogEvent(name, map);
    }
}
