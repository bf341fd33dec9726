/*
 * Finds the main, interface and model cameras below this object and chooses between virtual
 * cameras by priority. Shots come from this object at creation and from a scene when it reports
 * its container; they share one dictionary by type, and those of scenes leave it when a scene
 * unloads. A swap raises the new shot to the top priority, lowers the one before and, on request
 * or without a former shot, cuts. Static members work through the registered instance and mostly
 * do nothing without it.
 */
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Services.Input;

namespace PawBrawl.App.Cameras;

/// <summary>
/// The game's cameras, which outlive all scenes. Each shot is a virtual camera named after its type with "Cam" at the end,
/// either below this object or in the scene; to swap means to raise one of them.
/// </summary>
public sealed partial class CameraManager : TQBehaviourManager<CameraManager>
{
    const string c_CamSuffix = "Cam";
    const int c_MinPriority = 0, c_MaxPriority = 100;

    /// <summary>
    /// FetchCamera takes these layers out of the main camera's culling mask.
    /// </summary>
    static readonly string[] s_IgnoreLayers = ["UI", "PhotoBooth", MeshRendererManager.c_Layer];
    static CameraManager? s_Instance;
    static Camera? s_Camera;

    readonly Dictionary<ECameraType, VirtualCamera> m_CamTypeToVirtualCam = [];
    readonly List<ECameraType> m_CurrentCamerasSceneTypes = [];
    /// <summary>
    /// The shot that is wanted. A new level can change it without a swap, so until the next one it
    /// may differ from m_RaisedCameraType.
    /// </summary>
    ECameraType m_CameraType = ECameraType.Count;

    /// <summary>The shot whose priority is up.</summary>
    ECameraType? m_RaisedCameraType;

    public static event Action<Camera?>? OnCameraChanged;
    public static event Action<Camera?>? OnUICameraChanged;
    public static event Action<VirtualCamera>? OnVirtualCameraChanged;

    /// <summary>The game's camera stands where it will be drawn from in this frame.</summary>
    public static event Action<Camera>? OnCameraUpdated;

    /// <summary>Also there without a manager, as long as anything is drawn.</summary>
    public static Camera? Camera => s_Camera != null ? s_Camera : Visuals.Current.MainCamera;
    public static Camera? UICamera { get; private set; }

    /// <summary>Draws single models for the interface, on request.</summary>
    public static Camera? MeshRendererCamera { get; private set; }

    /// <summary>
    /// Goes by the wanted shot, not the raised one, and logs an error if that type has no camera.
    /// </summary>
    public static VirtualCamera? CurrentVirtualCam => s_Instance.Live()?.GetVirtualCamera(s_Instance!.m_CameraType);

    public CameraBrain? Brain { get; private set; }

    /// <param name="cut">Without a way from the old shot to the new one.</param>
    public static void SwapCamera(ECameraType type, bool cut) => s_Instance.Live()?.SwapToNextCamera(type, cut);

    /// <summary>
    /// Targets are assigned before the swap, so that a cut snaps to the new target and not the old
    /// one.
    /// </summary>
    public static void SwapCamera(ECameraType type, SceneObject? lookAt, SceneObject? follow, bool cut)
    {
        s_Instance.Live()?.AssignTargetToCamera(type, lookAt, follow);
        SwapCamera(type, cut);
    }

    /// <summary>Where in the picture a shot keeps its target, 0 to 1 from the upper left, and how far from the camera.</summary>
    /// <param name="instant">At once instead of gliding there.</param>
    public static void ChangeViewportPositionForTarget(ECameraType type, float screenX, float screenY, float distance, bool instant) =>
        s_Instance.Live()?.ChangeScreenPosition(type, screenX, screenY, distance, instant);

    /// <summary>
    /// Asks without logging an error, unlike GetVirtualCamera.
    /// </summary>
    public static bool HasShot(ECameraType type) => s_Instance.Live()?.m_CamTypeToVirtualCam.GetValueOrDefault(type) is { IsDestroyed: false };

