using System.Numerics;
using PawBrawl.Engine.Graphics;
using Raylib_cs;
using Material = PawBrawl.Engine.Graphics.Material;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>The sky behind everything, dressed by a material: "_Low", "_High", "_Glow" and "_SunX", "_SunY" in the picture.</summary>
sealed class SkyPainter
{
    readonly ShaderProgram m_Shader = new("screen_vertex", "sky_fragment");

    public void Draw(Material? sky, SceneView view)
    {
        Rlgl.DisableDepthMask();
        Rlgl.DisableDepthTest();
        m_Shader.Use();
        m_Shader.Set("low", Value("_Low", new(0.66f, 0.90f, 0.99f, 1)));
        m_Shader.Set("high", Value("_High", new(0.33f, 0.68f, 0.96f, 1)));
        m_Shader.Set("glow", Value("_Glow", new(0.42f, 0.30f, 0.10f, 1)));
        m_Shader.Set("sun", new Vector4(Value("_SunX", new(0.08f)).X, Value("_SunY", new(1.1f)).X, Value("_Rays", default).X, Value("_Stars", default).X));
        m_Shader.Set("time", (float)(World.Clock.RealTime % 1000));
        m_Shader.Set("aspect", view.Width / (float)view.Height);
        ScreenTriangle.Draw();
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();

        Vector4 Value(string name, Vector4 plain) => sky != null && sky.Has(name) ? sky.GetVector(name) : plain;
    }
}
