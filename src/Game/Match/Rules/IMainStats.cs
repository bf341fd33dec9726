namespace PawBrawl.Match.Rules;

/// <summary>What a plate over a head shows.</summary>
public interface IMainStats
{
    event Action? OnStatsChange;

    float Life { get; }
    float LifeMax { get; }
    float Shield { get; }
    float ShieldMax { get; }
    int CrystalCount { get; }

    /// <summary>As players read it.</summary>
    string ShownName { get; }
}
