using Newtonsoft.Json;
using PawBrawl.Services.Input;

namespace PawBrawl.Data.Saves;

/// <summary>
/// The player's progress on this device. Each player who signs in here has his own, and finds it again after somebody else has
/// played. Before the save is open, writes do nothing.
/// </summary>
public sealed class ProgressionSave : SaveKeeper
{
    const int c_Endless = 2147483627;
    const string c_Owner = "Owner", c_Others = "Others", c_Collection = "DataManager";

    /// <summary>What each player has, and with what he begins.</summary>
    static readonly (string Key, object Default)[] s_Progress =
        [("CL", 0), ("PlayedInterstitialAds", 0), ("CI", ""), (c_Collection, ""), ("AB", ""), ("EN", ""), ("KnowsCards", false), ("AvatarStep", 0), ("Lesson", ""), ("IsInMatch", false), ("Party", "")];

    static SaveFile? s_SaveFile;

    /// <summary>Whoever keeps a store under one of the keys writes it now; the file follows.</summary>
    public static event Action? Saving;

    /// <summary>It is another player's progress now, or begins anew: whoever keeps a store forgets what it holds and reads again.</summary>
    public static event Action? Replaced;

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
    public static string? DataManagerJson { get => s_SaveFile?.GetValue<string?>(c_Collection); set => Set(c_Collection, value); }

    /// <summary>The record id of the buddy that explores with the player.</summary>
    public static string? ActiveBuddy { get => s_SaveFile?.GetValue<string?>("AB"); set => Set("AB", value); }

    /// <summary>The kind of net that the player catches with.</summary>
    public static string? EquippedNet { get => s_SaveFile?.GetValue<string?>("EN"); set => Set("EN", value); }

    /// <summary>He has gone through the lessons of the card battle, or did not want them.</summary>
    public static bool KnowsCards { get => s_SaveFile?.GetValue<bool>("KnowsCards") ?? true; set => Set("KnowsCards", value); }

    /// <summary>The step of making an avatar at which the player was last. Closed there, the game goes on there.</summary>
    public static int AvatarStep { get => s_SaveFile?.GetValue<int>("AvatarStep") ?? 0; set => Set("AvatarStep", value); }

    /// <summary>How far he is in the training arena, in its own words; empty before its first part is behind him.</summary>
    public static string Lesson { get => s_SaveFile?.GetValue<string?>("Lesson") ?? ""; set => Set("Lesson", value); }

    /// <summary>He fights in a match that counts. Still so at the start of the program, it ended in the middle of one.</summary>
    public static bool IsInMatch { get => s_SaveFile?.GetValue<bool>("IsInMatch") ?? false; set => Set("IsInMatch", value); }

    /// <summary>Of the friends among whom he was when the program ended, in their party's own words; empty when there were none.</summary>
    public static string Party { get => s_SaveFile?.GetValue<string?>("Party") ?? ""; set => Set("Party", value); }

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

    /// <summary>From now on this player's progress is read and written; that of the one before waits for him.</summary>
    public static void BeginFor(string player)
    {
        if (s_SaveFile is not { } save || save.GetValue<string>(c_Owner) is not { } before || before == player) return;
        Saving?.Invoke();
        var progress = new DynamicTable(s_Progress.ToDictionary(static entry => (object)entry.Key, entry => save.GetValue(entry.Key)));
        // Earlier programs did not write down whose it is.
        if (before.Length > 0 || !IsNamedIn(progress, player) && !string.IsNullOrEmpty(DataManagerJson))
        {
            var others = new DynamicTable((DynamicTable)save.GetValue(c_Others)!) { [before] = progress };
            others.Remove(!others.ContainsKey(player) && IsNamedIn(others.GetValueOrDefault(""), player) ? "" : player, out object? own);
            save.SetValue(c_Others, others);
            Replace(own as DynamicTable);
        }
        save.SetValue(c_Owner, player);
        ForceSave();
    }

    /// <summary>The player begins anew. Others keep what they have.</summary>
    public static void ResetSave()
    {
        Replace(null);
        ForceSave();
    }

    protected override void Write() => ApplySave();

    protected override void Open()
    {
        var save = new SaveFile("Progression", EOutputMode.Json, saveRevision: 2);
        foreach (var (key, value) in s_Progress) save.AddPatternEntry(key, value);
        save.AddPatternEntry("Levels", new DynamicTable());
        save.AddPatternEntry(c_Owner, "");
        save.AddPatternEntry(c_Others, new DynamicTable());
        save.Initialize();
        s_SaveFile = save;
    }

    static void Replace(DynamicTable? progress)
    {
        foreach (var (key, value) in s_Progress) Set(key, progress?.GetValueOrDefault(key) ?? value);
        Replaced?.Invoke();
    }

    static bool IsNamedIn(object? progress, string player) =>
        progress is DynamicTable table && table.GetValueOrDefault(c_Collection) is string collection && collection.Contains($"\"{player}\"", StringComparison.Ordinal);

    static void Set(string key, object? value) => s_SaveFile?.SetValue(key, value);
}
