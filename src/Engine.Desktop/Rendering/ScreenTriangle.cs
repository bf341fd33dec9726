using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>One triangle that covers the whole picture, for passes that work on every pixel.</summary>
static class ScreenTriangle
{
    static uint s_Nothing;

    public static void Draw()
    {
        if (s_Nothing == 0) s_Nothing = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(s_Nothing);
        Rlgl.DrawVertexArray(0, 3);
        Rlgl.DisableVertexArray();
        DrawCount.Add(1);
    }
}
