using PawBrawl.Engine.Animation;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.SkillFiles;

/// <summary>Names a charge that a skill's owner builds up while he waits, and says what spends it.</summary>
[Settings]
public sealed class SSSuperChargeInitiator
{
    public bool Activated { get; set; }
    public string SuperChargeID { get; set; } = "";

    /// <summary>Seconds until it is full.</summary>
    public double Duration { get; set; }

    /// <summary>What a share of that time is worth.</summary>
    public Curve? Curve { get; set; }
    public SSSuperChargeReset ResetSources { get; set; } = new();
    public List<SSuperChargeEvent> Events { get; set; } = [];
    public List<SSSuperChargeSound> SFX { get; set; } = [];

    public bool HasResetSource(EDamageSource source) => Array.IndexOf(ResetSources.Sources, source) >= 0;
}

[Settings]
public sealed class SSSuperChargeReset
{
    /// <summary>The skill's own hits spend it.</summary>
    public bool Self { get; set; }
    public EDamageSource[] Sources { get; set; } = [];
}

/// <summary>What is seen and heard while it fills.</summary>
[Settings]
public sealed class SSuperChargeEvent
{
    public string Name { get; set; } = "";

    /// <summary>Share of the duration.</summary>
    public float TimeFactor { get; set; }
    public SoundEvent[] SFX { get; set; } = [];
    public List<SSFX> FX { get; set; } = [];
}

/// <summary>A sound of the skill that is told how full the charge is.</summary>
[Settings]
public sealed class SSSuperChargeSound
{
    public SoundEvent SFX { get; set; }
    public string ParameterName { get; set; } = "";
}
