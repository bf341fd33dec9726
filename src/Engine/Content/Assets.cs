namespace PawBrawl.Engine.Content;

/// <summary>
/// The content folder: one folder per package, an asset's address is its path without extension. Everything is found
/// through the list of files made at the start, so no address leads outside of it.
/// </summary>
/// <remarks>Files: ".scene" scenes, ".xml" templates and data, others by their <see cref="IAssetReader"/>.</remarks>
public sealed class Assets : LoopSystem, ISceneSource
{
    const string c_Scene = ".scene", c_Common = ".xml";
    const double c_LookForChanges = 0.5;

    readonly ContentTypes m_Types;
    readonly string m_Folder;
    readonly Dictionary<string, Dictionary<string, AssetFile>> m_Files = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, AssetFile> m_Scenes = [];
    readonly Dictionary<AssetFile, ContentNode> m_Elements = [];
    readonly Dictionary<AssetFile, object?> m_Loaded = [];
    readonly Lock m_Gate = new();
    readonly Dictionary<AssetFile, DateTime> m_Written = [];
    readonly ChangeWatch<List<AssetFile>> m_Changes;

    public Assets(string folder, ContentTypes types)
    {
        m_Types = types;
        m_Changes = new(c_LookForChanges, FindChanged);
        m_Folder = Path.GetFullPath(folder);
        foreach (string path in Directory.Exists(m_Folder) ? Directory.EnumerateFiles(m_Folder, "*", SearchOption.AllDirectories) : [])
        {
            string name = Path.GetRelativePath(m_Folder, path).Replace('\\', '/');
            string extension = Path.GetExtension(name).ToLowerInvariant();
            var file = new AssetFile(name[..^extension.Length], extension, path);
            if (!m_Files.TryGetValue(file.Address, out var kinds)) m_Files[file.Address] = kinds = [];
            kinds[extension] = file;
            if (extension == c_Scene) m_Scenes[Path.GetFileNameWithoutExtension(name)] = file;
        }
        Find(typeof(LayerRules), LayerRules.c_Address, "");
    }

    /// <summary>Faults of the files read so far, in addition to the log.</summary>
    public event Action<ContentError>? Faulty;

    /// <summary>A file changed while the game was running; what is asked for next is read anew.</summary>
    public event Action<AssetFile>? Changed;

    public ContentTypes Types => m_Types;

    public IEnumerable<AssetFile> Files => m_Files.Values.SelectMany(k => k.Values);

    /// <summary>An asset by its address; none, with a line in the log, when there is no such thing.</summary>
    public T? Load<T>(string address) where T : class
    {
        var found = Find(typeof(T), address, "") as T;
        if (found.IsNull()) Log.Warning($"There is no {typeof(T).Name} '{address}'.");
        return found;
    }

    /// <summary>Where a loaded asset came from; none for anything else.</summary>
    public string? AddressOf(object asset)
    {
        lock (m_Gate)
            foreach (var (file, loaded) in m_Loaded)
                if (ReferenceEquals(loaded, asset)) return file.Address;
        return null;
    }

    public bool Exists(Type type, string address) => FileOf(type, address, "") != null;

    /// <summary>An asset by its address or by its path inside of a package. None when it does not exist.</summary>
    public object? Find(Type type, string address, string package) => FileOf(type, address, package) is { } file ? Read(file) : null;

    /// <summary>The file as it is, for whoever reads it in his own way.</summary>
    public AssetFile? File(string address, string extension) => m_Files.GetValueOrDefault(address)?.GetValueOrDefault(extension);

    /// <summary>Does in the background what can be done there. Faults are left to <see cref="Read"/>, which is quick afterwards.</summary>
    public Task Prepare(AssetFile file) => Task.Run(() =>
    {
        try
        {
            if (file.Extension is c_Scene or c_Common) Parse(file);
            else if (!IsLoaded(file) && ReadNew(file, null) is { } asset)
                lock (m_Gate)       // read meanwhile by someone else, it must not change under him
                    if (!m_Loaded.ContainsKey(file)) Keep(file, asset);
        }
        catch (Exception e) when (e is ContentException or IOException or UnauthorizedAccessException) { }
    });

    /// <summary>Forgets one loaded asset; whoever holds it keeps it.</summary>
    public void Release(AssetFile file)
    {
        lock (m_Gate)
        {
            m_Loaded.Remove(file);
            m_Elements.Remove(file);
        }
    }

    /// <summary>Forgets everything loaded of a package.</summary>
    public void Release(string package)
    {
        lock (m_Gate)
            foreach (var file in m_Loaded.Keys.Where(f => f.Address.StartsWith(package + "/")).ToArray())
            {
                m_Loaded.Remove(file);
                m_Elements.Remove(file);
            }
    }

    bool ISceneSource.Knows(string scene) => m_Scenes.ContainsKey(scene);

    Task ISceneSource.Prepare(string scene) => Prepare(m_Scenes[scene]);

