using System.Globalization;
using System.Text.RegularExpressions;
using PawBrawl.LocalServices.Api;

namespace PawBrawl.LocalServices.Content;

/// <summary>Everything that can be owned or sold; catalog.csv.</summary>
sealed class Catalog
{
    readonly Dictionary<string, CatalogItem> m_ByFriendlyId;
    readonly Dictionary<string, CatalogItem> m_ById;

    public Catalog(string file)
    {
        Items = [.. CsvTable.Read(file).Select(row => new CatalogItem(row))];
        m_ByFriendlyId = Items.ToDictionary(item => item.FriendlyId);
        m_ById = Items.ToDictionary(item => item.Id);
    }

    public IReadOnlyList<CatalogItem> Items { get; }

    public CatalogItem? Find(string friendlyId) => m_ByFriendlyId.GetValueOrDefault(friendlyId);
    public CatalogItem? FindId(string id) => m_ById.GetValueOrDefault(id);
    public bool HasId(string id) => m_ById.ContainsKey(id);

    /// <summary>Empty for what the catalog has lost.</summary>
    public string TypeOf(string id) => m_ById.GetValueOrDefault(id)?["ItemType"] ?? "";

    /// <summary>Refuses rewards that somebody wrote into a request and that cannot be given.</summary>
    public Reward[] CheckGifts(IEnumerable<Reward> rewards)
    {
        var list = rewards.ToArray();
        foreach (var reward in list)
            if (Find(reward.FriendlyId) == null || reward.Amount <= 0) throw ApiError.Invalid($"'{reward.FriendlyId}' x {reward.Amount} cannot be given.");
        return list;
    }

    public IEnumerable<CatalogItem> OfType(string contentType) => Items.Where(item => item.ContentType == contentType);
}

/// <summary>One row of the catalog; a column by its name.</summary>
sealed partial class CatalogItem(IReadOnlyDictionary<string, string> row)
{
    public string Id { get; } = row["Id"];
    public string FriendlyId { get; } = row["FriendlyId"];
    public string ContentType { get; } = row["ContentType"];

    /// <summary>Owned once or not at all.</summary>
    public bool IsUnique { get; } = row["Tags"].Split('|').Contains("NonConsumable");

    /// <summary>What a bundle holds, written "{Item=Crystal; Amount=100}".</summary>
    public IEnumerable<Reward> Contents => ContentsEntry().Matches(this["Contents"])
        .Select(entry => new Reward(entry.Groups["item"].Value, int.Parse(entry.Groups["amount"].Value, CultureInfo.InvariantCulture)));

    /// <summary>None for what is not sold.</summary>
    public int? Price => NumberIn("Price");

    /// <summary>Among the day's deals.</summary>
    public int? SalePrice => NumberIn("SalePrice");

    /// <summary>Its name, as <see cref="ServiceTexts"/> has it.</summary>
    public string Title => "@MG_Item_" + FriendlyId;

    /// <summary>A few words below it. Things of one kind may share them.</summary>
    public string Description => this["Buddy"].Length > 0 ? ServiceTexts.With(this["Description"], "@MG_Item_" + this["Buddy"]) : ServiceTexts.With(this["Description"], NumberIn("UnlockLevel") ?? 0);

    public bool IsSkin => ContentType is "AvatarSkin" or "BuddySkin";
    public string this[string column] => row[column];

    /// <summary>The entries of a column that holds several.</summary>
    public string[] List(string column) => row[column].Split('|', StringSplitOptions.RemoveEmptyEntries);

    int? NumberIn(string column) => this[column].Length > 0 ? int.Parse(this[column], CultureInfo.InvariantCulture) : null;

    [GeneratedRegex(@"\{Item=(?<item>\w+);\s*Amount=(?<amount>\d+)\}")]
    private static partial Regex ContentsEntry();
}
