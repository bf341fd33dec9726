/*
 * Writes the level's number through StatusText, on enabling and whenever LevelDesignRSD raises its
 * event.
 */
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Exploration;

namespace PawBrawl.UI.Status;

/// <summary>The number of the level that is chosen, or reached.</summary>
public sealed class LevelText : StatusText
{
    /// <summary>
    /// Both sources count from 0, so index 0 reads as 1.
    /// </summary>
    protected override string Line => $"{Localization.GetLocalizedText("Level")} {(LevelDesignRSD.CurrentLevel != null ? LevelDesignRSD.CurrentLevelIdx : ProgressionSave.CurrentLevel) + 1}";

    protected override void OnCreate()
    {
        base.OnCreate();
        // Bound to creation, not enabling, because StatusText disables itself after writing.
        LevelDesignRSD.OnSetCurrentLevel += Write;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        LevelDesignRSD.OnSetCurrentLevel -= Write;
    }
}
