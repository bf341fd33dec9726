/*
 * Totals and pickups go into one collection by type, whose event is passed on to listeners once
 * OnCreate has run. Score and success ratio are virtual, so a subclass decides them, and the stars
 * follow from the ratio. The faked perfect score replaces score and stars but leaves the ratio
 * alone.
 */
using PawBrawl.App.Collectables;
using PawBrawl.Data.Items;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.App.Scenes;

/// <summary>Counts what a level holds and what the player has collected of it.</summary>
public class ScoreManager : TQBehaviour
{
    const int c_PerfectScore = 999999, c_MostStars = 3;

    readonly CollectablesData<LevelCollectableData> m_Collected = [];
    /// <summary>
    /// Stays 0 unless a subclass sets it.
    /// </summary>
    protected int m_Score;

    public event Action<LevelCollectableData, double>? OnCollected;

    /// <summary>The latest.</summary>
    public static ScoreManager? Instance { get; private set; }

    /// <summary>A developer wants to have won with everything.</summary>
    public bool FakePerfectScore { get; set; }

    public virtual float SuccessRatio => 1;
    public virtual int FinalScore => FakePerfectScore ? c_PerfectScore : m_Score;

    public int UnlockedStars
    {
        get
        {
            if (FakePerfectScore) return c_MostStars;
            var settings = SettingsRSD.Instance;
            // Counts the thresholds reached, in whatever order: with 0.2, 0.5 and 0.9, a ratio of
            // 0.5 gives 2.
            return new[] { settings.WinFirstStarRatio, settings.WinSecondStarRatio, settings.WinThirdStarRatio }.Count(ratio => ratio <= SuccessRatio);
        }
    }

    public void AddCollectable(ECollectableType type, double quantity) => Collectable(type).Total += quantity;
    public void Collect(ECollectableType type, double quantity) => m_Collected.Collect(type, quantity);
    public LevelCollectableData Collectable(ECollectableType type) => m_Collected.Collectable(type);

    protected override void OnCreate()
    {
        Instance = this;
        base.OnCreate();
        m_Collected.OnCollected += (record, quantity) => OnCollected?.Invoke(record, quantity);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // A newer manager may have taken the place already, and must not be cleared by the old one
        // leaving.
        if (ReferenceEquals(Instance, this)) Instance = null;
    }
}
