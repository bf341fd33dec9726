using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Exploration;

namespace PawBrawl.Data.Sheets.General;

public sealed class SettingsRSD : SingleRowRSD<SettingsRSD>, ISheet, ISheetRules
{
    static string ISheet.Sheet => "Settings";

    /// <summary>Starts the scene again after every pull of the sheets.</summary>
    public bool ReloadScene { get; set; }

    /// <summary>How far names float above things, in heights of their own area.</summary>
    public float IONameOffset { get; set; }

    /// <summary>Where the round of levels goes on after the last one.</summary>
    public int StartLoopLevelIndex { get; set; }

    /// <summary>The share of success that each star takes.</summary>
    [Within(0, 1)] public float WinFirstStarRatio { get; set; }
    [Within(0, 1)] public float WinSecondStarRatio { get; set; }
    [Within(0, 1)] public float WinThirdStarRatio { get; set; }

    /// <summary>Capture points of a wild buddy for each year of its age.</summary>
    [Within(0.1, 1000)] public float CapturePointLifeMultiplier { get; set; }

    /// <summary>Capture points that a hit takes off, before the net's strength.</summary>
    [Within(0, 1000)] public float CapturePerfectMultiplier { get; set; }
    [Within(0, 1000)] public float CaptureDefaultMultiplier { get; set; }
    [Within(0, 100)] public float CaptureBonusMultiplier { get; set; }

    public bool AmplitudeEvents { get; set; }

    /// <summary>What a buddy card is worth, by age from 1 on; the first entry for all other ages.</summary>
    public List<int>? KnowledgePointsFromAge { get; set; }

    /// <summary>What a catch brings: the first of its species, one older than all before it, and any other.</summary>
    [Within(0, 1000)] public int KnowledgePointsNewSpecies { get; set; }
    [Within(0, 1000)] public int KnowledgePointsOldestYet { get; set; }
    [Within(0, 1000)] public int KnowledgePointsCatch { get; set; }

    /// <summary>What a won card battle brings.</summary>
    [Within(0, 1000)] public int KnowledgePointsBoss { get; set; }
    [Within(0, 1000)] public int KnowledgePointsDuel { get; set; }

    /// <summary>From which numbers on damage and healing are shown larger.</summary>
    [Within(0, 1000)] public int MediumDamageThreshold { get; set; }
    [Within(0, 1000)] public int BigDamageThreshold { get; set; }
    [Within(0, 1000)] public int MediumHealThreshold { get; set; }
    [Within(0, 1000)] public int BigHealThreshold { get; set; }

    /// <summary>The ultimate of bots and players who bring none into a match.</summary>
    public EUltimate DefaultUltimate { get; set; }

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content)
    {
        foreach (var row in content.Rows<SettingsRSD>())
        {
            int levels = content.Rows<LevelDesignRSD>().Count(static level => level.Contexts.Contains(ELevelContext.Game));
            if (row.StartLoopLevelIndex < 0 || row.StartLoopLevelIndex >= levels) yield return new($"StartLoopLevelIndex: {row.StartLoopLevelIndex} is not one of the {levels} levels", row);
            if (!GameContent.IsRising([row.WinFirstStarRatio, row.WinSecondStarRatio, row.WinThirdStarRatio])) yield return new("each star must take more success than the one before", row);
            if (row.MediumDamageThreshold > row.BigDamageThreshold || row.MediumHealThreshold > row.BigHealThreshold) yield return new("a medium threshold lies above the big one", row);
        }
    }
}
