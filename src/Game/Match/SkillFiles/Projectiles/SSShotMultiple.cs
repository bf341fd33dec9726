namespace PawBrawl.Match.SkillFiles;

/// <summary>Several shots at once or one after another.</summary>
[Settings]
public sealed class SSShotMultiple
{
    /// <summary>With the first one.</summary>
    public int ShotCount { get; set; }
    public ESShotMultipleMode Mode { get; set; }

    /// <summary>Degrees of the whole fan, or seconds between shots.</summary>
    public float Value { get; set; }
    public List<SSShotMultipleEffectLimit> EffectLimit { get; set; } = [];
}

public enum ESShotMultipleMode { ShotGun, Riffle }

/// <summary>An effect that one shot, or every one from there on, does not have.</summary>
[Settings]
public sealed class SSShotMultipleEffectLimit
{
    /// <summary>The first is number 1.</summary>
    public int ShotNumber { get; set; }
    public bool AndNextProjectiles { get; set; }
    public string AbordedEffectName { get; set; } = "";
}
