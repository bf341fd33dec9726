using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Match.Fighters;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>The inside of a building. Who walks back to its exit leaves it.</summary>
public class Facility : TQBehaviour
{
    const string c_Sun = "Directional Light";
    const float c_ExitRadius = 3, c_CameraDistance = 13, c_DrawsBack = 1.5f;

    /// <summary>How far from the middle the camera follows.</summary>
    static readonly Vector2 s_CameraLimit = new(4.5f, 5);

    SceneObject m_EntryPoint = null!, m_Exit = null!, m_CameraTarget = null!;
    VoduzManager? m_Voduz;
    SceneObject? m_OutDoorLight;
    bool m_Exited, m_FocusTarget;

    /// <summary>The player is in one.</summary>
    public static bool InsideFacility { get => AnimationMoveEventListener.IsInside; private set => AnimationMoveEventListener.IsInside = value; }

    /// <summary>Whose place it is.</summary>
    public virtual void LoadData(string id) { }

    public void TeleportInside(VoduzManager voduz)
    {
        if (m_EntryPoint == null) return;
        m_Voduz = voduz;
        voduz.Object.Place(m_EntryPoint.Position, m_EntryPoint.Rotation);
        voduz.VoduzBuddies.Live()?.Desactivate();
        FocusCamera(cut: true);
        SwitchDirectionnalLight(false);
    }

    protected void FocusCamera(bool cut = false)
    {
        m_FocusTarget = true;
        UpdateCamera();
        CameraManager.SwapCamera(ECameraType.Facility, null, m_CameraTarget, cut);
    }

    protected void StopFocusCamera() => m_FocusTarget = false;

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_EntryPoint, "EntryPoint");
        FindGameObject(out m_Exit, "Exit");
        m_CameraTarget = new SceneObject("CameraTarget", Object);
        InsideFacility = true;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Exited || m_Exit == null || m_Voduz.Live() is not { } voduz || Vector3.Distance(m_Exit.Position, voduz.Object.Position) >= c_ExitRadius) return;
        m_Exited = true;
        VoduzManager.FireFacilityEnd();
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (m_FocusTarget) UpdateCamera();
    }

    /// <summary>However the visit ends.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        InsideFacility = false;
        SwitchDirectionnalLight(true);
        m_Voduz.Live()?.VoduzBuddies.Live()?.Activate();
    }

    /// <summary>The land's sun does not shine in here.</summary>
    void SwitchDirectionnalLight(bool on)
    {
        if (m_OutDoorLight == null) m_OutDoorLight = World.Scenes.Find(c_Sun);
        m_OutDoorLight.Live()?.SetActive(on);
    }

    void UpdateCamera()
    {
        if (m_Voduz.Live() is not { } voduz) return;
        var (at, middle) = (voduz.Object.Position, Object.Position);
        if (CameraManager.CurrentVirtualCam.Live()?.Get<CameraFraming>() is { } framing) framing.CameraDistance = c_CameraDistance + c_DrawsBack * Math.Abs(at.X - m_CameraTarget.Position.X);
        m_CameraTarget.Position = new Vector3(
            middle.X + Math.Clamp(at.X - middle.X, -s_CameraLimit.X, s_CameraLimit.X), at.Y, middle.Z + Math.Clamp(at.Z - middle.Z, -s_CameraLimit.Y, s_CameraLimit.Y));
    }
}
