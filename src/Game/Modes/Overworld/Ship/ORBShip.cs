using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Modes.Overworld.Lands;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;

namespace PawBrawl.Modes.Overworld.Ship;

/// <summary>The player on the map: a saucer over his place, with its nose where he goes or looks.</summary>
public sealed class ORBShip : TQBehaviour
{
    const string c_Nobody = "???";

    /// <summary>It comes from another place rather than from the last one.</summary>
    const float c_Jump = 2;

    /// <summary>Glides to its place and heading.</summary>
    [Setting] bool m_SmoothMovement;

    /// <summary>From the ground of the land.</summary>
    [Setting] Vector3 m_Offset;

    /// <summary>Seconds until the camera goes along, and until the ship is gone.</summary>
    [Setting] float m_StartTransferCamDelay = 1, m_TransferCamDurationBeforeFade = 3.5f;

    Vector3 m_Destination;
    Animator? m_Animator;
    SceneObject? m_Saucer;
    float m_CompasAngleTarget, m_PrevCompasAngle;

    public static ORBShip? Instance { get; private set; }

    /// <summary>How fast it glides.</summary>
    public float Speed { get; set; } = 5;

    /// <summary>The heading of the last move. While it is set, the compass does not count.</summary>
    [NotSetting] public float? MoveCompasAngleTarget { get; set; }

    /// <summary>Leads into the land below.</summary>
    /// <param name="done">The ship is gone.</param>
    public void StartTransferAnim(Action done)
    {
        GpsController.DisableGps = true;
        ShowName(false);
        m_Animator.Live()?.SetTrigger("Transfer");
        new SoundEvent(EFmodEvent.Overworld_LeaveOrbtShip1).Play();
        CoroutineManager.Delay(m_StartTransferCamDelay, () =>
        {
            if (FindGameObject(out var target, "CamTransfertTarget")) CameraManager.SwapCamera(ECameraType.ORBShipTransfer, target, target, cut: false);
        }, owner: this);
        CoroutineManager.Delay(m_TransferCamDurationBeforeFade, done, owner: this);
    }

    public void ShowName(bool on) => FindGameObject(out _, "NamePlate", setActive: on, logError: false);

    /// <summary>For its flight, 0 while it hovers.</summary>
    public void ShowSpeed(float speed) => m_Animator.Live()?.SetNumber("Speed", speed);

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        if (FindGameObject(out var saucer, "Saucer")) (m_Saucer, m_Animator) = (saucer, saucer.Get<Animator>());
        if (FindComponent<Text>(out var name, "Username", logError: false)) name.Value = ClientPlayFabManager.IsLogged ? ClientPlayFabManager.PlayerProfile.DisplayName ?? c_Nobody : c_Nobody;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (ClientPlayFabManager.IsUserDataReady && FashionGameDataManager.Instance.GetAvatarSkin() is { } skin) Object.GetBelow<AvatarSkin>()?.SetSkinAndLoadAssets(skin);
        if (!OverworldManager.Instance.IsValid("OverworldManager")) return;
        var (gps, compas) = (OverworldManager.Instance.GPS, OverworldManager.Instance.Compas);
        gps.OnGPSChanged += OnGPSChanged;
        compas.OnCompasChanged += OnCompasChanged;
        // Both may have raised their events before this listened.
        OnGPSChanged(gps.LastLatitude, gps.LastLongitude);
        OnCompasChanged(m_PrevCompasAngle = compas.Angle);
        Object.LocalPosition = m_Destination + m_Offset;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var height = new Vector3(0, OverworldManager.Instance.Live()?.CurrentLocationLand.Live()?.Object.Position.Y ?? 0, 0);
        var target = m_Destination + m_Offset + height;
        float heading = MoveCompasAngleTarget ?? m_CompasAngleTarget;
        float step = m_SmoothMovement ? Math.Clamp(World.Clock.Delta * Speed, 0, 1) : 1;
        bool jumps = Vector3.Distance(Object.LocalPosition, target) > c_Jump;
        Object.LocalPosition = jumps ? target : Vector3.Lerp(Object.LocalPosition, target, step);
        m_PrevCompasAngle += MathF.IEEERemainder(heading - m_PrevCompasAngle, 360) * step;
        if (m_Saucer != null) m_Saucer.Rotation = Angles.Facing(H3Helper.CompasToOverworldDir(m_PrevCompasAngle));
    }

    protected override void OnDestroyed()
    {
        GpsController.DisableGps = false;
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
        if (OverworldManager.Instance == null) return;
        OverworldManager.Instance.GPS.OnGPSChanged -= OnGPSChanged;
        OverworldManager.Instance.Compas.OnCompasChanged -= OnCompasChanged;
    }

    void OnGPSChanged(double latitude, double longitude) => m_Destination = H3Helper.GPSToOverworldPos(latitude, longitude);
    void OnCompasChanged(float angle) => m_CompasAngleTarget = angle;
}
