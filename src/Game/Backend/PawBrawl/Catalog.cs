using PawBrawl.Backend.Requests;

namespace Tarvo.Data.PawBrawl;

/// <summary>An owned item that the catalog may no longer hold.</summary>
public sealed class CheckInventoryItemData
{
    public string? Id { get; set; }
    public string? StackId { get; set; }
}

public interface IEconomyItem
{
    ID Id { get; }
    List<AlternateIdData>? AlternateIds { get; }
    LocalizedPropertyData? Title { get; }
    string? ContentType { get; }
    List<string>? Tags { get; }
}

/// <summary>
/// The backend's reference to a catalog entry. Waits for its first user; the game reads the catalog by
/// <c>CatalogItemManager</c>.
/// </summary>
public sealed class CatalogItemData : IEconomyItem
{
    const string c_FriendlyIdType = "FriendlyId";

    public ID Id { get; set; }
    public List<AlternateIdData>? AlternateIds { get; set; }
    public LocalizedPropertyData? Title { get; set; }
    public string? ContentType { get; set; }
    public List<string>? Tags { get; set; }

    /// <summary>None, with an error in the log, for an entry that has no readable name.</summary>
    public FriendlyID? GetFriendlyID()
    {
        if (AlternateIds?.Find(a => a.Type == c_FriendlyIdType) is { } friendly) return friendly.Value;
        TQLog.Error(Id.Text != null
            ? $"FriendlyId not found in AlternatedId Datas. Item id: {Id}"
            : "Item not found. ID null or item remove from the catalog.");
        return FriendlyID.None;
    }
}

public sealed class AlternateIdData
{
    public string? Type { get; set; }
    public string? Value { get; set; }
}

/// <summary>A text in each language.</summary>
public sealed class LocalizedPropertyData
{
    public string? NEUTRAL { get; set; }
    public string? En_US { get; set; }
    public string? En_GB { get; set; }
    public string? Fr_FR { get; set; }
    public string? Zh_CHS { get; set; }
    public string? Ja_JP { get; set; }
    public string? Pg_BR { get; set; }
    public string? Ru_RU { get; set; }
    public string? Ko_KR { get; set; }
    public string? De_DE { get; set; }
    public string? It_IT { get; set; }
}
