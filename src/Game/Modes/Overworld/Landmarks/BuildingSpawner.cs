/*
 * Supplies the halls for the base spawner, which picks a land and calls GenerateElement to load,
 * turn and record a copy under its cell. The compass reads the recorded halls, and
 * CheckIsBuildingTile answers from the same dictionary.
 */
using System.Numerics;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Modes.Overworld.Lands;

namespace PawBrawl.Modes.Overworld.Landmarks;

/// <summary>Puts up the halls that lead into the town.</summary>
public sealed class BuildingSpawner : OverworldElementSpawner
{
    const string c_BuildingPath = "Buildings/BrandBuilding";

    static BuildingSpawner? s_Instance;

    readonly Dictionary<HexCell, OverworldBuilding> m_Buildings = [];

    /// <summary>The running map's.</summary>
    public static BuildingSpawner? Instance => s_Instance.Live();

    public IEnumerable<OverworldBuilding> Buildings => m_Buildings.Values;

    public bool CheckIsBuildingTile(Land land) => m_Buildings.ContainsKey(land.H3Index);

    protected override void OnCreate()
    {
        // A second spawner destroys itself before any set-up, so the first stays registered.
        if (s_Instance != null && s_Instance != this)
        {
            Destroy();
            return;
        }
        base.OnCreate();
        s_Instance = this;
    }

    protected override SceneObject? GenerateElement(HexCell landIndex, Vector3 position, Vector3 lookAt)
    {
        if (AssetLoader.LoadAsset<SceneObject>(EBundle.Overworld, c_BuildingPath).Live()?.Copy(Object) is not { } hall) return null;
        Face(hall, position, lookAt);
        // A copy without this component still stands and goes back to the base, but gets no
        // compass sign and its land doesn't count as a building tile.
        if (hall.Get<OverworldBuilding>() is { } building) m_Buildings[landIndex] = building;
        return hall;
    }
}
