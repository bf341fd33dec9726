using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Islands;
using Raylib_cs;
using Material = PawBrawl.Engine.Graphics.Material;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>
/// Draws what one camera sees, pass after pass: shadows, scenery, islands, sky, marks, characters, effects. What hides much comes
/// first, so that the ground and the sky are worked out only where they are seen.
/// </summary>
public sealed class ViewPainter
{
    const int c_ShadowSize = 2048;
    const float c_OutlineAt720 = 1.25f;

    readonly ShadowMap m_Shadows = new(c_ShadowSize);
    readonly SceneShaders m_Shaders = new();
    readonly Patterns m_Patterns = new();
    readonly SkyPainter m_Sky;
    readonly MeshPainter m_Meshes;
    readonly SceneryPainter m_Scenery;
    readonly IslandPainter m_Islands;
    readonly EffectPainter m_Effects;
    readonly Vector4[] m_EffectLights = new Vector4[8];
    readonly SceneView m_View = new();
    readonly Action<ShaderProgram> m_PrepareShadows, m_PrepareView;
    readonly Func<Footprint[]?> m_Footprints;

    public ViewPainter(GpuTextures textures)
    {
        m_Sky = new SkyPainter(m_Patterns);
        m_Meshes = new MeshPainter(m_Shaders);
        m_Scenery = new SceneryPainter(m_Shaders);
        m_Islands = new IslandPainter(m_Shaders);
        m_Effects = new EffectPainter(textures, m_Patterns);
        // Made once, or every frame would leave garbage.
        m_PrepareShadows = program => program.Set("viewProjection", m_Shadows.Matrix);
        m_PrepareView = program => Prepare(program, m_View, Visuals.Current);
        m_Footprints = () => m_Scenery.Footprints(Visuals.Current);
    }

    /// <summary>Once a frame: takes over what other threads have finished.</summary>
    public void Update(Visuals visuals)
    {
        m_Shaders.MakeNext();
        m_Scenery.Update(visuals);
        m_Meshes.Clean();
        m_Islands.Clean();
        foreach (var island in visuals.Islands) m_Islands.Update(island, m_Footprints);
    }

    public bool IsBusy(Visuals visuals)
    {
        foreach (var island in visuals.Islands)
            if (m_Islands.IsBusy(island)) return true;
        return m_Scenery.IsBusy(visuals);
    }

    public void Draw(Camera camera, Visuals visuals, FinePicture into)
    {
        var view = m_View;
        view.Take(camera, visuals, into.Scene.Width, into.Scene.Height);

        m_Shadows.Begin(view.Focus, view.LitWidth, view.Sun);
        var sunVolume = new ViewVolume(m_Shadows.Matrix);
        m_Meshes.Collect(view, visuals, sunVolume);
        m_Shaders.BeginView(m_PrepareShadows);
        m_Scenery.DrawShadows(view, sunVolume);
        m_Meshes.DrawShadows();

        m_Effects.Lights(view, visuals).CopyTo(m_EffectLights);
        m_Shaders.BeginView(m_PrepareView);
        bool isGroundAside = m_Islands.Collect(view, visuals) && into.Fineness > 1;
        if (isGroundAside)
        {
            into.Ground.Begin();
            FrameTarget.Clear();
            m_Islands.DrawGround(view);
        }

        into.Scene.Begin();
        Clear(camera);
        m_Meshes.DrawProps();
        m_Scenery.Draw(view);
        m_Islands.DrawGrass(view);
        if (isGroundAside) m_Islands.CopyGround(view, into);
        else m_Islands.DrawGround(view);
        if (camera.Clear == EClear.Sky) m_Sky.Draw(view.Lighting.SkyBox, view);
        m_Effects.Draw(view, visuals, onGround: true);
        m_Meshes.Draw();
        m_Effects.Draw(view, visuals, onGround: false);
    }

    static void Clear(Camera camera)
    {
        if (camera.Clear == EClear.Nothing) return;
        var c = camera.Background;
        Rlgl.ClearColor(Byte(c.R), Byte(c.G), Byte(c.B), Byte(c.A));
        bool keeps = camera.Clear == EClear.Depth;
        if (keeps) Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        if (keeps) Rlgl.ColorMask(true, true, true, true);
    }

    void Prepare(ShaderProgram program, SceneView view, Visuals visuals)
    {
        program.Set("viewProjection", view.ViewProjection);
        program.Set("cameraPosition", view.Position);
        program.Set("sunDirection", view.Sun);
        program.Set("sunMatrix", m_Shadows.Matrix);
        program.SetTexture("sunDepth", 1, m_Shadows.Depth);
        m_Patterns.Give(program);
        program.Set("time", (float)(World.Clock.Time % 1000));
        program.Set("shadeColour", Rgb(view.Lighting.AmbientGroundColor));
        program.Set("halfColour", Rgb(view.Lighting.AmbientSkyColor));
        program.Set("sunColour", view.SunLight is { } sun ? Rgb(sun.Color) * sun.Intensity : Vector3.One);
        program.Set("effectLights", m_EffectLights);
        program.Set("shine", view.Lighting.ReflectionIntensity);
        program.Set("outline", new Vector3(c_OutlineAt720 * view.Height / 720, view.Width, view.Height));
        var lighting = view.Lighting;
        program.Set("haze", lighting.Haze);
        program.Set("hazeRange", new Vector2(lighting.HazeFrom, lighting.HazeTo));
        program.Set("seeThrough", SeeThrough(visuals.Globals));
    }

    /// <summary>The player's place, around which scenery in front is sieved; W is 0 while that is off.</summary>
    static Vector4 SeeThrough(Material globals)
    {
        var player = globals.GetVector("_PlayerWorldPos");
        return player with { W = globals.GetFloat("_EnableDithering") };
    }

    static Vector3 Rgb(Color c) => new(c.R, c.G, c.B);
    static byte Byte(float v) => (byte)(Math.Clamp(v, 0, 1) * 255 + 0.5f);
}
