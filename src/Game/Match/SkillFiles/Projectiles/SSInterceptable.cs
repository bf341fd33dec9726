using PawBrawl.Data.Creatures;

namespace PawBrawl.Match.SkillFiles;

/// <summary>What stops a shot on its way, and what it hits there.</summary>
[Settings]
public sealed class SSInterceptable
{
    public bool Interceptable { get; set; }

    /// <summary>0 for the usual size.</summary>
    public float InterceptableColliderRadius { get; set; }
    public bool ByObstacles { get; set; }
    public bool BySelf { get; set; }
    public bool ByEnemies { get; set; }
    public bool ByAllies { get; set; }

    /// <summary>Of these kinds; without a list, of any.</summary>
    public EPBType[]? CanIntercept { get; set; }
    public EPBType[]? ApplyEffectTo { get; set; }

    /// <summary>Hit, but not stopped by: so many of them, or all with a limit of 0.</summary>
    public EPBType[]? ThroughTargets { get; set; }
    public int ThroughCountLimit { get; set; }
}
