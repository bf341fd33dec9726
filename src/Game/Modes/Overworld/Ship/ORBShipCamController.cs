using System.Numerics;
using PawBrawl.App.Boot;
using PawBrawl.App.Cameras;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Engine.Input;
using PawBrawl.Modes.Overworld.Lands;
using PawBrawl.Services.Input;

namespace PawBrawl.Modes.Overworld.Ship;

/// <summary>
/// What the camera turns around: it looks where the device does, or is turned by one finger where no device tells. Two fingers or
/// the wheel go nearer and farther.
/// </summary>
public sealed class ORBShipCamController : TQBehaviourPersistantSingleton<ORBShipCamController>
{
    const float c_HorizontalDetection = 100, c_TallScreen = 2400, c_WideScreen = 1080, c_WheelNotch = 0.1f, c_CenterSpeed = 6;
    const int c_NoFinger = -1;

    [Setting] float m_RotationSpeed = 0.25f;

    /// <summary>Of the camera.</summary>
    [Setting] float m_MinZoomDist = 1, m_MaxZoomDist = 2;

    [Setting] float m_StartZoomRatio = 0.5f;

    /// <summary>A pixel's worth.</summary>
    [Setting] float m_ZoomInputSensitivity = 0.001f;

    [Setting] float m_CompasSmoothSpeed = 5;

    /// <summary>From here the lands around the ship are seen from above.</summary>
    [Setting] Vector3 m_RaisedOffset = new(0, 2.25f, 1.75f);

    /// <summary>The map is small: things stand close before the camera.</summary>
    [Setting] float m_Near = 0.05f;

    readonly List<Uninput.STouch> m_Fingers = [];
    CameraOrbit? m_CamTransposer;
    Vector3 m_CamTransposerFollowOffsetDir;
    float m_NearBefore;
    int m_CurrentFingerId = c_NoFinger;
    bool? m_CamLookAtGps;

    /// <summary>Gets 0 for near to 1 for far.</summary>
    public event Action<float>? OnZoomChanged;

    public float CurrentZoomRatio { get; private set; }

    /// <summary>Degrees that the camera is turned by.</summary>
    public float Heading { get; private set; }

    /// <summary>Looks down, whatever the zoom.</summary>
    [NotSetting]
    public bool IsRaised
    {
        get;
        set
        {
            field = value;
            UpdateZoom();
        }
    }

    protected override bool IsPersitantAcrossScene => false;

    bool LooksAtCompass => m_CamLookAtGps ?? OverworldManager.Instance.Live()?.Compas.HasHeading == true;

    /// <summary>Gives the picture back to the ship.</summary>
    public void FocusCam() => CameraManager.SwapCamera(ECameraType.ORBShipTarget, Object, Object, cut: false);

    public void AddZoom(float delta) => SetZoom(CurrentZoomRatio + delta);

