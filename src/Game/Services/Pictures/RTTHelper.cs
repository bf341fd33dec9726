using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Pictures;

namespace PawBrawl.Services.Pictures;

/// <summary>
/// Lets all cameras draw into a picture of the screen's size and shows that picture instead, pixel by pixel. Waits for its
/// first user.
/// </summary>
public sealed class RTTHelper : TQBehaviour
{
    public const int c_RTTLayer = 31;

    const uint c_OtherLayers = ~(1u << c_RTTLayer);
    const float c_QuadSize = 100;

    Camera m_RTTCamera = null!;
    TargetTexture m_RenderTexture = null!;
    PictureRenderer m_QuadRenderer = null!;

    /// <summary>What the view is shown with; plain when it is not given beforehand.</summary>
    public Material? Material { get; set; }

    /// <summary>Off at first.</summary>
    public bool Active { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        CreateRTTCamera();
        CreateRenderTexture();
        CreateMaterial();
        CreateMeshRenderer();
        AdjustQuadTransform();
        Activate(false);
    }

    protected override void OnDestroyed()
    {
        if (Active) Activate(false);
        m_RenderTexture.Release();
        base.OnDestroyed();
    }

    public void Toggle() => Activate(!Active);

    /// <summary>
    /// Cameras that come later draw to the screen, and those with a picture of their own are left alone. All others see every
    /// other layer from then on.
    /// </summary>
    public void Activate(bool on)
    {
        foreach (var camera in Visuals.Current.Cameras)
        {
            if (camera == m_RTTCamera || camera.Target != null && camera.Target != m_RenderTexture) continue;
            camera.Target = on ? m_RenderTexture : null;
            camera.CullingMask = camera.CullingMask == uint.MaxValue ? c_OtherLayers : camera.CullingMask | c_OtherLayers;
        }
        m_QuadRenderer.Object.SetActive(on);
        m_RTTCamera.Object.SetActive(on);
        Visuals.Current.ScreenPicture = on ? m_RenderTexture : null;
        Active = on;
    }

    void CreateRTTCamera() => m_RTTCamera = new SceneObject("RTTCamera", Object).Add<Camera>(camera =>
        (camera.Orthographic, camera.Clear, camera.CullingMask) = (true, EClear.Depth, 1u << c_RTTLayer));

    void CreateRenderTexture()
    {
        var size = Visuals.Current.ScreenSize;
        m_RenderTexture = new TargetTexture((int)size.X, (int)size.Y) { Filter = ETextureFilter.Nearest };
    }

    void CreateMaterial()
    {
        if (Material == null) Material = new Material { Name = "RTTMaterial", Shader = "Unlit/Texture" };
        Material.SetTexture("_MainTex", m_RenderTexture);
    }

    void CreateMeshRenderer()
    {
        const float c_Half = .5f;
        var quad = new SceneObject("RTTQuad", Object) { Layer = c_RTTLayer };
        // Whoever looks along +z has +x on the left.
        m_QuadRenderer = quad.Add<PictureRenderer>(r => (r.SharedMesh, r.SharedMaterials) =
            (MeshCreator.CreateQuad(new(c_Half, -c_Half, 0), new(-c_Half, -c_Half, 0), new(-c_Half, c_Half, 0), new(c_Half, c_Half, 0)), [Material!]));
    }

    /// <summary>Once: a window that becomes wider later has empty sides, a narrower one cuts the picture.</summary>
    void AdjustQuadTransform()
    {
        var (width, height) = (m_RenderTexture.Width, m_RenderTexture.Height);
        float size = c_QuadSize / (2 * m_RTTCamera.OrthographicSize);
        var quad = m_QuadRenderer.Object;
        (quad.LocalScale, quad.LocalPosition) = (new(size * width / height, size, 1), new(-1f / width, -1f / height, 1));
    }
}
