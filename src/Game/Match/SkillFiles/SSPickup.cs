using PawBrawl.Match.Rules;

namespace PawBrawl.Match.SkillFiles;

/// <summary>What a thing to collect does to whoever takes it.</summary>
public sealed class SSPickup : TQBehaviour
{
    const string c_Model = "Model";

    public SelectorEPickup Pickup { get; set; } = new();
    public List<SSEffect> Effects { get; set; } = [];
    public SoundEvent[] SpawnSFX { get; set; } = [];
    public SoundEvent[] OnLandedSFX { get; set; } = [];
    public SSPickupLifeTime LifeTime { get; set; } = new();

    public SceneObject? FindModel() => Object.Find(c_Model);
}

[Settings]
public sealed class SSPickupLifeTime
{
    /// <summary>It vanishes by itself.</summary>
    public bool Activated { get; set; }

    /// <summary>Seconds.</summary>
    public float LifeTime { get; set; }

    /// <summary>When it begins to show that it will go.</summary>
    public float FXApparitionTime { get; set; }
}
