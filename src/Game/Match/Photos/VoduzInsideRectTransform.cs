using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Stage;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Match.Photos;

/// <summary>The player's avatar, seen where this area is: the camera goes to the part of the body that he works on, and he can turn it.</summary>
public sealed class VoduzInsideRectTransform : TQBehaviour, IPointerDown, IPointerUp, IDragBegin, IDrag
{
    const float c_CameraDistanceClose = 4, c_CameraDistanceFar = 7;

    /// <summary>Degrees for a drag across the whole screen.</summary>
    const float c_RotationSpeed = 300;

    /// <summary>How fast the spin ends, in parts of a second.</summary>
    const float c_InertialRotationStopSpeed = 3;

    /// <summary>Where its feet stand in the scene.</summary>
    [Setting] Vector3 m_Stand;

    SceneObject? m_VoduzModelRoot, m_CurrentAnchor;
    Quaternion m_CurrentAnchorRotation = Quaternion.Identity;
    float m_LastTurn, m_CurrentInertialRatio = 1;
    bool m_IsMouseDown, m_IsMoved;

    public AvatarSkin? VoduzSkin { get; private set; }

    /// <summary>All of it from afar, a part from near.</summary>
    public static float GetCameraDistance(EAvatarSkinBodyPart part) => part == EAvatarSkinBodyPart.None ? c_CameraDistanceFar : c_CameraDistanceClose;

    public void Initialize(EAvatarSkinBodyPart part, bool enabled)
    {
        var skin = FashionGameDataManager.Instance.GetAvatarSkin();
        if (!skin.IsValid("VoduzInsideRectTransform.m_VoduzData") || PawBrawlRessourcesHelper.LoadVoduzAvatarUI() is not { } template) return;
        m_VoduzModelRoot = template.Object.Copy(ScreenUIToWorld.Container, keepName: true);
        m_VoduzModelRoot.Position = m_Stand;
        VoduzSkin = m_VoduzModelRoot.Get<AvatarSkin>();
        if (VoduzSkin.IsValid("VoduzInsideRectTransform.m_VoduzSkin")) VoduzSkin!.SetSkinAndLoadAssets(skin);
        ChangeBodyPartFocus(part, instant: true);
        EnableGameObject(enabled);
        if (CameraManager.Camera is { } camera) m_VoduzModelRoot.Rotation = Angles.Facing((camera.Object.Position - m_VoduzModelRoot.Position) with { Y = 0 });
    }

    /// <summary>Its place in the model has the part's name. Without one the camera stays.</summary>
    public void ChangeBodyPartFocus(EAvatarSkinBodyPart part, bool instant)
    {
        if (m_VoduzModelRoot.Live()?.Find("Views")?.Find(part.ToString()) is not { } anchor) return;
        m_CurrentAnchor = anchor;
        var place = Get<Area>()!.WorldRect().Center / Visuals.Current.ScreenSize;
        CameraManager.ChangeViewportPositionForTarget(ECameraType.MainLobby2, place.X, 1 - place.Y, GetCameraDistance(part), instant);
        CameraManager.SwapCamera(ECameraType.MainLobby2, null, anchor, cut: true);
    }

    /// <param name="gesture">A trigger of its movements.</param>
    public void Act(string gesture) => VoduzSkin.Live()?.Object.GetBelow<Animator>().Live()?.SetTrigger(gesture);

    public void EnableGameObject(bool enable) => m_VoduzModelRoot.Live()?.SetActive(enable);

    public void Dispose()
    {
        CameraManager.SwapCamera(ECameraType.MainLobby1, cut: true);
        m_VoduzModelRoot.Live()?.Destroy();
        (m_VoduzModelRoot, m_CurrentAnchor) = (null, null);
    }

    /// <summary>Turns the place that the camera looks at towards a point of the picture, until <see cref="RevertAnchorRotation"/>.</summary>
    /// <param name="viewportPosition">0 to 1 from the left.</param>
    public void RotateAnchorTowardTarget(Vector2 viewportPosition)
    {
        if (m_CurrentAnchor.Live() is not { } anchor || CameraManager.Camera is not { } camera) return;
        m_CurrentAnchorRotation = anchor.Rotation;
        var angles = anchor.Rotation.ToAngles();
        anchor.Rotation = Angles.ToRotation(angles with { Y = ConvertRange(viewportPosition.X, 1, 0, angles.Y - camera.FieldOfView, angles.Y + camera.FieldOfView) });
    }

    public void RevertAnchorRotation()
    {
        if (m_CurrentAnchor.Live() is { } anchor) anchor.Rotation = m_CurrentAnchorRotation;
    }

    /// <summary>From a to b becomes from y0 to y1, and on beyond both ends.</summary>
    public static float ConvertRange(float x, float a, float b, float y0, float y1) => (x - a) / (b - a) * (y1 - y0) + y0;

    void IPointerDown.OnPointerDown(PointerEvent e) => (m_IsMouseDown, m_LastTurn) = (true, 0);
    void IPointerUp.OnPointerUp(PointerEvent e) => (m_IsMouseDown, m_CurrentInertialRatio) = (false, 0);
    void IDragBegin.OnDragBegin(PointerEvent e) { }

    void IDrag.OnDrag(PointerEvent e)
    {
        m_LastTurn = e.Delta.X / Visuals.Current.ScreenSize.X * c_RotationSpeed;
        m_IsMoved = true;
        Turn(m_LastTurn);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Held still, it stays where it is let go.
        if (m_IsMouseDown && !m_IsMoved) m_LastTurn = 0;
        m_IsMoved = false;
        if (m_IsMouseDown || m_CurrentInertialRatio >= 1) return;
        m_CurrentInertialRatio += c_InertialRotationStopSpeed * World.Clock.Delta;
        Turn(m_LastTurn * Math.Max(0, 1 - m_CurrentInertialRatio));
    }

    void Turn(float degrees)
    {
        if (m_VoduzModelRoot != null) m_VoduzModelRoot.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * Angles.ToRadians);
    }
}
