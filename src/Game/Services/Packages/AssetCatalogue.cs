using System.Collections;
using System.Diagnostics;
using PawBrawl.Engine.Content;

namespace PawBrawl.Services.Packages;

/// <summary>
/// All content by key ("UI/Mail.xml"), and the only way from a name to a file. It counts how often each asset was
/// loaded and lets go of it with the last release.
/// </summary>
public sealed class AssetCatalogue
{
    public const string c_SceneExtension = ".scene";
    const string c_TemplateExtension = ".xml";

    /// <summary>Milliseconds of a frame in which assets that need the main thread are put together.</summary>
    const double c_FrameShare = 4;

    sealed class Use(AssetFile file)
    {
        public AssetFile File => file;
        public int Count;
    }

    readonly Assets m_Assets;
    readonly Dictionary<string, AssetFile> m_Files = [];
    readonly Dictionary<object, Use> m_Uses = new(ReferenceEqualityComparer.Instance);
    readonly Queue<(AssetFile File, AssetOperation Operation, bool IsPacked)> m_Prepared = [];
    int m_Frame;
    double m_Spent;

    public AssetCatalogue(Assets assets)
    {
        m_Assets = assets;
        foreach (var file in assets.Files)
            if (file.Extension is c_SceneExtension or c_TemplateExtension || assets.Types.Readers.Exists(reader => reader.Extension == file.Extension)) m_Files[file.Name] = file;
    }

    public IEnumerable<string> Keys => m_Files.Keys;

    /// <summary>Names of the folders, also of those that hold nothing to be loaded this way, such as models.</summary>
    public IEnumerable<string> Packages => m_Assets.Files.Select(file => GroupOf(file.Name)).Distinct();

    /// <summary>The package that a key belongs to; a key outside of all packages is one of its own.</summary>
    public static string GroupOf(string key) => key.IndexOf('/') is > 0 and var slash ? key[..slash] : key;

    public bool CanLocate(string key, Type type)
    {
        if (!m_Files.TryGetValue(key, out var file)) return false;
        if (file.Extension == c_TemplateExtension) return typeof(EngineObject).IsAssignableFrom(type);
        return m_Assets.Types.Readers.Exists(reader => reader.Extension == file.Extension && type.IsAssignableFrom(reader.AssetType));
    }

    /// <summary>Loads in the background. Templates are put together on the main thread, a few in each frame.</summary>
    /// <param name="isPacked">Templates come as <see cref="PackedTemplate"/>, which takes next to no time and memory.</param>
    public AssetOperation Load(string key, bool isPacked = false)
    {
        var operation = new AssetOperation();
        if (m_Files.TryGetValue(key, out var file)) _ = Load(file, operation, isPacked);
        else operation.Complete(null);
        return operation;
    }

    /// <summary>Gives back what one load has taken.</summary>
    public void Release(object asset)
    {
        if (!m_Uses.TryGetValue(asset, out var use) || --use.Count > 0) return;
        m_Uses.Remove(asset);
        m_Assets.Release(use.File);
    }

    /// <summary>Bytes that are still to be fetched. All content comes with the program.</summary>
    public long GetDownloadSize(string key) => 0;

    /// <summary>Fetches what a key or a whole package needs; ends well once it is there.</summary>
    public AssetOperation Download(string key)
    {
        var operation = new AssetOperation();
        World.Routines.Start(EndNextFrame(operation, m_Files.ContainsKey(key) || Packages.Contains(key) ? key : null));
        return operation;
    }

    /// <summary>Its result is the scene.</summary>
    public AssetOperation LoadScene(string key, bool additive)
    {
        var operation = new AssetOperation();
        var load = m_Files.TryGetValue(key, out var file) ? World.Scenes.Load(Path.GetFileName(file.Address), additive) : null;
        if (load == null) operation.Complete(null);
        else World.Routines.Start(Follow(load, operation));
        return operation;
    }

    async Task Load(AssetFile file, AssetOperation operation, bool isPacked)
    {
        try { await m_Assets.Prepare(file); }
        catch (Exception) { }      // it fails again below, and is told there
        operation.PercentComplete = .5f;
        m_Prepared.Enqueue((file, operation, isPacked));
        if (m_Prepared.Count == 1) World.Routines.Start(FinishPrepared());
    }

    IEnumerator FinishPrepared()
    {
        while (m_Prepared.TryPeek(out var next))
        {
            // Files that get ready one by one share the frame as well as those that wait in line.
            if (m_Frame != World.Clock.Frame) (m_Frame, m_Spent) = (World.Clock.Frame, 0);
            if (m_Spent >= c_FrameShare)
            {
                yield return null;
                continue;
            }
            var started = Stopwatch.GetTimestamp();
            Finish(next.File, next.Operation, next.IsPacked);
            m_Prepared.Dequeue();
            m_Spent += Stopwatch.GetElapsedTime(started).TotalMilliseconds;
        }
    }

    /// <summary>Whatever is wrong with a file or a caller, the loads behind this one go on.</summary>
    void Finish(AssetFile file, AssetOperation operation, bool isPacked)
    {
        object? asset = null;
        try { asset = isPacked && m_Assets.IsTemplate(file) ? new PackedTemplate(m_Assets, file) : m_Assets.Read(file); }
        catch (Exception e) { TQLog.Error(e, file.Name); }
        if (asset == null) m_Assets.Release(file);      // the next load tries again
        else
        {
            if (!m_Uses.TryGetValue(asset, out var use)) m_Uses[asset] = use = new(file);
            use.Count++;
        }
        try { operation.Complete(asset); }
        catch (Exception e) { TQLog.Error(e, file.Name); }
    }

    static IEnumerator EndNextFrame(AssetOperation operation, string? result)
    {
        yield return null;
        operation.Complete(result);
    }

    static IEnumerator Follow(SceneLoad load, AssetOperation operation)
    {
        while (!load.IsDone)
        {
            operation.PercentComplete = load.Progress;
            yield return null;
        }
        operation.Complete(load.Scene);
    }
}
