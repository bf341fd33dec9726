namespace PawBrawl.Match.SkillFiles;

/// <summary>What a spell does to units in its area, and to which of them.</summary>
[Settings]
public sealed class SSSpellOnTargetsAction
{
    public string Name { get; set; } = "";
    public bool OnAllies { get; set; }
    public bool OnEnnemies { get; set; }
    public bool OnSelf { get; set; }

    /// <summary>The caster's avatar.</summary>
    public bool OnMaster { get; set; }

    /// <summary>0 for all of them.</summary>
    public int MaxTargets { get; set; }
    public ETargetingOrder TargetingOrderBy { get; set; }
    public SSEffect InstantEffect { get; set; } = new();
}

/// <summary>Who comes first: the nearest, the farthest, or by the order in which the effect lists its targets.</summary>
public enum ETargetingOrder { CloseTargets, PBType, FarTargets }