    SceneObject ISceneSource.Template(string scene) =>
        Read(m_Scenes[scene]) is SceneObject template ? template : throw new InvalidDataException($"The scene '{scene}' cannot be read.");

    internal ContentNode? Element(string address, string package) => FileOf(typeof(SceneObject), address, package) is { } file ? ElementOf(file) : null;

    AssetFile? FileOf(Type type, string address, string package)
    {
        var kinds = m_Files.GetValueOrDefault(address) ?? m_Files.GetValueOrDefault($"{package}/{address}");
        if (kinds == null) return null;
        if (typeof(EngineObject).IsAssignableFrom(type) && kinds.TryGetValue(c_Common, out var common)) return common;
        return m_Types.Readers.Find(r => type.IsAssignableFrom(r.AssetType) && kinds.ContainsKey(r.Extension)) is { } reader ? kinds[reader.Extension] : null;
    }

    /// <summary>The file describes objects, not data.</summary>
    public bool IsTemplate(AssetFile file) => file.Extension == c_Common && ElementOf(file) is { } root && m_Types.Data(root.Tag) == null;

    /// <summary>What a file holds; none, with the fault in the log, when it cannot be read.</summary>
    public object? Read(AssetFile file)
    {
        lock (m_Gate)
            if (m_Loaded.TryGetValue(file, out var known)) return known;
        object? asset = null;
        try { asset = ReadNew(file, null); }
        catch (ContentException e) { Report(new ContentError(file.Name, e.Line, "", e.Message)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Report(new ContentError(file.Name, 0, "", e.Message)); }
        return Keep(file, asset);
    }

    bool IsLoaded(AssetFile file)
    {
        lock (m_Gate) return m_Loaded.ContainsKey(file);
    }

    object? Keep(AssetFile file, object? asset)
    {
        lock (m_Gate)
        {
            m_Written[file] = System.IO.File.GetLastWriteTimeUtc(file.FullPath);
            return m_Loaded[file] = asset;
        }
    }

    object? ReadNew(AssetFile file, DataAsset? old)
    {
        if (file.Extension is not (c_Scene or c_Common))
            return m_Types.Readers.Find(r => r.Extension == file.Extension)?.Read(file);
        if (ElementOf(file) is not { } root) return null;
        var builder = new TemplateBuilder(this, m_Types, file.Address.Split('/')[0], Report);
        if (m_Types.Data(root.Tag) is not { } type) return builder.Template(root);
        var asset = old != null && old.GetType() == type ? old : (DataAsset)Activator.CreateInstance(type)!;
        asset.Address = file.Address;
        // Known before it is filled, so that two data files may name each other.
        lock (m_Gate) m_Loaded[file] = asset;
        builder.Data(asset, root);
        asset.OnLoaded();
        return asset;
    }

    ContentNode? ElementOf(AssetFile file)
    {
        try { return Parse(file); }
        catch (ContentException e) { Report(new ContentError(file.Name, e.Line, "", e.Message)); }
        return null;
    }

    ContentNode Parse(AssetFile file)
    {
        lock (m_Gate)
            if (m_Elements.TryGetValue(file, out var known)) return known;
        using var text = new StreamReader(file.FullPath);
        var root = XmlContent.Read(file.Name, text);
        lock (m_Gate) return m_Elements[file] = root;
    }

    void Report(ContentError error)
    {
        Log.Error(error.ToString());
        Faulty?.Invoke(error);
    }

    protected internal override void BeginFrame()
    {
        if (m_Changes.TryTake(out var changed)) changed.ForEach(ReadAgain);
    }

    List<AssetFile> FindChanged()
    {
        KeyValuePair<AssetFile, DateTime>[] known;
        lock (m_Gate) known = [.. m_Written];
        return [.. from k in known where System.IO.File.Exists(k.Key.FullPath) && System.IO.File.GetLastWriteTimeUtc(k.Key.FullPath) != k.Value select k.Key];
    }

    /// <summary>Data changes in place, under the eyes of all who hold it; a running scene starts again; the rest is read when next asked for.</summary>
    void ReadAgain(AssetFile file)
    {
        object? old;
        lock (m_Gate)
        {
            old = m_Loaded.GetValueOrDefault(file);
            // Others may extend this file, so no template made before can be trusted.
            foreach (var template in m_Loaded.Where(l => l.Value is SceneObject).Select(l => l.Key).ToArray()) m_Loaded.Remove(template);
            if (old is not DataAsset) m_Loaded.Remove(file);       // data keeps its last good values until the file can be read
            m_Elements.Remove(file);
            m_Written[file] = System.IO.File.GetLastWriteTimeUtc(file.FullPath);
        }
        Log.Info($"{file.Name} changed.");
        if (old is DataAsset data)
        {
            try { ReadNew(file, data); }
            catch (ContentException e) { Report(new ContentError(file.Name, e.Line, "", e.Message)); }
        }
        if (m_Scenes.ContainsValue(file) && World.Scenes.Active.Name == Path.GetFileName(file.Address)) World.Scenes.Load(World.Scenes.Active.Name);
        Changed?.Invoke(file);
    }
}
