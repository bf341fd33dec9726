namespace PawBrawl.Match.SkillFiles;

/// <summary>What a full charge adds to an effect.</summary>
[Settings]
public sealed class SSSuperChargeEffect
{
    public bool Activated { get; set; }
    public string SuperChargeID { get; set; } = "";
    public float AddValue { get; set; }
}
