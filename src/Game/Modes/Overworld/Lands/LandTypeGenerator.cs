using System.Numerics;
using PawBrawl.Engine.Content;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>One look of lands: grounds, and what may stand in their middle and at their corners.</summary>
public sealed class LandTypeGenerator : DataAsset
{
    const int c_Corners = 6;

    public List<SceneObject> LandPrefabs { get; set; } = [];
    public List<SceneObject> CenterAddonPrefabs { get; set; } = [];

    /// <summary>Made for the corner at +x, towards +z; turned to the others.</summary>
    public List<SceneObject> CornerAddonPrefabs { get; set; } = [];

    public float CenterAddonProb { get; set; } = 0.5f;
    public float CornerAddonProb { get; set; } = 0.5f;

    /// <summary>None without a ground. The order of what is drawn never changes: a land looks the same for ever.</summary>
    public Land? GenerateLand(string name, Vector3 position, SceneObject parent, Random random)
    {
        if (LandPrefabs.Count == 0) return null;
        var ground = LandPrefabs[random.Next(LandPrefabs.Count)].Copy(parent);
        ground.Name = name;
        ground.LocalPosition = position;
        if (Pick(CenterAddonPrefabs, CenterAddonProb, random) is { } center) center.Copy(ground).LocalAngles = new(0, random.NextSingle() * 360, 0);
        for (int i = 0; i < c_Corners; i++)
            if (Pick(CornerAddonPrefabs, CornerAddonProb, random) is { } corner) corner.Copy(ground).LocalAngles = new(0, i * 360f / c_Corners, 0);
        return ground.Add<Land>();
    }

    static SceneObject? Pick(List<SceneObject> addons, float probability, Random random) =>
        addons.Count > 0 && random.NextSingle() <= probability ? addons[random.Next(addons.Count)] : null;
}
