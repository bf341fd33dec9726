using PawBrawl.Engine.Content;

namespace PawBrawl.Framework.Sheets;

/// <summary>
/// The design sheets: one CSV file each, in a folder of the package of built-in assets. What is wrong with them is written
/// to the engine's log itself, so that no switched-off channel hides it.
/// </summary>
public static class RSD
{
    const string c_Package = "Static";
    const string c_DefaultPath = "RapidSheetData/RSD";

    static bool s_Attempted;
    static string? s_RSDPath;
    static Assets? s_DataAsset;
    static Action? s_OnPullSuccessForRSDObjects;
    static Action? s_OnPullSuccess;

    /// <summary>Whether there are sheets. Found out once, at the first question.</summary>
    public static bool Initialized
    {
        get
        {
            Initialize();
            return s_DataAsset != null;
        }
    }

    static string Folder => $"{c_Package}/{s_RSDPath ?? c_DefaultPath}";

    public static void Initialize()
    {
        if (s_Attempted) return;
        s_Attempted = true;
        var assets = World.Loop.TryGet<Assets>();
        if (assets == null || !assets.Files.Any(IsSheet))
        {
            Log.Error("RSD file not found, please check if ManagersInitializer exist in the scene");
            return;
        }
        s_DataAsset = assets;
        assets.Changed += file => { if (IsSheet(file) && AreWhole()) AnnouncePull(); };
    }

    /// <summary>Names the sheets' folder; another one only before the first sheet is read.</summary>
    public static void SetRSDPath(string path)
    {
        if (path == s_RSDPath) return;
        if (s_Attempted) Log.Error("RSDManager.SetRSDPath() failed because it has already been initialized");
        else s_RSDPath = path;
    }

    /// <summary>
    /// A new list of a sheet's rows in order, without those marked to be skipped. A faulty cell is logged with its place and
    /// its row left out. Empty when there is no such sheet.
    /// </summary>
    public static List<T> GetSheet<T>(string sheet) where T : BaseRSD, new()
    {
        if (!Initialized || s_DataAsset!.Load<Sheet>($"{Folder}/{sheet}") is not { } table) return [];
        var rows = table.Read<T>(static error => Log.Error(error.ToString()));
        rows.RemoveAll(static row => row.Skip);
        return rows;
    }

    /// <summary>Reads all sheets again and tells the subscribers, holders of rows first.</summary>
    public static void PullData()
    {
        if (!Initialized) return;
        s_DataAsset!.Release(Folder);
        if (AreWhole()) AnnouncePull();
        else Log.Error("RSDManager.PullData() failed");
    }

    /// <param name="isRsdObject">It holds rows itself and is told before all others.</param>
    public static void RegisterOnPullSuccess(Action onPullSuccess, bool isRsdObject)
    {
        if (isRsdObject) s_OnPullSuccessForRSDObjects += onPullSuccess;
        else s_OnPullSuccess += onPullSuccess;
    }

    public static void UnregisterOnPullSuccess(Action onPullSuccess)
    {
        s_OnPullSuccessForRSDObjects -= onPullSuccess;
        s_OnPullSuccess -= onPullSuccess;
    }

    /// <summary>As long as one sheet makes no sense, all rows stay as they are.</summary>
    static bool AreWhole() => s_DataAsset!.Files.Where(IsSheet).ToArray().All(f => s_DataAsset.Find(typeof(Sheet), f.Address, "") != null);

    static void AnnouncePull()
    {
        s_OnPullSuccessForRSDObjects?.Invoke();
        s_OnPullSuccess?.Invoke();
    }

    static bool IsSheet(AssetFile file) => file.Extension == ".csv" && file.Address.StartsWith(Folder + "/", StringComparison.OrdinalIgnoreCase);
}
