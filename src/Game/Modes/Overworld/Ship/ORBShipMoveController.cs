using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Sound;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Match.Hud.Buttons;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Modes.Overworld.Lands;

namespace PawBrawl.Modes.Overworld.Ship;

/// <summary>Steers the ship: by stick and keys, or by itself to a land that was chosen.</summary>
public sealed class ORBShipMoveController : TQBehaviourPersistantSingleton<ORBShipMoveController>
{
    const string c_Velocity = "Velocity";

    /// <summary>Widths of a land a second.</summary>
    [Setting] float m_MoveSpeed = 0.25f;

    /// <summary>Seconds without a move after which the ship looks where the compass says.</summary>
    [Setting] float m_TimeBeforeLookingAtCompas = 1;

    /// <summary>So near is there.</summary>
    [Setting] float m_AutoStopDistance = 1;

    readonly float[] m_ORBShipMovement = new float[10];
    int m_ORBShipMovementPtr;
    VariableJoystick? m_Joystick;
    ORBShip? m_ORBShip;
    SoundInstance? m_ShipEngineSound;
    Vector3 m_LastPosition;
    double m_LastTimeMoved;

    /// <summary>Its land may be made anew while the ship is on its way.</summary>
    HexCell? m_Destination;

    bool m_AllowUserMovement = true;

    /// <summary>The ship is over the land that it was sent to.</summary>
    public static event Action<Land>? OnArrivedAtDestination;

    protected override bool IsPersitantAcrossScene => false;

    /// <summary>From then on stick and keys wait until it is there.</summary>
    public static void AskShipToMoveToLand(Land land)
    {
        if (IsInstanciated) Instance.m_Destination = land.H3Index;
    }

    /// <summary>The player flies where he likes: he neither chooses a land nor is on his way into one.</summary>
    public static bool IsFree => IsInstanciated && Instance is { m_AllowUserMovement: true, m_Destination: null };

    public static void SetAllowUserMovement(bool state)
    {
        if (IsInstanciated) Instance.m_AllowUserMovement = state;
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_Joystick = World.Scenes.Get<VariableJoystick>();
        m_Joystick.IsValid("ORBShipMoveController.m_Joystick");
        var device = Object.Add<DeviceWatch>();
        device.Changed += ShowStick;
        ShowStick(device.Current);
        m_ORBShip = Get<ORBShip>();
        m_ORBShip.IsValid("ORBShipMoveController.m_ORBShip");
        if (FmodAudioPlayer.IsInstanciated) m_ShipEngineSound = FmodAudioPlayer.Instance.PlaySound(EFmodEvent.Overworld_ShipEngine, release: false, parameterName: c_Velocity, paramValue: 0f);
        m_LastPosition = Object.Position;
    }

    /// <summary>Only for fingers.</summary>
    void ShowStick(EControlDevice device) => m_Joystick.Live()?.Object.SetActive(device == EControlDevice.Touch);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (GameManager.Instance.Live()?.GameEnd != EGameEnd.Count || OverworldManager.Instance == null || !OverworldPlayState.HasControl) return;
        if (m_Destination is { } cell) HandleAutoMove(OverworldManager.Instance, cell);
        else if (m_AllowUserMovement) HandleUserMove(OverworldManager.Instance);
    }

    protected override void OnFixedUpdate()
    {
        base.OnFixedUpdate();
        m_ORBShipMovement[m_ORBShipMovementPtr] = Vector3.Distance(m_LastPosition, Object.Position) / (float)World.Clock.FixedStep;
        m_ORBShipMovementPtr = (m_ORBShipMovementPtr + 1) % m_ORBShipMovement.Length;
        m_LastPosition = Object.Position;
        float speed = m_ORBShipMovement.Average();
        m_ShipEngineSound?.SetParameter(c_Velocity, speed);
        m_ORBShip.Live()?.ShowSpeed(speed);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_ShipEngineSound?.Stop();
        m_ShipEngineSound?.Release();
    }

    /// <param name="direction">On the ground; 1 is as fast as it goes.</param>
    void HandleMove(OverworldManager map, Vector2 direction)
    {
        if (m_ORBShip == null) return;
        if (direction == Vector2.Zero)
        {
            if (map.Compas.HasHeading && World.Clock.Time - m_LastTimeMoved > m_TimeBeforeLookingAtCompas) m_ORBShip.MoveCompasAngleTarget = null;
            return;
        }
        if (direction.LengthSquared() > 1) direction = Vector2.Normalize(direction);
        m_ORBShip.MoveCompasAngleTarget = H3Helper.OverworldDirToCompas(direction);
        if (World.Clock.Time - m_LastTimeMoved > m_TimeBeforeLookingAtCompas) new SoundEvent(EFmodEvent.Overworld_FlyingOrbShip1).Play();
        m_LastTimeMoved = World.Clock.Time;
        map.GPS.AddGPSOffset(H3Helper.SceneDirToGeoDir(direction * m_MoveSpeed * World.Clock.Delta, map.GPS.LastLatitude, map.GPS.LastLongitude));
    }

    void HandleUserMove(OverworldManager map) =>
        HandleMove(map, GroundPointer.Turn(World.Get<InputDevices>().LeftStick + (m_Joystick != null ? m_Joystick.Direction : Vector2.Zero)));

    void HandleAutoMove(OverworldManager map, HexCell destination)
    {
        var way = H3Helper.GetLandCoord(destination).XZ() - H3Helper.GPSToOverworldPos(map.GPS.LastLatitude, map.GPS.LastLongitude).XZ();
        if (way.Length() >= m_AutoStopDistance)
        {
            HandleMove(map, way.NormalizedSafe());
            return;
        }
        m_Destination = null;
        if (map.GetLandFromIndex(destination) is { } land) OnArrivedAtDestination?.Invoke(land);
    }
}
