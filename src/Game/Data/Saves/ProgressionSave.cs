using Newtonsoft.Json;
using PawBrawl.Services.Input;

namespace PawBrawl.Data.Saves;

/// <summary>The player's progress on this device; logging out clears it. Before the save is open, writes do nothing.</summary>
public sealed class ProgressionSave : SaveKeeper
{
    const int c_Endless = 2147483627;

    static SaveFile? s_SaveFile;

    /// <summary>Whoever keeps a store under one of the keys writes it now; the file follows.</summary>
    public static event Action? Saving;

    /// <summary>All is as for a new player; whoever keeps a store forgets what it holds.</summary>
    public static event Action? Cleared;

    /// <summary>Counted from 0.</summary>
    public static int CurrentLevel { get => s_SaveFile?.GetValue<int>("CL") ?? -1; set => Set("CL", value); }

    /// <summary>With cheats on they count as watched for ever.</summary>
    public static int PlayedInterstitialAds
    {
        get => s_SaveFile == null || CheatActivator.CheatEnabled ? c_Endless : s_SaveFile.GetValue<int>("PlayedInterstitialAds");
        set
        {
            if (!CheatActivator.CheatEnabled) Set("PlayedInterstitialAds", value);
        }
    }

    /// <summary>The local data store.</summary>
    public static string? DataManagerJson { get => s_SaveFile?.GetValue<string?>("DataManager"); set => Set("DataManager", value); }

    /// <summary>The record id of the buddy that explores with the player.</summary>
    public static string? ActiveBuddy { get => s_SaveFile?.GetValue<string?>("AB"); set => Set("AB", value); }

    /// <summary>The kind of net that the player catches with.</summary>
    public static string? EquippedNet { get => s_SaveFile?.GetValue<string?>("EN"); set => Set("EN", value); }

    /// <summary>The currencies of the side modes; empty when none are stored.</summary>
    public static CollectablesData<CollectableData> CollectableInventory
    {
        get
        {
            RetrieveDatasFromJson("CI", out CollectablesData<CollectableData> inventory);
            return inventory;
        }
        set => Set("CI", JsonConvert.SerializeObject(value));
    }

    /// <summary>Reads a value from the JSON under a key.</summary>
    /// <returns>True when there was nothing to read and the value is new.</returns>
    public static bool RetrieveDatasFromJson<T>(string key, out T value) where T : new()
    {
        T? read = default;
        string? json = s_SaveFile?.GetValue<string?>(key);
        try
        {
            if (!string.IsNullOrEmpty(json)) read = JsonConvert.DeserializeObject<T>(json);
        }
        catch (JsonException e) { TQLog.Error($"{typeof(T).FullName} deserialization failed:\n{e.Message}"); }
        value = read ?? new T();
        return read == null;
    }

    /// <summary>Gathers what the stores hold and writes the file.</summary>
    public static void ApplySave()
    {
        Saving?.Invoke();
        ForceSave();
    }

    public static void ForceSave() => s_SaveFile?.WriteSave();

    public static void ResetSave()
    {
        s_SaveFile?.ResetSave();
        Cleared?.Invoke();
    }

    protected override void Write() => ApplySave();

    protected override void Open()
    {
        var save = new SaveFile("Progression", EOutputMode.Json, saveRevision: 2);
        save.AddPatternEntry("CL", 0);
        save.AddPatternEntry("Levels", new DynamicTable());
        save.AddPatternEntry("PlayedInterstitialAds", 0);
        save.AddPatternEntry("CI", "");
        save.AddPatternEntry("DataManager", "");
        save.AddPatternEntry("AB", "");
        save.AddPatternEntry("EN", "");
        save.Initialize();
        s_SaveFile = save;
    }

    static void Set(string key, object? value) => s_SaveFile?.SetValue(key, value);
}
