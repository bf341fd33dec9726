/*
 * Adds item lookups to the entity dictionary that the base class keeps. An ID is the dictionary's
 * key and finds its record directly; friendly id, content type and rarity are found by going
 * through the records in order. Lookups of one item give null when nothing fits, lists come back
 * empty.
 */
using PawBrawl.Backend.Requests;

namespace PawBrawl.Data.Items;

/// <summary>All records of one class of items. "First" means in the order of <see cref="EntityManager{T}.ExistingEntities"/>.</summary>
public abstract class ItemManager<T> : EntityManager<T> where T : ItemData
{
    IEnumerable<T> Items => ExistingEntities.Values;

    public T? GetItemByID(ID id) => ExistingEntities.GetValueOrDefault(id);
    public List<T> GetItems(ID id) => GetItemByID(id) is { } item ? [item] : [];
    public T? GetItemByFriendlyID(FriendlyID? id) => Items.FirstOrDefault(item => item.FriendlyID == id);
    public List<T> GetItems(FriendlyID? id) => [.. Items.Where(item => item.FriendlyID == id)];
    public T? GetItem(EItemContentType type, EItemRarity rarity) => Items.FirstOrDefault(item => item.ContentType == type && item.Rarity == rarity);
    public List<T> GetItemsByType(EItemContentType type) => [.. Items.Where(item => item.ContentType == type)];
    /// <summary>
    /// No list of types gives no items, rather than all of them.
    /// </summary>
    public List<T> GetItemsByTypes(List<EItemContentType>? types) => types != null ? [.. Items.Where(item => types.Contains(item.ContentType))] : [];
    /// <summary>
    /// A copy, so callers can dispose of items while they loop over it.
    /// </summary>
    public T[] GetAll() => [.. Items];

    public T? GetRandomItemofType(EItemContentType type)
    {
        var items = GetItemsByType(type);
        return items.GetRandomElement();
    }

    /// <summary>
    /// A null id gives None without a search, and so does an item that is not found.
    /// </summary>
    public EItemRarity getItemRarety(FriendlyID? id) => id != null && GetItemByFriendlyID(id) is { } item ? item.Rarity : EItemRarity.None;

    public bool HasItemByFriendlyID(FriendlyID? id) => GetItemByFriendlyID(id) != null;
    public bool HasItemOfType(EItemContentType type) => Items.Any(item => item.ContentType == type);
    public bool HasItemByID(ID id) => ExistingEntities.ContainsKey(id);

    /// <summary>Takes the item out of every manager.</summary>
    public void RemoveItemByID(ID id) => GetItemByID(id)?.Dispose();
    /// <summary>
    /// Disposes of the first match alone. Stacks of one item share a friendly id, so others can
    /// remain.
    /// </summary>
    public void RemoveItemByFriendlyID(FriendlyID? id) => GetItemByFriendlyID(id)?.Dispose();
}
