/*
 * Turns a drawn picture into what is finally seen, by drawing screen-filling triangles with
 * shaders. ToScreen first lets Bloom make a small blurred copy of the bright places, unless
 * quality is low, then Grade sets colour filters and vignettes, and Finish draws. ToTexture uses
 * the same final shader with neutral values. As both share that shader, each has to set all of the
 * values that the other changes.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>Brings the finely drawn picture to its final size, with glow, tone and coloured edges.</summary>
public sealed class FinalPass
{
    const int c_Vignettes = 4, c_BloomPart = 4;
    const float c_BloomShare = 0.28f;

    readonly ShaderProgram m_Final = new("screen_vertex", "final_fragment");
    readonly ShaderProgram m_Bright = new("screen_vertex", "bright_fragment");
    readonly ShaderProgram m_Blur = new("screen_vertex", "blur_fragment");
    readonly Vector4[] m_Vignettes = new Vector4[c_Vignettes * 2];
    FrameTarget? m_Bloom, m_Aside;

    /// <summary>To the screen, over everything that is there.</summary>
    public void ToScreen(FrameTarget picture, Visuals visuals)
    {
        bool glows = visuals.Quality != EQuality.Low;
        if (glows) Bloom(picture);
        var size = visuals.ScreenSize;
        // Only now, since Bloom leaves its own small target and viewport active.
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, (int)size.X, (int)size.Y);
        m_Final.Use();
        // Without glow the picture itself fills the slot, and a share of 0 takes away its effect.
        m_Final.SetTexture("bloom", 1, glows ? m_Bloom!.Color : picture.Color);
        Grade(visuals, glows ? c_BloomShare : 0);
        m_Final.Set("flip", 0);
        m_Final.Set("corners", 1);
        Finish(picture);
    }

    /// <summary>To a picture that others show: plain, see-through where nothing was drawn, top row first.</summary>
    public void ToTexture(FrameTarget picture, FrameTarget into)
    {
        into.Begin();
        m_Final.Use();
        m_Final.SetTexture("bloom", 1, picture.Color);
        m_Final.Set("bloomShare", 0);
        m_Final.Set("filterTone", Vector3.One);
        m_Final.Set("saturation", 1);
        Array.Clear(m_Vignettes);
        m_Final.Set("vignettes", m_Vignettes);
        m_Final.Set("flip", 1);
        m_Final.Set("corners", 0);
        Finish(picture);
    }

    void Finish(FrameTarget picture)
    {
        m_Final.SetTexture("picture", 0, picture.Color);
        ScreenTriangle.Draw();
        Rlgl.DisableShader();
    }

    void Grade(Visuals visuals, float bloom)
    {
        var tone = Vector3.One;
        float saturation = 1;
        foreach (var filter in visuals.ColorFilters)
        {
            // Filters multiply, and each step of exposure doubles: a filter of (1, 0.5, 0.5) with
            // exposure 1 turns a tone of one into (2, 1, 1).
            tone *= new Vector3(filter.Filter.R, filter.Filter.G, filter.Filter.B) * MathF.Pow(2, filter.Exposure);
            saturation *= filter.Saturation;
        }
        m_Final.Set("bloomShare", bloom);
        m_Final.Set("filterTone", tone);
        m_Final.Set("saturation", saturation);

        Array.Clear(m_Vignettes);
        int i = 0;
        foreach (var pass in visuals.ScreenPasses)
        {
            // Passes without a material use up no place, and those after the fourth are left out.
            // Each vignette takes two vectors: colour with intensity in W, then size in X. Cleared
            // places have intensity 0.
            if (pass.Material is not { } material || i == c_Vignettes) continue;
            var color = material.GetVector("_Color");
            m_Vignettes[i * 2] = color with { W = Math.Clamp(material.GetFloat("_Intensity"), 0, 1) };
            m_Vignettes[i++ * 2 + 1] = new(material.Has("_Size") ? material.GetFloat("_Size") : 0.35f, 0, 0, 0);
        }
        m_Final.Set("vignettes", m_Vignettes);
    }

    void Bloom(FrameTarget picture)
    {
        // An eighth of each side, so 1920 x 1080 gives 240 x 135; tiny pictures keep at least one
        // pixel.
        int width = Math.Max(1, picture.Width / c_BloomPart / 2), height = Math.Max(1, picture.Height / c_BloomPart / 2);
        var (bloom, aside) = (FrameTarget.Fit(ref m_Bloom, width, height, deep: false), FrameTarget.Fit(ref m_Aside, width, height, deep: false));
        Pass(m_Bright, picture.Color, bloom, new Vector2(1.0f / picture.Width, 1.0f / picture.Height) * 2);
        for (int round = 0; round < 2; round++)
        {
            // Blurs along the rows into the second target and down the columns back again, as a
            // pass can't read the target it writes. The result thus ends in m_Bloom, which
            // ToScreen reads. The second round takes steps twice as wide.
            Pass(m_Blur, bloom.Color, aside, new Vector2(1f / width, 0) * (1 + round));
            Pass(m_Blur, aside.Color, bloom, new Vector2(0, 1f / height) * (1 + round));
        }
    }

    static void Pass(ShaderProgram shader, uint from, FrameTarget into, Vector2 step)
    {
        into.Begin();
        shader.Use();
        shader.SetTexture("picture", 0, from);
        shader.Set("step", step);
        ScreenTriangle.Draw();
    }
}
