namespace PawBrawl.Services.Auditing;

/// <summary>
/// Looks over content files that were added, deleted or moved, and does something with those that its rules keep. Waits for its
/// first user.
/// </summary>
public sealed class CustomAssetHandler
{
    /// <summary>Gives what is to be noted about the asset.</summary>
    public delegate string ProccessFile(AssetDescription asset);

    readonly string m_ClassName;
    readonly EAssetProcessingFiles m_ProcessMode;
    readonly CustomAssetLogger m_Logger;
    readonly List<FilterRule> m_Filters;
    readonly List<AssetDescription> m_AssetList = [];

    /// <param name="logToFile">Notes go to a file named after the class instead of the console.</param>
    public CustomAssetHandler(string className, EAssetProcessingFiles processingMode, bool logToFile, IEnumerable<FilterRule> rules)
    {
        m_ClassName = className;
        m_ProcessMode = processingMode;
        m_Filters = [.. rules];
        m_Logger = new(className, m_AssetList, logToFile ? className : null);
    }

    public CustomAssetHandler(string className, EAssetProcessingFiles processingMode, bool logToFile = false, string filecontains = "", string path = "", string extensions = "")
        : this(className, processingMode, logToFile, Rules(filecontains, path, extensions)) { }

    public event ProccessFile? OnProcessFile;

    public void AddAssetsToList(string[] paths) => m_AssetList.AddRange(paths.Select(path => new AssetDescription(path)));

    public string? ProcessInvoke(AssetDescription asset) => OnProcessFile?.Invoke(asset);

    public void PostProcessAssets(string[] imported, string[] deleted, string[] moved, string[] movedFrom, string logOperation, ProccessFile? process)
    {
        if (imported.Length + deleted.Length + moved.Length == 0) return;
        AddAssetsToList(imported);
        if (m_ProcessMode.HasFlag(EAssetProcessingFiles.DeletedAssets)) AddAssetsToList(deleted);
        if (m_ProcessMode.HasFlag(EAssetProcessingFiles.MovedAssets)) AddAssetsToList(moved);
        if (m_ProcessMode.HasFlag(EAssetProcessingFiles.MovedFromAssetPaths)) AddAssetsToList(movedFrom);

        var kept = CustomAssetFilter.ApplyFilters(m_Filters, [.. m_AssetList]);
        m_AssetList.Clear();
        m_AssetList.AddRange(kept);
        if (kept.Count == 0) return;
        OnProcessFile += process;
        try
        {
            foreach (var asset in kept) m_Logger.Record(false, "process", $"{logOperation} {asset.FullPath} {ProcessInvoke(asset)}");
            m_Logger.WriteLogger();
        }
        finally
        {
            OnProcessFile = null;
            m_AssetList.Clear();
        }
    }

    public override string ToString() => $"classname: {m_ClassName} ProcessMode: {m_ProcessMode} rules: {m_Filters.Count} assets to watch {m_AssetList.Count}";

    static IEnumerable<FilterRule> Rules(string file, string path, string extensions)
    {
        if (file != "") yield return new(EAssetProcessingFilter.FileContains, file);
        if (path != "") yield return new(EAssetProcessingFilter.PathContains, path);
        if (extensions != "") yield return new(EAssetProcessingFilter.ExtensionContains, extensions);
    }
}