    /// <summary>
    /// Null and Count mean no shot and give null quietly; a real type without a camera is also
    /// logged.
    /// </summary>
    public VirtualCamera? GetVirtualCamera(ECameraType? type)
    {
        if (type is null or ECameraType.Count) return null;
        if (m_CamTypeToVirtualCam.TryGetValue(type.Value, out var camera) && camera != null) return camera;
        TQLog.Error($"CameraController.GetVirtualCamera - camera not found: {type}");
        return null;
    }

    /// <summary>
    /// Both targets are replaced together, so a null clears that target instead of keeping it.
    /// </summary>
    public void AssignTargetToCamera(ECameraType type, SceneObject? lookAt, SceneObject? follow)
    {
        if (GetVirtualCamera(type) is { } camera) (camera.LookAt, camera.Follow) = (lookAt, follow);
    }

    public void CleanCameraTarget(ECameraType type) => AssignTargetToCamera(type, null, null);

    /// <summary>For scenes with a camera of their own and no manager: what floats over the world follows it too.</summary>
    public static void TellUpdatesOf(CameraBrain brain) => brain.Updated += static camera => OnCameraUpdated?.Invoke(camera);

    /// <summary>Whether bodies in the world hear of pointers.</summary>
    public void EnablePhysicsRaycaster() => SwitchPhysicsRaycaster(true);
    public void DisablePhysicsRaycaster() => SwitchPhysicsRaycaster(false);

    protected override void OnCreate()
    {
        base.OnCreate();
        // A second manager stops here, before it can take over the static fields or subscribe.
        if (!IsRegistered) return;
        s_Instance = this;
        SetVirtualCams(Object, isBase: true);
        LevelDesignRSD.OnSetCurrentLevel += TakeLevelCamera;
        FetchCamera();
        Scenes.BaseSceneManager.OnVirtualCamReady += TakeSceneCameras;
        World.Scenes.Unloaded += OnSceneUnloaded;
        // With the type still at Count this returns at once, and the first real swap comes from
        // outside.
        SwapToNextCamera(m_CameraType, false);
    }

    protected override void OnUpdate()
    {
        Uninput.Instance.Update();
        UpdateShake();
        base.OnUpdate();
    }

    protected override void OnDestroyed()
    {
        // Read before base.OnDestroyed, which may end the registration. A manager that was never
        // registered must not clear the static cameras of the living one.
        bool wasRegistered = IsRegistered;
        base.OnDestroyed();
        if (!wasRegistered) return;
        LevelDesignRSD.OnSetCurrentLevel -= TakeLevelCamera;
        Scenes.BaseSceneManager.OnVirtualCamReady -= TakeSceneCameras;
        World.Scenes.Unloaded -= OnSceneUnloaded;
        (s_Instance, s_Camera, UICamera, MeshRendererCamera) = (null, null, null, null);
    }

    void FetchCamera()
    {
        s_Camera = Object.GetBelow<Camera>();
        if (s_Camera.IsValid("Camera"))
        {
            // Clears only the named bits: a mask of 1110 without 0100 leaves 1010.
            s_Camera.CullingMask &= ~World.Layers.Mask(s_IgnoreLayers);
            m_ImpulseSource = s_Camera.Get<ImpulseSource>();
            // Without this component Shake does nothing.
            m_ImpulseSource.IsValid("ImpulseSource");
            Brain = s_Camera.Get<CameraBrain>();
            if (Brain.IsValid("CameraBrain")) TellUpdatesOf(Brain);
        }
        if (FindComponent<Camera>(out var ui, "UICamera")) UICamera = ui;
        if (FindComponent<Camera>(out var models, "MeshRendererCamera"))
        {
            MeshRendererCamera = models;
            // Kept off, so it draws nothing until someone asks for a picture.
            models.Enabled = false;
        }
        // Both are told even when a camera was not found, and then get null. The properties are
        // already set, so listeners can read them.
        OnCameraChanged?.Invoke(s_Camera);
        OnUICameraChanged?.Invoke(UICamera);
    }

    static void SwitchPhysicsRaycaster(bool enabled)
    {
        if (s_Camera.Live()?.Get<PhysicsRaycaster>() is { } raycaster) raycaster.Enabled = enabled;
        else TQLog.Warning("No PhysicsRaycaster on the Camera");
    }

