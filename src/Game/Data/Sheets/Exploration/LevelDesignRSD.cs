using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Data.Sheets.Exploration;

/// <summary>The levels in their order, and the one being played. Only those of the present context count.</summary>
public sealed class LevelDesignRSD : BaseRSD, ISheet
{
    static SheetList<LevelDesignRSD>? s_Levels;
    static bool s_Loop;

    static string ISheet.Sheet => "LevelDesign";

    public string Name { get; set; } = "";
    public List<ELevelContext> Contexts { get; set; } = [];
    public string Map { get; set; } = "";
    public ECameraType Camera { get; set; }

    public static event Action? OnSetCurrentLevel;

    public static int LevelCount => s_Levels?.Rows.Count ?? 0;
    public static LevelDesignRSD? CurrentLevel { get; private set; }
    public static int CurrentLevelIdx { get; private set; }

    public static void Init()
    {
        if (s_Levels != null) return;
        s_Levels = new() { Arrange = InContext, Filled = static () => SetCurrentLevel(CurrentLevelIdx, s_Loop) };
        s_Levels.Init();
        TQSetup_Context.OnLevelContextChanged += static _ => s_Levels.Fetch();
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
        if (lvlIdx >= 0 && lvlIdx < LevelCount) return s_Levels!.Rows[lvlIdx];
        if (!loop || lvlIdx < 0 || LevelCount == 0) return null;
        int start = Math.Clamp(SettingsRSD.Instance?.StartLoopLevelIndex ?? 0, 0, LevelCount - 1);
        return s_Levels!.Rows[start + (lvlIdx - LevelCount) % (LevelCount - start)];
    }

    /// <summary>"0 - Name" of every level.</summary>
    public static string[] CompileLevelNames()
    {
        Init();
        return [.. s_Levels!.Rows.Select((level, i) => $"{i} - {level.Name}")];
    }

    static IEnumerable<LevelDesignRSD> InContext(IEnumerable<LevelDesignRSD> levels)
    {
        var context = TQSetup_Context.CurrentLevelContext;
        return context == ELevelContext.All ? levels : levels.Where(level => level.Name.Length > 0 && level.Contexts.Contains(context));
    }
}
