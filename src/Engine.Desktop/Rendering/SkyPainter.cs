using System.Numerics;
using Raylib_cs;
using Material = PawBrawl.Engine.Graphics.Material;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>
/// The sky where nothing else was drawn, dressed by a material: "_Low", "_Middle" and "_High" colour, "_Glow" of the sun, "_Rays" and its place
/// "_SunX", "_SunY". All of it stays where it is in the picture, however the camera turns.
/// </summary>
sealed class SkyPainter(Patterns patterns)
{
    readonly ShaderProgram m_Shader = new("screen_vertex", "sky_fragment");

    public void Draw(Material? sky, SceneView view)
    {
        Rlgl.DisableDepthMask();
        m_Shader.Use();
        patterns.Give(m_Shader);
        var (low, high) = (Value("_Low", new(0.66f, 0.90f, 0.99f, 1)), Value("_High", new(0.33f, 0.68f, 0.96f, 1)));
        m_Shader.Set("low", low);
        m_Shader.Set("middle", Value("_Middle", Vector4.Lerp(low, high, 0.4f)));
        m_Shader.Set("high", high);
        m_Shader.Set("glow", Value("_Glow", new(0.42f, 0.30f, 0.10f, 1)));
        m_Shader.Set("sun", new Vector3(Value("_SunX", new(0.08f)).X, Value("_SunY", new(1.1f)).X, Value("_Rays", default).X));
        m_Shader.Set("time", (float)(World.Clock.RealTime % 1000));
        m_Shader.Set("aspect", view.Width / (float)view.Height);
        ScreenTriangle.Draw();
        Rlgl.EnableDepthMask();

        Vector4 Value(string name, Vector4 plain) => sky != null && sky.Has(name) ? sky.GetVector(name) : plain;
    }
}