    void TakeSceneCameras(SceneObject container) => SetVirtualCams(container, isBase: false);

    /// <summary>
    /// Base shots stay for the manager's life; those of a scene are also noted in
    /// m_CurrentCamerasSceneTypes, so that OnSceneUnloaded can take them out.
    /// </summary>
    void SetVirtualCams(SceneObject container, bool isBase)
    {
        foreach (var camera in container.GetAll<VirtualCamera>())
        {
            var type = GetMatchingCameraTypeFromVCamName(camera.Name);
            if (type == ECameraType.Count)
            {
                TQLog.Error("Can't find the matching camera type of the virtual camera: " + camera.Name);
                continue;
            }
            // Done before the check for duplicates, so a camera that is turned down does not
            // compete with the raised shot either.
            camera.Priority = c_MinPriority;
            // The first camera of a type wins; a scene cannot replace a base shot.
            if (!m_CamTypeToVirtualCam.TryAdd(type, camera)) TQLog.Error($"Camera {camera.Name} was already added to the dictionnary");
            else if (!isBase) m_CurrentCamerasSceneTypes.Add(type);
        }
    }

    static ECameraType GetMatchingCameraTypeFromVCamName(string name)
    {
        // Compares exact names, case included: Static fits only "StaticCam". New types must lie
        // between Static and Count to be found.
        for (var type = ECameraType.Static; type < ECameraType.Count; type++)
            if (name == type + c_CamSuffix) return type;
        return ECameraType.Count;
    }

    /// <summary>The first shot of a scene always cuts.</summary>
    void SwapToNextCamera(ECameraType next, bool cut)
    {
        // An unknown shot changes nothing, so the old one stays up.
        if (GetVirtualCamera(next) is not { } camera) return;
        var before = m_RaisedCameraType;
        m_CameraType = next;
        m_RaisedCameraType = next;
        camera.Priority = c_MaxPriority;
        // Swapping to the shot that is already up neither cuts nor tells the listeners.
        if (before == next) return;
        // From A to B, B is now at 100 and A goes to 0. After an unload the former shot is null,
        // which forces the cut below.
        var last = before != null ? m_CamTypeToVirtualCam.GetValueOrDefault(before.Value).Live() : null;
        if (last != null) last.Priority = c_MinPriority;
        if (last == null || cut) CutBlendTransition(camera);
        OnVirtualCameraChanged?.Invoke(camera);
    }

    /// <summary>
    /// The brain is off while the main camera is put in place and the shot snaps to its target, so
    /// it cannot steer the camera in between. Brain was fetched from s_Camera, so that is not null
    /// here.
    /// </summary>
    void CutBlendTransition(VirtualCamera camera)
    {
        if (Brain == null) return;
        Brain.Enabled = false;
        s_Camera!.Object.Position = camera.Object.Position;
        camera.Snap();
        Brain.Enabled = true;
    }

    void ChangeScreenPosition(ECameraType type, float screenX, float screenY, float distance, bool instant)
    {
        // A shot without CameraFraming is left as it is.
        if (GetVirtualCamera(type) is not { } camera || camera.Get<CameraFraming>() is not { } framing) return;
        (framing.ScreenX, framing.ScreenY, framing.CameraDistance) = (screenX, screenY, distance);
        if (instant) framing.Snap();
    }

    /// <summary>The level's own shot, for the next swap.</summary>
    void TakeLevelCamera() => m_CameraType = LevelDesignRSD.CurrentLevel?.Camera ?? m_CameraType;

    /// <summary>
    /// Frees the types of the scene's shots, so that the next scene can register its own under
    /// them. Base shots are not in this list and stay.
    /// </summary>
    void OnSceneUnloaded(Scene scene)
    {
        foreach (var type in m_CurrentCamerasSceneTypes)
        {
            if (!m_CamTypeToVirtualCam.Remove(type, out var camera)) continue;
            if (camera != null) camera.Priority = c_MinPriority;
            // Forgetting the raised shot makes the next swap a cut, as there is nothing left to
            // glide from.
            if (m_RaisedCameraType == type) m_RaisedCameraType = null;
        }
        m_CurrentCamerasSceneTypes.Clear();
    }
}
