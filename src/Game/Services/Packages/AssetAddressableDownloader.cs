/*
 * Passes questions and downloads on to the catalogue and remembers what is under way.
 * GetDownloadSize marks the group of each key with bytes missing, and DownloadBundle takes the
 * mark off when its operation ends. AssetAddressableLoader holds back the load of a marked group,
 * so a size that was asked for and is not 0 must be followed by the download.
 */
namespace PawBrawl.Services.Packages;

/// <summary>Downloads of packages, and how far they are.</summary>
public sealed class AssetAddressableDownloader : TQObject
{
    readonly List<AssetOperation> m_DownloadingHandles = [];
    readonly HashSet<string> m_BundlesInDownload = [];

    /// <summary>Set when it is made.</summary>
    public AssetCatalogue Catalogue { get; set; } = null!;

    public bool IsDownloading(string group) => m_BundlesInDownload.Contains(group);

    /// <summary>Bytes that are missing of some keys, and the keys they belong to.</summary>
    public long GetDownloadSize(IEnumerable<string> paths, out List<string> bundlesToDownload)
    {
        bundlesToDownload = [];
        var total = 0L;
        foreach (var path in paths)
        {
            var size = Catalogue.GetDownloadSize(path);
            total += size;
            if (size < 1) continue;
            bundlesToDownload.Add(path);
            m_BundlesInDownload.Add(AssetCatalogue.GroupOf(path));
        }
        return total;
    }

    public void DownloadBundle(string path, Action<bool>? callback)
    {
        var handle = Catalogue.Download(path);
        m_DownloadingHandles.Add(handle);
        handle.OnCompleted(done =>
        {
            // The mark goes first, also after a failure, so that a load begun in the callback does
            // not wait for it.
            m_BundlesInDownload.Remove(AssetCatalogue.GroupOf(path));
            callback?.Invoke(done.Result != null);
        });
    }

    /// <summary>
    /// The mean of all handles held, or -1 without any. Ended ones count until
    /// ClearDownloadingHandles: 1 and .5 give .75.
    /// </summary>
    public float ComputeDownloadProgression() => m_DownloadingHandles.Count == 0 ? -1 : m_DownloadingHandles.Average(handle => handle.PercentComplete);

    public void ClearDownloadingHandles()
    {
        foreach (var handle in m_DownloadingHandles) handle.Release();
        m_DownloadingHandles.Clear();
    }
}
