using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Data.Sheets.Exploration;

/// <summary>The levels in their order, and the one being played. Only those of the present context count.</summary>
public sealed class LevelDesignRSD : BaseRSD, ISheet
{
    static List<LevelDesignRSD>? s_Levels;
    static bool s_Loop;

    static string ISheet.Sheet => "LevelDesign";

    public string Name { get; set; } = "";
    public List<ELevelContext> Contexts { get; set; } = [];
    public string Map { get; set; } = "";
    public ECameraType Camera { get; set; }

    public static event Action? OnSetCurrentLevel;

    public static int LevelCount => s_Levels?.Count ?? 0;
    public static LevelDesignRSD? CurrentLevel { get; private set; }
    public static int CurrentLevelIdx { get; private set; }

    public static void Init()
    {
        if (s_Levels != null) return;
        s_Levels = [];
        FetchLevelDesign();
        RSD.RegisterOnPullSuccess(FetchLevelDesign, isRsdObject: true);
        TQSetup_Context.OnLevelContextChanged += _ => FetchLevelDesign();
    }

    /// <param name="loop">Indices past the last level go round, from the level that the settings name.</param>
    public static void SetCurrentLevel(int lvlIdx, bool loop)
    {
        (CurrentLevelIdx, s_Loop) = (lvlIdx, loop);
        CurrentLevel = GetLevel(lvlIdx, loop);
        if (CurrentLevel != null) OnSetCurrentLevel?.Invoke();
    }

    public static LevelDesignRSD? GetLevel(int lvlIdx, bool loop)
    {
        Init();
        if (lvlIdx >= 0 && lvlIdx < LevelCount) return s_Levels![lvlIdx];
        if (!loop || lvlIdx < 0 || LevelCount == 0) return null;
        int start = Math.Clamp(SettingsRSD.Instance?.StartLoopLevelIndex ?? 0, 0, LevelCount - 1);
        return s_Levels![start + (lvlIdx - LevelCount) % (LevelCount - start)];
    }

    /// <summary>"0 - Name" of every level.</summary>
    public static string[] CompileLevelNames()
    {
        Init();
        return [.. s_Levels!.Select((level, i) => $"{i} - {level.Name}")];
    }

    static void FetchLevelDesign()
    {
        s_Levels = RSD.GetSheet<LevelDesignRSD>("LevelDesign");
        var context = TQSetup_Context.CurrentLevelContext;
        if (context != ELevelContext.All) s_Levels.RemoveAll(level => level.Name.Length == 0 || !level.Contexts.Contains(context));
        SetCurrentLevel(CurrentLevelIdx, s_Loop);
    }
}
