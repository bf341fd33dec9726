using System.Text.Json;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>What buddies learn in battles; kept with the owned buddy.</summary>
sealed record BuddyProperties(int ExperienceAmount = 0, int Level = 1, int BattleCount = 0);

/// <summary>What players own: amounts by catalog id and stack.</summary>
sealed class Inventory(Catalog catalog)
{
    const int c_Most = 2_000_000_000;

    /// <summary>To be called in the transaction that marks the reason as used up. Something unique is owned once, however often it is given.</summary>
    public IReadOnlyList<GrantedItem> Grant(Database data, string player, IEnumerable<Reward> rewards) =>
        [.. rewards.GroupBy(reward => reward.FriendlyId).Select(group => Grant(data, player, group.Key, (int)Math.Min(group.Sum(reward => (long)reward.Amount), c_Most)))];

    /// <summary>The same, or its price for who owns it already and could not have it twice.</summary>
    public Reward PayOwned(Database data, string player, Reward reward) =>
        Item(reward.FriendlyId) is { IsUnique: true, Price: { } price } item && Amount(data, player, reward.FriendlyId) > 0 ? new(item["Currency"], price) : reward;

    /// <summary>It could not be had twice, and nobody sells it: a second one is worth nothing.</summary>
    public bool IsInVain(Database data, string player, Reward reward) =>
        catalog.Find(reward.FriendlyId) is { IsUnique: true, Price: null or 0 } && Amount(data, player, reward.FriendlyId) > 0;

    public bool Knows(string friendlyId) => catalog.Find(friendlyId) != null;

    public int Amount(Database data, string player, string friendlyId) => AmountOf(data, player, Item(friendlyId).Id);

    /// <summary>The same by the item's catalog id.</summary>
    public static int AmountOf(Database data, string player, string itemId) =>
        data.Count("SELECT COALESCE(SUM(amount), 0) FROM inventory WHERE player = ?1 AND item = ?2", player, itemId);

    /// <summary>Removes a stack whose item the catalog no longer has; any other stays, whatever the game thinks of it.</summary>
    public void RemoveUnknown(Database data, string player, string itemId, string stack)
    {
        if (!catalog.HasId(itemId)) data.Run("DELETE FROM inventory WHERE player = ?1 AND item = ?2 AND stack = ?3", player, itemId, stack);
    }

    /// <summary>Adds a battle to an owned buddy's experience.</summary>
    public void TrainBuddy(Database data, string player, string friendlyId, BuddyEconomy rules, bool won)
    {
        if (catalog.Find(friendlyId) is not { ContentType: "Buddy" } buddy) return;
        var properties = PropertiesOf(data, player, buddy) is { } stored ? JsonSerializer.Deserialize<BuddyProperties>(stored)! : new();
        var experience = properties.ExperienceAmount + rules.Battle + (won ? rules.Win : 0);
        var trained = new BuddyProperties(experience, Math.Min(1 + experience / rules.PerLevel, rules.MaxLevel), properties.BattleCount + 1);
        data.Run("UPDATE inventory SET properties = ?4 WHERE player = ?1 AND item = ?2 AND stack = ?3",
            player, buddy.Id, BackendInventoryItem.c_DefaultStack, JsonSerializer.Serialize(trained));
    }

    GrantedItem Grant(Database data, string player, string friendlyId, int amount)
    {
        var item = Item(friendlyId);
        data.Run("""
            INSERT INTO inventory (player, item, stack, amount) VALUES (?1, ?2, ?3, ?4)
            ON CONFLICT DO UPDATE SET amount = CASE WHEN ?5 THEN 1 ELSE MIN(amount + ?4, ?6) END
            """, player, item.Id, BackendInventoryItem.c_DefaultStack, item.IsUnique ? 1 : amount, item.IsUnique, c_Most);
        if (item.IsSkin) data.Run("INSERT OR IGNORE INTO new_skins (player, friendly_id) VALUES (?1, ?2)", player, friendlyId);
        return new GrantedItem(friendlyId, BackendInventoryItem.c_DefaultStack, amount, PropertiesOf(data, player, item));
    }

    static string? PropertiesOf(Database data, string player, CatalogItem item) => data.First(
        "SELECT properties FROM inventory WHERE player = ?1 AND item = ?2 AND stack = ?3", row => row.OptionalText(0), player, item.Id, BackendInventoryItem.c_DefaultStack);

    CatalogItem Item(string friendlyId) =>
        catalog.Find(friendlyId) ?? throw new InvalidOperationException($"The catalog has no '{friendlyId}'.");
}
