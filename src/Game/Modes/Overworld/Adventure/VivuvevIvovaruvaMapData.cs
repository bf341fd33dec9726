using System.Numerics;
using PawBrawl.Engine.Content;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>How the road looks; each cycle goes through the next of its lands.</summary>
public sealed class VivuvevIvovaruvaMapData : DataAsset
{
    public List<BuddyAdventureLevelMapDetails> LevelMapDetails { get; set; } = [];
}

[Settings]
public sealed class BuddyAdventureLevelMapDetails
{
    /// <summary>Where the figure stands, seen from the middle of the screen.</summary>
    public Vector2 BgStartPosition { get; set; }

    /// <summary>Comes first and has no steps.</summary>
    public SceneObject? PreBackdropBg { get; set; }

    /// <summary>Repeated in this order along the road.</summary>
    public List<SceneObject> BackdropBgs { get; set; } = [];
}
