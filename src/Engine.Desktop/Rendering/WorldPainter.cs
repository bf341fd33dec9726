using System.Numerics;
using PawBrawl.Engine.Graphics;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>
/// Draws what every camera sees: those with a picture of their own first, then those on the screen, one over the other.
/// The interface draws after it, over the finished picture.
/// </summary>
public sealed class WorldPainter : LoopSystem
{
    const int c_ShadowSize = 2048;
    const float c_OutlineAt720 = 1.25f;

    readonly ShadowMap m_Shadows = new(c_ShadowSize);
    readonly SceneShaders m_Shaders = new();
    readonly MeshPainter m_Meshes;
    readonly SceneryPainter m_Scenery;
    readonly LandPainter m_Lands;
    readonly EffectPainter m_Effects;
    readonly ShaderProgram m_Sky = new("screen_vertex", "sky_fragment");
    readonly ShaderProgram m_Final = new("screen_vertex", "final_fragment");
    readonly uint m_Nothing = Rlgl.LoadVertexArray();
    readonly Vector4[] m_EffectLights = new Vector4[8];
    FrameTarget? m_Picture;

    public WorldPainter()
    {
        m_Meshes = new MeshPainter(m_Shaders);
        m_Scenery = new SceneryPainter(m_Shaders);
        m_Lands = new LandPainter(m_Shaders, Textures);
        m_Effects = new EffectPainter(Textures);
    }

    public GpuTextures Textures { get; } = new();

    /// <summary>Whether the last picture lacked something that other threads are still making.</summary>
    public bool IsIncomplete { get; private set; } = true;

    protected override void Draw()
    {
        Textures.Clean();
        var visuals = Visuals.Current;
        visuals.IsWaiting = false;
        var size = visuals.ScreenSize;
        float scale = visuals.Quality switch { EQuality.Low => 1, EQuality.Medium => 1.5f, _ => 2 };
        int width = (int)(size.X * scale), height = (int)(size.Y * scale);
        if (m_Picture == null || m_Picture.Width != width || m_Picture.Height != height)
        {
            m_Picture?.Unload();
            m_Picture = new FrameTarget(width, height);
        }

        m_Scenery.Update(visuals);
        foreach (var land in visuals.Lands) m_Lands.PartsOf(land, () => m_Scenery.Footprints(visuals));

        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();
        foreach (var camera in visuals.Cameras.Where(c => c.Target == null).OrderBy(c => c.Order)) Draw(camera, m_Picture);

        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, (int)size.X, (int)size.Y);
        Rlgl.DisableDepthTest();
        m_Final.Use();
        m_Final.SetTexture("picture", 0, m_Picture.Color);
        Fill();
        Rlgl.DisableShader();
        Rlgl.EnableColorBlend();
        IsIncomplete = visuals.IsWaiting || m_Scenery.IsBusy(visuals) || visuals.Lands.Exists(m_Lands.IsBusy);
    }

    void Draw(Camera camera, FrameTarget into)
    {
        var visuals = Visuals.Current;
        var view = new SceneView(camera, visuals, into.Width, into.Height);

        m_Shadows.Begin(view.Focus, view.LitWidth, view.Sun);
        var sunVolume = new ViewVolume(m_Shadows.Matrix);
        m_Meshes.Collect(view, visuals, sunVolume);
        m_Shaders.Prepare = program => program.Set("viewProjection", m_Shadows.Matrix);
        m_Shaders.BeginView();
        m_Scenery.DrawShadows(sunVolume);
        m_Meshes.DrawShadows();

        into.Begin();
        Clear(camera, visuals.Lighting, view);
        m_Effects.Lights(view, visuals).CopyTo(m_EffectLights);
        m_Shaders.Prepare = program => Prepare(program, view, visuals);
        m_Shaders.BeginView();
        m_Lands.Draw(view, visuals);
        m_Scenery.Draw(view);
        m_Effects.Draw(view, visuals, onGround: true);
        m_Meshes.Draw();
        m_Effects.Draw(view, visuals, onGround: false);
    }

    void Clear(Camera camera, Lighting lighting, SceneView view)
    {
        var c = camera.Background;
        Rlgl.ClearColor(Byte(c.R), Byte(c.G), Byte(c.B), Byte(c.A));
        if (camera.Clear != EClear.Nothing) Rlgl.ClearScreenBuffers();
        if (camera.Clear != EClear.Sky) return;
        Rlgl.DisableDepthMask();
        Rlgl.DisableDepthTest();
        m_Sky.Use();
        m_Sky.Set("low", Color.Parse("A8E6FC"));
        m_Sky.Set("high", Color.Parse("54ADF5"));
        m_Sky.Set("glow", new Vector4(.42f, .30f, .10f, 1));
        Fill();
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
    }

    void Prepare(ShaderProgram program, SceneView view, Visuals visuals)
    {
        program.Set("viewProjection", view.ViewProjection);
        program.Set("cameraPosition", view.Position);
        program.Set("sunDirection", view.Sun);
        program.Set("sunMatrix", m_Shadows.Matrix);
        program.SetTexture("sunDepth", 1, m_Shadows.Depth);
        program.Set("time", (float)(World.Clock.Time % 1000));
        program.Set("shadeColour", Rgb(visuals.Lighting.AmbientGroundColor));
        program.Set("halfColour", Rgb(visuals.Lighting.AmbientSkyColor));
        program.Set("effectLights", m_EffectLights);
        program.Set("shine", visuals.Lighting.ReflectionIntensity);
        program.Set("outline", new Vector3(c_OutlineAt720 * view.Height / 720, view.Width, view.Height));
    }

    /// <summary>One triangle that covers the whole picture.</summary>
    void Fill()
    {
        Rlgl.EnableVertexArray(m_Nothing);
        Rlgl.DrawVertexArray(0, 3);
        Rlgl.DisableVertexArray();
        DrawCount.Add(1);
    }

    static Vector3 Rgb(Color c) => new(c.R, c.G, c.B);
    static byte Byte(float v) => (byte)(Math.Clamp(v, 0, 1) * 255 + 0.5f);
}
