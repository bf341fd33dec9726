namespace PawBrawl.Services.Auditing;

/// <summary>Picks assets out of lists. Every operation gives a new list. Waits for its first user.</summary>
public static class CustomAssetFilter
{
    public static List<AssetDescription> Search_FileContains(string text, List<AssetDescription> list) => list.FindAll(asset => asset.Name.Contains(text));
    public static List<AssetDescription> Search_FileMatch(string text, List<AssetDescription> list) => list.FindAll(asset => asset.Name == text);
    public static List<AssetDescription> Search_FileStartWith(string text, List<AssetDescription> list) => list.FindAll(asset => asset.Name.StartsWith(text, StringComparison.Ordinal));
    public static List<AssetDescription> Search_FileEndWith(string text, List<AssetDescription> list) => list.FindAll(asset => asset.Name.EndsWith(text, StringComparison.Ordinal));
    public static List<AssetDescription> Search_PathContains(string text, List<AssetDescription> list) => list.FindAll(asset => asset.AssetPath.Contains(text));
    public static List<AssetDescription> Search_FullPathMatch(string text, List<AssetDescription> list) => list.FindAll(asset => asset.FullPath == text);
    public static List<AssetDescription> Search_NotMetaFile(List<AssetDescription> list) => list.FindAll(asset => asset.Extension != "meta");

    /// <param name="text">One extension or several with commas between them; all are kept without any.</param>
    public static List<AssetDescription> Search_ExtensionContains(string text, List<AssetDescription> list)
    {
        var wanted = text.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        return list.FindAll(asset => wanted.Length == 0 || wanted.Any(asset.Extension.Contains));
    }

    public static List<AssetDescription> Filter(FilterRule rule, List<AssetDescription> list, bool removeMeta = false)
    {
        if (removeMeta) list = Search_NotMetaFile(list);
        return rule.Key switch
        {
            EAssetProcessingFilter.FileContains => Search_FileContains(rule.Value, list),
            EAssetProcessingFilter.FileMatch => Search_FileMatch(rule.Value, list),
            EAssetProcessingFilter.FileStartWith => Search_FileStartWith(rule.Value, list),
            EAssetProcessingFilter.FileEndWith => Search_FileEndWith(rule.Value, list),
            EAssetProcessingFilter.PathContains => Search_PathContains(rule.Value, list),
            EAssetProcessingFilter.ExtensionContains => Search_ExtensionContains(rule.Value, list),
            EAssetProcessingFilter.FullPathMatch => Search_FullPathMatch(rule.Value, list),
            _ => [.. list],
        };
    }

    /// <summary>What satisfies every rule.</summary>
    public static List<AssetDescription> ApplyFilters(IEnumerable<FilterRule> rules, List<AssetDescription> list) =>
        rules.Aggregate(list, (left, rule) => Filter(rule, left));
}
