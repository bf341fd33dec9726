using System.Numerics;
using PawBrawl.App.Boot;
using PawBrawl.Engine.Input;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Modes.Overworld.Ship;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>
/// Owns the map: keeps the lands around the player's cell in sight while he flies, and tells when he comes into another one.
/// </summary>
public sealed partial class OverworldManager : TQBehaviour
{
    const string c_Log = "Overworld";

    /// <summary>How large cells are, 0 to 15.</summary>
    [Setting] int m_Resolution = 7;

    /// <summary>Rings of lands around the player's own.</summary>
    [Setting] int m_VisibleNeighbourDist = 1;

    [Setting] LandGenerator? m_LandGenerator;

    /// <summary>Where somebody begins whose place nobody knows.</summary>
    [Setting] double m_FirstLatitude, m_FirstLongitude;

    /// <summary>Developers begin at this place, or in this cell if one is named.</summary>
    [Setting] bool m_OverrideGPS;
    [Setting] double m_OverrideGPSLat, m_OverrideGPSLon;
    [Setting] string m_LandIndex = "";

    [Setting] float m_UniformScale = 1;

    /// <summary>Is copied to each land when its notes are shown.</summary>
    [Setting] SceneObject? m_LandInfo;
    [Setting] bool m_ShowLandInfo;

    /// <summary>The player's cell is always at the plane's zero.</summary>
    [Setting] bool m_RelocateToOriginLand;

    readonly Dictionary<HexCell, Land> m_IdxToLand = [];
    int m_InternalResolution;

    /// <summary>The player is in another cell; its lands stand already.</summary>
    public event Action? OnOriginLandChanged;

    /// <summary>A land was made, or made anew because more is known of it.</summary>
    public event Action<Land>? OnLandAdded;

    /// <summary>The running map's, also while it is hidden.</summary>
    public static OverworldManager? Instance { get; private set; }

    public GpsController GPS { get; private set; } = null!;
    public CompasController Compas { get; private set; } = null!;

    /// <summary>The cell that the player is in; none before the first position.</summary>
    public HexCell? CurrentLocationLandIdx { get; private set; }

    public Land? CurrentLocationLand => CurrentLocationLandIdx is { } cell ? GetLandFromIndex(cell) : null;

    /// <summary>Everything that is seen of the map hangs below it.</summary>
    public SceneObject? OverworldRoot => IsDestroyed ? null : Object.Parent;

    public Land? GetLandFromIndex(HexCell index) => m_IdxToLand.GetValueOrDefault(index).Live();

    /// <summary>The one below a point of the plane; none beyond the last.</summary>
    public Land? GetLandAt(Vector2 place)
    {
        var land = m_IdxToLand.Values.Where(static land => land != null).MinBy(land => Vector2.DistanceSquared(land.Object.Position.XZ(), place)).Live();
        return land != null && Vector2.Distance(land.Object.Position.XZ(), place) < H3Helper.c_HexRatio * m_UniformScale ? land : null;
    }

    /// <summary>Goes back to the settings, or to the device's last position.</summary>
    public void GenerateOverworld()
    {
        if (!m_OverrideGPS) GenerateOverworld(GPS.LastLatitude, GPS.LastLongitude, m_Resolution);
        else if (HexCell.Parse(m_LandIndex) is { } cell)
        {
            m_InternalResolution = cell.Resolution;
            GPS.ForceGPSLocalisation(cell.Center.Latitude, cell.Center.Longitude);
        }
        else GPS.ForceGPSLocalisation(m_OverrideGPSLat, m_OverrideGPSLon);
    }

    /// <summary>Makes the cell at a place the player's. Within the same one nothing happens.</summary>
    public void GenerateOverworld(double latitude, double longitude, int resolution)
    {
        if (!m_LandGenerator.IsValid("OverworldManager.m_LandGenerator")) return;
        m_InternalResolution = resolution;
        var player = new GeoCoord(latitude, longitude);
        var cell = HexCell.At(player, resolution);
        if (cell == CurrentLocationLandIdx) return;
        CurrentLocationLandIdx = cell;
        // One ring more: whoever stands at the edge can be looked up all the same.
        H3Helper.Init(cell, player, m_RelocateToOriginLand, m_VisibleNeighbourDist + 1);
        TQLog.Log(c_Log, string.Create(System.Globalization.CultureInfo.InvariantCulture, $"Origin cell {cell}: ({latitude},{longitude})"));
        if (cell.IsPentagon) TQLog.Warning("Origin cell is a pentagon");
        GenerateOverworldAroundOriginCell(cell);
        OnOriginLandChanged?.Invoke();
    }

    /// <summary>To the next cell in a direction of the grid.</summary>
    public void MoveToCellAtDirection(EHexDirection direction)
    {
        if (CurrentLocationLandIdx?.Neighbor(direction)?.Center is { } next) GPS.AddGPSOffset((next.Latitude - GPS.LastLatitude, next.Longitude - GPS.LastLongitude));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        m_InternalResolution = m_Resolution;
        GPS = new() { FirstPlace = (m_FirstLatitude, m_FirstLongitude) };
        GPS.OnGPSChanged += OnGPSChanged;
        GPS.OnGPSTeleport += OnGPSTeleport;
        // Initialize raises the events above, so it comes after them.
        ComponentContainer.AddExistingTQComponent(GPS).Initialize();
        Compas = ComponentContainer.AddTQComponent<CompasController>();
        if (m_OverrideGPS) GenerateOverworld();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!Main.CanCheatGame()) return;
        var keys = World.Get<InputDevices>();
        if (keys.WentDown(EKey.UpArrow)) MoveToCellAtDirection(EHexDirection.IJ);
        if (keys.WentDown(EKey.DownArrow)) MoveToCellAtDirection(EHexDirection.K);
        if (keys.WentDown(EKey.RightArrow)) MoveToCellAtDirection(EHexDirection.I);
        if (keys.WentDown(EKey.LeftArrow)) MoveToCellAtDirection(EHexDirection.JK);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var land in m_IdxToLand.Values) land.LandData.OnUpdated -= OnLandUpdated;
        if (!ReferenceEquals(Instance, this)) return;
        Instance = null;
        H3Helper.Reset();
    }

    void OnGPSChanged(double latitude, double longitude) => GenerateOverworld(latitude, longitude, m_InternalResolution);

    void OnGPSTeleport()
    {
        H3Helper.Reset();
        CurrentLocationLandIdx = null;
        ClearLands();
    }
}
