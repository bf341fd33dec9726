using PawBrawl.Data.Items;

namespace PawBrawl.Online.Session;

/// <summary>What the program knows from the account service; nothing before a player has signed in.</summary>
public static class ClientPlayFabManager
{
    /// <summary>Told the player's id.</summary>
    public static event Action<string>? LoginSuccess;

    /// <summary>What the player owns was read anew.</summary>
    public static event Action? InventoryRefreshed;

    public static PlayFabTitleData? TitleData { get; set; }

    /// <summary>The player may come in during maintenance.</summary>
    public static bool IsMaintenanceTester { get; set; }

    /// <summary>What the player owns, and what the game knows about the player.</summary>
    public static IPlayFabDataModule? InventoryModule { get; set; }
    public static IPlayFabDataModule? ReadOnlyUserDataModule { get; set; }
    public static InventoryItemManager? InventoryItemManager { get; set; }

    public static void AnnounceLogin(string playFabId) => LoginSuccess?.Invoke(playFabId);
    public static void AnnounceInventory() => InventoryRefreshed?.Invoke();
}
