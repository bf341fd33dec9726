using System.Reflection;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Content;
using PawBrawl.Texts;

namespace PawBrawl.Data.Sheets;

/// <summary>What all content files together offer to be named: sheets, items and texts. For checks only.</summary>
sealed class GameContent
{
    public const string c_Sheets = "Static/RapidSheetData/RSD_PawBrawl";
    public const string c_Texts = "Static/Localization";
    const string c_Catalog = "Catalog/catalog";

    /// <summary>A sheet's class, its file, and its rows with the lines they stand in.</summary>
    public sealed record Table(Type Type, string Name, Sheet? Sheet, List<(object Item, Sheet.Row Row)> Rows);

    public GameContent(Assets assets, Action<ContentError> report)
    {
        Tables = [.. typeof(GameContent).Assembly.GetTypes().Where(t => t is { IsAbstract: false, IsInterface: false } && typeof(ISheet).IsAssignableFrom(t)).Select(t => Load(assets, t, report)).OrderBy(t => t.Name, StringComparer.Ordinal)];
        Catalog = assets.Find(typeof(Sheet), c_Catalog, "") is Sheet catalog ? catalog.Read(typeof(CatalogRow), report) : [];
        Items = Catalog.Select(static row => (CatalogRow)row.Item).GroupBy(static item => item.FriendlyId).ToDictionary(static g => g.Key, static g => g.First());
        if (assets.Find(typeof(TextAsset), $"{c_Texts}/{ESystemLanguage.English}", "") is TextAsset english)
            Texts = LanguageTable.Read(english.Text, static (_, _) => { }).GroupBy(static t => t.Id).ToDictionary(static g => g.Key, static g => g.First().Text);
    }

    public List<Table> Tables { get; }
    public List<(object Item, Sheet.Row Row)> Catalog { get; }

    /// <summary>By their friendly ids.</summary>
    public Dictionary<string, CatalogRow> Items { get; }

    /// <summary>In English.</summary>
    public Dictionary<string, string> Texts { get; } = [];

    /// <summary>The keys of a sheet, or of all sheets whose classes derive from the one given.</summary>
    public HashSet<string> KeysOf(Type sheet) =>
        [.. Tables.Where(t => sheet.IsAssignableFrom(t.Type)).SelectMany(t => t.Rows.SelectMany(row => Keys(row.Item)))];

    public List<T> Rows<T>() where T : BaseRSD => [.. Tables.Single(t => t.Type == typeof(T)).Rows.Select(static row => (T)row.Item)];

    /// <summary>A fault if no row of the sheet has that key.</summary>
    public IEnumerable<SheetFault> Missing<T>(string key, string reason) where T : BaseRSD
    {
        if (!KeysOf(typeof(T)).Contains(key)) yield return $"the row {key} is missing, {reason}";
    }

    public static bool IsRising<T>(IReadOnlyList<T> values) where T : IComparable<T> => values.Zip(values.Skip(1)).All(static pair => pair.First.CompareTo(pair.Second) < 0);

    /// <summary>What a cell holds, one by one, as text. Nothing for an empty one.</summary>
    public static IEnumerable<string> Entries(object? value) => value switch
    {
        null or "" => [],
        string text => [text],
        System.Collections.IEnumerable list => list.Cast<object?>().SelectMany(Entries),
        IFormattable number => [number.ToString(null, System.Globalization.CultureInfo.InvariantCulture)],
        _ => [value.ToString()!],
    };

    static IEnumerable<string> Keys(object row) => row.GetType().GetProperties().Where(static p => p.IsDefined(typeof(KeyAttribute))).SelectMany(p => Entries(p.GetValue(row)));

    static Table Load(Assets assets, Type type, Action<ContentError> report)
    {
        string name = (string)type.GetInterfaceMap(typeof(ISheet)).TargetMethods[0].Invoke(null, null)!;
        string address = $"{c_Sheets}/{name}";
        var sheet = assets.Find(typeof(Sheet), address, "") as Sheet;
        // A sheet that is there but makes no sense was reported when it was read.
        if (sheet == null && !assets.Exists(typeof(Sheet), address)) report(new ContentError($"{address}.csv", 0, "", $"{type.Name} needs this sheet"));
        return new Table(type, name, sheet, sheet?.Read(type, report) ?? []);
    }
}
