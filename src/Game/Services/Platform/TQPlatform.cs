namespace PawBrawl.Services.Platform;

/// <summary>
/// The first behaviour of a boot scene: there is one, it survives, and loads the core scene once Static is there. Waits for its
/// first user.
/// </summary>
public abstract class TQPlatform : TQBehaviour
{
    protected delegate bool LoadFileDlg(string path, out byte[] data);

    static TQPlatform? s_Instance;

    /// <summary>How package files are read, where that needs more than a file system.</summary>
    protected static LoadFileDlg? s_LoadFile { get; set; }

    [Setting]
    string m_SceneToLoad = "CoreSystems";

    /// <summary>The whole file. False when it is empty.</summary>
    public static bool LoadFile(string path, out byte[] data)
    {
        return s_LoadFile != null ? s_LoadFile(path, out data) : IO.LoadFile(path, out data);
    }

    protected override void OnCreate()
    {
        if (s_Instance != null && s_Instance != this)
        {
            TQLog.Error("TQPlatform.Awake() - Multiple instances?");
            Object.Destroy();
            return;
        }
        base.OnCreate();
        s_Instance = this;
        World.Scenes.Keep(Object);
    }

    protected void LoadCommonBundleAndLoadScene()
    {
        TimeProfiler.ActivateTimeProfiler();
        AssetLoader.LoadAssetPackageAsync(EBundle.Static, isLoaded =>
        {
            if (isLoaded) World.Scenes.Load(m_SceneToLoad);
        }, persistent: true);
    }
}
