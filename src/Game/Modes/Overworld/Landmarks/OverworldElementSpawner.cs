using System.Numerics;
using PawBrawl.Backend.Requests;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Modes.Overworld.Lands;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Modes.Overworld.Landmarks;

/// <summary>Puts landmarks on lands around the place where the player begins, once for each visit.</summary>
public abstract class OverworldElementSpawner : TQBehaviour
{
    const float c_HideElementOfSize = 0.5f, c_HexHeight = 0.5f;
    const int c_Tries = 1000;

    /// <summary>Every land that has held one in this run: none comes where one was before.</summary>
    static readonly Dictionary<HexCell, SceneObject> s_Elements = [];

    /// <summary>Those of this visit.</summary>
    readonly Dictionary<HexCell, SceneObject> m_Own = [];

    /// <summary>Lands on which nothing large may grow.</summary>
    readonly HashSet<HexCell> m_Cleared = [];

    LandData? m_WaitingServerDataLand;

    /// <summary>Begins the plane on which they were placed.</summary>
    HexCell? m_Master;

    /// <summary>The player's first land is known.</summary>
    protected virtual void InitSpawn()
    {
        SpawnElement(1, hideNeighbours: true, 2, 5);
        SpawnElement(1, hideNeighbours: true, 6, 7);
    }

    /// <param name="lookAt">Where the player is.</param>
    protected abstract SceneObject? GenerateElement(HexCell landIndex, Vector3 position, Vector3 lookAt);

    /// <summary>Puts each on a free land at a random distance.</summary>
    protected void SpawnElement(int elementCount, bool hideNeighbours, int minDist, int maxDist)
    {
        if (OverworldManager.Instance.Live() is not { CurrentLocationLandIdx: { } origin } map) return;
        m_Master = H3Helper.MasterOriginIndex;
        for (; elementCount > 0; elementCount--)
        {
            var cell = GetRandomExclusiveLandAtDist(map, origin, Lehmer.Range(minDist, maxDist + 1));
            float height = map.GetLandFromIndex(cell).Live()?.Object.Position.Y ?? 0;
            if (GenerateElement(cell, H3Helper.GetLandCoord(cell) + new Vector3(0, height + c_HexHeight, 0), H3Helper.GetLandCoord(origin)) is { } element) s_Elements[cell] = m_Own[cell] = element;
            Clear(map, cell);
            for (var way = EHexDirection.K; hideNeighbours && way <= EHexDirection.IJ; way++)
                if (cell.Neighbor(way) is { } neighbor) Clear(map, neighbor);
        }
    }

    protected static void Face(SceneObject element, Vector3 position, Vector3 lookAt) =>
        element.Place(position, Angles.Facing((lookAt - position).XZ().NormalizedSafe().ToVector3XZ()));

    protected override void OnStart()
    {
        base.OnStart();
        if (!OverworldManager.Instance.IsValid("OverworldManager")) return;
        OverworldManager.Instance.OnLandAdded += KeepClear;
        OverworldManager.Instance.OnOriginLandChanged += FollowLands;
        OverworldManager.Instance.OnOriginLandChanged += OnOriginLandChanged;
        if (OverworldManager.Instance.CurrentLocationLandIdx != null) OnOriginLandChanged();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopWaiting();
        if (OverworldManager.Instance == null) return;
        OverworldManager.Instance.OnLandAdded -= KeepClear;
        OverworldManager.Instance.OnOriginLandChanged -= FollowLands;
        OverworldManager.Instance.OnOriginLandChanged -= OnOriginLandChanged;
    }

    /// <summary>Whoever flies on before anything is known begins where he is when it is.</summary>
    void OnOriginLandChanged()
    {
        StopWaiting();
        m_WaitingServerDataLand = OverworldManager.Instance!.CurrentLocationLand.Live()?.LandData;
        if (m_WaitingServerDataLand is { Biome: null }) m_WaitingServerDataLand.OnUpdated += OnLandDataUpdated;
        else
        {
            OverworldManager.Instance.OnOriginLandChanged -= OnOriginLandChanged;
            InitSpawn();
        }
    }

    void StopWaiting()
    {
        if (m_WaitingServerDataLand != null) m_WaitingServerDataLand.OnUpdated -= OnLandDataUpdated;
        m_WaitingServerDataLand = null;
    }

    void OnLandDataUpdated(Entity entity)
    {
        StopWaiting();
        OverworldManager.Instance!.OnOriginLandChanged -= OnOriginLandChanged;
        // The lands around it are known at the same time, but not yet all.
        CoroutineManager.DelayOneFrame(InitSpawn, owner: this);
    }

    /// <summary>After many tries those of earlier visits count as free, and then any land will do.</summary>
    static HexCell GetRandomExclusiveLandAtDist(OverworldManager map, HexCell origin, int distance)
    {
        var cell = origin;
        for (int i = 0; i < 2 * c_Tries; i++)
        {
            cell = GetRandomLandAtDist(origin, distance);
            if (!s_Elements.ContainsKey(cell) && map.GetLandFromIndex(cell) is { Biome: not ELandBiome.WATER }) break;
            if (i != c_Tries) continue;
            foreach (var (old, element) in s_Elements)
                if (element == null) s_Elements.Remove(old);
        }
        return cell;
    }

    /// <summary>Goes away from the origin at random.</summary>
    static HexCell GetRandomLandAtDist(HexCell origin, int distance)
    {
        var (cell, reached) = (origin, 0);
        for (int i = 1; i < c_Tries && reached < distance; i++)
            if (cell.Neighbor((EHexDirection)Lehmer.Range((int)EHexDirection.K, (int)EHexDirection.IJ + 1)) is { } next && origin.DistanceTo(next) is { } far && far > reached) (cell, reached) = (next, far);
        return cell;
    }

    /// <summary>Lands change their place behind a pentagon, and all of them where a new plane begins.</summary>
    void FollowLands()
    {
        bool isNewPlane = m_Master != H3Helper.MasterOriginIndex;
        m_Master = H3Helper.MasterOriginIndex;
        foreach (var (cell, element) in m_Own)
        {
            if (element == null) continue;
            if (OverworldManager.Instance!.GetLandFromIndex(cell) is { } land)
            {
                element.Position = land.Object.Position + new Vector3(0, c_HexHeight, 0);
                element.SetActive(true);
            }
            else if (isNewPlane) element.SetActive(false);
        }
    }

    void Clear(OverworldManager map, HexCell cell)
    {
        m_Cleared.Add(cell);
        if (map.GetLandFromIndex(cell) is { } land) land.HideBigElements(c_HideElementOfSize);
    }

    void KeepClear(Land land)
    {
        if (m_Cleared.Contains(land.H3Index)) land.HideBigElements(c_HideElementOfSize);
    }
}
