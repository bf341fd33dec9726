using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>Repeating pictures that the card draws once: noise, blades and small stones, which are dear to work out in every pixel.</summary>
public sealed class Patterns
{
    const int c_Noises = 1024, c_Blades = 1024, c_Stones = 512, c_NoiseSlot = 3, c_BladeSlot = 4, c_StoneSlot = 5;

    readonly uint m_Noises = Draw("NOISE", c_Noises), m_Blades = Draw("BLADES", c_Blades), m_Stones = Draw("STONES", c_Stones);

    /// <summary>Gives a shader those that it uses.</summary>
    public void Give(ShaderProgram program)
    {
        program.SetTexture("noises", c_NoiseSlot, m_Noises);
        program.SetTexture("blades", c_BladeSlot, m_Blades);
        program.SetTexture("stones", c_StoneSlot, m_Stones);
    }

    static uint Draw(string pattern, int size)
    {
        var (shader, picture) = (new ShaderProgram("screen_vertex", "pattern_fragment", pattern), new FrameTarget(size, size, deep: false));
        Rlgl.DisableColorBlend();
        picture.Begin();
        shader.Use();
        ScreenTriangle.Draw();
        Rlgl.DisableShader();
        Rlgl.DisableFramebuffer();
        shader.Unload();
        GpuTextures.Repeat(picture.Color);
        return picture.Color;
    }
}
