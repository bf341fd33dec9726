/*
 * Points the save hooks at text files in a folder of their own and has packages loaded from
 * memory. Both are set in OnCreate, so they are in place when OnStart loads the common package
 * and, after it, the scene.
 */
namespace PawBrawl.Services.Platform;

/// <summary>
/// Consoles: saves and packages go through hooks of the platform instead of the framework's own files. Waits for its first
/// user.
/// </summary>
public sealed class TQPlatform_Switch : TQPlatform
{
    const string c_Folder = "ConsoleSaves", c_Extension = ".txt";

    protected override void OnCreate()
    {
        base.OnCreate();
        // In development the hooks stay as they were.
        if (!World.Options.Development)
            (SaveFile.LoadData, SaveFile.SaveData, SaveFile.Exists, SaveFile.DeleteData) = (LoadData, SaveData, Exists, DeleteData);
        AssetBundleLoader.BundleLoading = EBundleLoading.Memory;
    }

    protected override void OnStart()
    {
        base.OnStart();
        LoadCommonBundleAndLoadScene();
    }

    static string Folder => Path.Combine(IO.DataPath, c_Folder);

    /// <summary>
    /// Folders in the name are dropped, so "a/x" and "b/x" share one file; SaveData must build the
    /// same name.
    /// </summary>
    static string PathOf(string saveName) => Path.Combine(Folder, Path.GetFileName(saveName) + c_Extension);

    static bool Exists(string saveName) => IO.FileExists(PathOf(saveName));
    /// <summary>
    /// A missing save reads as empty text, just like an empty one.
    /// </summary>
    static string LoadData(string saveName) => Exists(saveName) ? File.ReadAllText(PathOf(saveName)) : "";
    static void SaveData(string saveName, string text) => IO.SaveFile(Folder, Path.GetFileName(saveName) + c_Extension, text, System.Text.Encoding.UTF8);
    static void DeleteData(string saveName) => IO.DeleteFile(PathOf(saveName));
}
