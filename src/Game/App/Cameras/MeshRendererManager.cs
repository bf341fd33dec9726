using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Looks;

namespace PawBrawl.App.Cameras;

/// <summary>
/// Shows models before a menu's background: a camera of their own draws them into one picture as large as the screen, which areas of
/// the interface display. It works only while there are models.
/// </summary>
public sealed class MeshRendererManager : TQBehaviourManager<MeshRendererManager>
{
    public const string c_Layer = "Mesh3DUI";
    const string c_RawImage = "RawMeshImage";
    const float c_FieldOfView = 16;

    /// <summary>Shimmers through where a model ends.</summary>
    static readonly Color s_Edge = Color.Parse("22364E00");

    readonly List<SceneObject> m_RenderedMeshList = [];
    readonly List<RawImage> m_Displays = [];
    TargetTexture? m_RenderTexture;

    /// <summary>Made when it is asked for, as large as the screen is then.</summary>
    public TargetTexture RenderTexture
    {
        get
        {
            if (m_RenderTexture != null) return m_RenderTexture;
            m_RenderTexture = new(PictureSize.Width, PictureSize.Height);
            if (CameraManager.MeshRendererCamera.Live() is { } camera) SetUp(camera, m_RenderTexture);
            return m_RenderTexture;
        }
    }

    static (int Width, int Height) PictureSize => (Math.Max(1, (int)Visuals.Current.ScreenSize.X), Math.Max(1, (int)Visuals.Current.ScreenSize.Y));

    /// <summary>The model is seen there from now on, and nowhere else.</summary>
    public void RenderGameObjectByRenderTexture(SceneObject? model)
    {
        if (model == null) return;
        model.SetLayer(World.Layers.Find(c_Layer));
        if (model.Get<ScreenUIToWorldObject>() is { } placed) placed.Eye = CameraManager.MeshRendererCamera;
        NotifyAddMeshRenderer(model);
    }

    public void NotifyAddMeshRenderer(SceneObject model)
    {
        if (!m_RenderedMeshList.Contains(model)) m_RenderedMeshList.Add(model);
        UpdateCameraRenderer();
    }

    public void NotifyRemoveMeshRenderer(SceneObject model)
    {
        m_RenderedMeshList.Remove(model);
        UpdateCameraRenderer();
    }

    public void ClearGameObjectRendered()
    {
        m_RenderedMeshList.Clear();
        UpdateCameraRenderer();
    }

    public static void EnableMeshRendererCamera(bool enable)
    {
        if (CameraManager.MeshRendererCamera.Live() is { } camera) camera.Enabled = enable;
    }

    /// <summary>It shows the picture, at its own size, from now on.</summary>
    public void SetRawImage(SceneObject? display)
    {
        if (display == null) return;
        var image = display.GetOrAdd<RawImage>();
        image.CatchesPointer = false;
        image.Texture = RenderTexture;
        if (m_Displays.Contains(image)) return;
        m_Displays.Add(image);
        display.GetOrAdd<RectTransformEvent>().OnDimensionsChanged += Renew;
    }

    /// <summary>All over an area.</summary>
    public void CreateRawImage(SceneObject? parent)
    {
        if (parent == null) return;
        var display = new SceneObject(c_RawImage, parent) { LocalPosition = Vector3.Zero };
        var area = display.GetOrAdd<Area>();
        (area.AnchorMin, area.AnchorMax, area.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        SetRawImage(display);
    }

    public void UpdateRawImage(SceneObject root)
    {
        if (root.GetBelow<RawImage>() is { } image) image.Texture = RenderTexture;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Uninput.OnScreenResolutionChanged += Renew;
    }

    protected override void OnDestroyed()
    {
        Uninput.OnScreenResolutionChanged -= Renew;
        ReleaseTexture();
        base.OnDestroyed();
    }

    /// <summary>Its models stand in the same light in every menu.</summary>
    static void SetUp(Camera camera, TargetTexture picture)
    {
        (camera.Target, camera.FieldOfView, camera.CullingMask) = (picture, c_FieldOfView, World.Layers.Mask(c_Layer));
        (camera.Clear, camera.Background) = (EClear.Color, s_Edge);
        (camera.Sun, camera.Lighting) = (camera.Object.GetBelow<Light>(), LightingSettingsHelper.Neutral);
    }

    void UpdateCameraRenderer()
    {
        EnableMeshRendererCamera(m_RenderedMeshList.Count > 0);
        if (m_RenderedMeshList.Count == 0) ReleaseTexture();
    }

    /// <summary>A window of the same shape leaves all areas as they are, but has other pixels.</summary>
    void Renew()
    {
        if (this == null) return;
        if (m_RenderTexture is { } picture && (picture.Width, picture.Height) != PictureSize) ReleaseTexture();
        m_Displays.RemoveAll(static image => image == null);
        foreach (var image in m_Displays) image.Texture = RenderTexture;
    }

    void ReleaseTexture()
    {
        if (CameraManager.MeshRendererCamera.Live() is { } camera && camera.Target == m_RenderTexture) camera.Target = null;
        m_RenderTexture.Live()?.Release();
        m_RenderTexture = null;
    }
}
