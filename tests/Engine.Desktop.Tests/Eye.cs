using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Tests;

/// <summary>Keeps the finished picture before it is shown. Add it after everything that draws.</summary>
sealed unsafe class Eye : LoopSystem
{
    int m_Width;

    /// <summary>Four bytes each, top row first.</summary>
    public byte[] Pixels { get; private set; } = [];

    /// <param name="y">From the bottom.</param>
    public Color At(int x, int y)
    {
        var pixel = Pixels.AsSpan((Pixels.Length / 4 / m_Width - 1 - y) * m_Width * 4 + x * 4);
        return new(pixel[0] / 255f, pixel[1] / 255f, pixel[2] / 255f);
    }

    protected override void Draw()
    {
        var size = World.Get<GameWindow>().Size;
        m_Width = (int)size.X;
        byte* pixels = Rlgl.ReadScreenPixels(m_Width, (int)size.Y);
        Pixels = new ReadOnlySpan<byte>(pixels, m_Width * (int)size.Y * 4).ToArray();
        Raylib.MemFree(pixels);
    }
}
