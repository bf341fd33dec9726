using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Packages;

/// <summary>A package of the catalogue: its keys, what is loaded of it, and who waits for that.</summary>
public sealed class TQAddressable : TQObject
{
    /// <summary>One way from Unloaded to Loaded. After an unload it goes on without effect, so that its callers get their answer.</summary>
    sealed class GroupLoad
    {
        public readonly List<Action<bool>> Callbacks = [];
        public readonly List<AssetOperation> Handles = [];
        public int Answers;
        public bool IsGood = true;
    }

    GroupLoad? m_Load;
    EBundleState m_State;

    /// <summary>Set when the record is made.</summary>
    public AssetCatalogue Catalogue { get; set; } = null!;

    public object? Reference { get; set; }

    /// <summary>Unloading then does nothing.</summary>
    public bool Persistent { get; set; }

    /// <summary>The package's keys, with their extensions; none when it is nothing but a scene.</summary>
    public List<string> Paths { get; } = [];

    /// <summary>What is loaded, by key without extension.</summary>
    public Dictionary<string, object> AllAssets { get; } = [];

    /// <summary>Further assets of the same names, by their kind; pictures are here as sprites too.</summary>
    public Dictionary<Type, Dictionary<string, object>> CastedAssets { get; } = [];

    public bool Loaded => m_State == EBundleState.Loaded;
    public EBundleState State => m_State;

    /// <summary>Mean of the loads in flight, 0 to 1; -1 when there are none.</summary>
    public float ComputeProgression() => m_Load is { Handles.Count: > 0 } load ? load.Handles.Average(handle => handle.PercentComplete) : -1;

    public void LoadAssets(Action<bool> callback)
    {
        switch (m_State)
        {
            case EBundleState.Failed:
                callback(false);
                return;
            case EBundleState.Loaded:
                callback(true);
                return;
            case EBundleState.Loading:
                m_Load!.Callbacks.Add(callback);
                return;
        }

        if (Paths.Count == 0)
        {
            m_State = EBundleState.Loaded;
            callback(true);
            return;
        }
        m_State = EBundleState.Loading;
        var load = m_Load = new GroupLoad();
        load.Callbacks.Add(callback);
        foreach (var key in Paths)
        {
            LoadAssetInternal(load, key, found =>
            {
                if (!found)
                {
                    load.IsGood = false;
                    TQLog.Error($"TQAddressableLoadAssets failed - can't find asset at path : {key}");
                }
                load.Answers++;
                DetectEndOfLoading(load);
            });
        }
    }

    /// <summary>Lets go of everything loaded, unless the package is persistent. A failed one may then be tried again.</summary>
    public void Unload()
    {
        if (Persistent) return;
        foreach (var asset in AllAssets.Values.Concat(CastedAssets.Values.SelectMany(assets => assets.Values))) Catalogue.Release(asset);
        AllAssets.Clear();
        CastedAssets.Clear();
        m_State = EBundleState.Unloaded;
        m_Load = null;
    }

    public bool IsAssetOfType<T>(string key) => Catalogue.CanLocate(key, typeof(T));

    /// <summary>Where the extension of the last part of a key begins; its length when there is none.</summary>
    public static int FindLastDot(string key)
    {
        for (var i = key.Length - 1; i >= 0 && key[i] is not '/' and not '\\'; i--)
            if (key[i] == '.') return i;
        return key.Length;
    }

    void LoadAssetInternal(GroupLoad load, string key, Action<bool> loadingFinished)
    {
        var handle = Catalogue.Load(key, isPacked: Persistent);
        load.Handles.Add(handle);
        handle.OnCompleted(_ =>
        {
            if (handle.Result is { } asset && !TryStore(load, key[..FindLastDot(key)], asset)) Catalogue.Release(asset);
            loadingFinished(handle.Result != null);
        });
    }

    /// <summary>A name may stand for one asset of each kind: the first is found for any kind, the others for their own.</summary>
    bool TryStore(GroupLoad load, string name, object asset)
    {
        if (load != m_Load) return false;
        if (asset is Texture picture) AddCasted(name, new Sprite(name, picture));
        if (AllAssets.TryAdd(name, asset)) return true;
        if (KindOf(AllAssets[name]) != KindOf(asset) && AddCasted(name, asset)) return true;
        TQLog.Error($"TQAddressableLoadAssetInternal failed - already contain asset path : {name}");
        return false;
    }

    bool AddCasted(string name, object asset)
    {
        if (!CastedAssets.TryGetValue(KindOf(asset), out var ofKind)) CastedAssets[KindOf(asset)] = ofKind = [];
        return ofKind.TryAdd(name, asset);
    }

    static Type KindOf(object asset) => asset is PackedTemplate ? typeof(SceneObject) : asset.GetType();

    void DetectEndOfLoading(GroupLoad load)
    {
        if (load.Answers != Paths.Count) return;
        var isGood = load.IsGood && load == m_Load;
        if (load == m_Load) m_State = isGood ? EBundleState.Loaded : EBundleState.Failed;
        foreach (var callback in load.Callbacks)
        {
            try { callback(isGood); }
            catch (Exception e) { TQLog.Error(e); }      // the others still get their answer
        }
        if (load == m_Load) m_Load = null;
    }
}