    public void SetZoom(float ratio)
    {
        ratio = Math.Clamp(ratio, 0, 1);
        if (ratio == CurrentZoomRatio) return;
        CurrentZoomRatio = ratio;
        UpdateZoom();
        OnZoomChanged?.Invoke(ratio);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (CameraManager.Camera is { } camera) (m_NearBefore, camera.Near) = (camera.Near, m_Near);
        FocusCam();
        m_CamTransposer = CameraManager.CurrentVirtualCam.Live()?.Get<CameraOrbit>();
        if (m_CamTransposer != null) m_CamTransposerFollowOffsetDir = Vector3.Normalize(m_CamTransposer.FollowOffset);
        if (OverworldManager.Instance != null) Heading = OverworldManager.Instance.Compas.Angle;
        SetZoom(m_StartZoomRatio);
        Turn();
        CameraManager.CurrentVirtualCam.Live()?.Snap();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (GameManager.Instance.Live()?.GameEnd != EGameEnd.Count || OverworldManager.Instance == null) return;
        if (Main.CanCheatGame() && World.Get<InputDevices>().WentDown(EKey.O)) m_CamLookAtGps = !LooksAtCompass;
        // The thumb on the stick neither turns nor zooms.
        m_Fingers.Clear();
        if (OverworldPlayState.HasControl)
            foreach (ref readonly var touch in Uninput.Touches)
                if (!touch.IsInvalid) m_Fingers.Add(touch);
        if (LooksAtCompass) Heading += MathF.IEEERemainder(OverworldManager.Instance.Compas.Angle - Heading, 360) * Math.Clamp(World.Clock.Delta * m_CompasSmoothSpeed, 0, 1);
        else HandleTouchRotateCam();
        if (OverworldPlayState.HasControl) HandleTouchZoomCam();
        Turn();
        Center();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_NearBefore > 0 && CameraManager.Camera is { } camera) camera.Near = m_NearBefore;
    }

    void UpdateZoom()
    {
        if (m_CamTransposer == null) return;
        float ratio = CurrentZoomRatio;
        m_CamTransposer.FollowOffset = IsRaised ? m_RaisedOffset : m_CamTransposerFollowOffsetDir * float.Lerp(m_MinZoomDist, m_MaxZoomDist, ratio * ratio * (3 - 2 * ratio));
    }

    /// <summary>The camera stands behind whoever looks where this object does.</summary>
    void Turn()
    {
        var forward = H3Helper.CompasToOverworldDir(Heading);
        Object.Rotation = Angles.Facing(forward);
        if (m_CamTransposer != null) m_CamTransposer.Heading = MathF.Atan2(-forward.X, -forward.Z) * Angles.ToDegrees;
    }

    /// <summary>From above, the lands to choose among are in the middle, not the ship at the edge of one.</summary>
    void Center()
    {
        if (Object.Parent is not { } ship) return;
        var middle = IsRaised && OverworldManager.Instance.Live()?.CurrentLocationLand.Live() is { } land ? (land.Object.Position - ship.Position) with { Y = 0 } : Vector3.Zero;
        Object.LocalPosition = Vector3.Lerp(Object.LocalPosition, middle, Math.Clamp(World.Clock.Delta * c_CenterSpeed, 0, 1));
    }

    /// <summary>The land goes along with the finger: around the ship, so on its other side it goes the other way.</summary>
    void HandleTouchRotateCam()
    {
        if (m_Fingers.Count != 1)
        {
            m_CurrentFingerId = c_NoFinger;
            return;
        }
        var touch = m_Fingers[0];
        if (m_CurrentFingerId == c_NoFinger && touch.Phase is Uninput.EPhase.Began or Uninput.EPhase.Stationary or Uninput.EPhase.Moved) m_CurrentFingerId = touch.FingerID;
        if (touch.FingerID != m_CurrentFingerId) return;
        if (touch.Phase == Uninput.EPhase.Leave) m_CurrentFingerId = c_NoFinger;
        if (touch.Phase != Uninput.EPhase.Moved || CameraManager.Camera is not { } camera) return;
        var screen = Visuals.Current.ScreenSize;
        var seen = camera.WorldToViewport(Object.Position);
        var ship = new Vector2(seen.X, seen.Y) * screen;
        float moved = MathF.Abs(touch.Position.Y - ship.Y) < screen.Y / c_TallScreen * c_HorizontalDetection
            ? touch.DeltaPosition.Y * (touch.Position.X > ship.X ? -1 : 1)
            : touch.DeltaPosition.X * (touch.Position.Y < ship.Y ? -1 : 1);
        Heading -= c_WideScreen / screen.X * m_RotationSpeed * moved;
    }

    void HandleTouchZoomCam()
    {
        if (m_Fingers.Count == 2)
        {
            var (one, other) = (m_Fingers[0], m_Fingers[1]);
            float spread = Vector2.Distance(one.Position, other.Position) - Vector2.Distance(one.Position - one.DeltaPosition, other.Position - other.DeltaPosition);
            var screen = Visuals.Current.ScreenSize;
            AddZoom(-m_ZoomInputSensitivity * MathF.Min(screen.X, screen.Y) / c_WideScreen * spread);
        }
        AddZoom(World.Get<InputDevices>().Wheel * c_WheelNotch);
    }
}
