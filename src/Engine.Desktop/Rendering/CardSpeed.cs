using System.Diagnostics;
using PawBrawl.Engine.Graphics;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>
/// How much this machine's graphics card can do, found out once while the game starts, and what follows from it: how much finer
/// than the screen the world is drawn.
/// </summary>
public sealed class CardSpeed
{
    /// <summary>Instructions that the splash takes for a pixel; ./bench Drawing counts those of a whole picture.</summary>
    const double c_Splash = 136;
    /// <summary>Instructions for each pixel shown, and for each that is drawn, in the dearest places.</summary>
    const double c_Shown = 600, c_Drawn = 500;
    /// <summary>Seconds that one picture may take, and after which a measurement is trusted.</summary>
    const double c_Frame = 0.012, c_Enough = 0.008;
    /// <summary>Pixels drawn for one that a plain display would have. Displays with smaller pixels need less smoothing.</summary>
    const float c_Finest = 3;

    readonly double m_InstructionsASecond;

    /// <summary>Draws over what the window shows.</summary>
    public CardSpeed()
    {
        var shader = new ShaderProgram("screen_vertex", "splash_fragment");
        var size = Visuals.Current.ScreenSize;
        shader.Use();
        shader.Set("aspect", size.X / size.Y);
        Rlgl.EnableColorBlend(); // or cards may leave out what the next picture covers
        Draw(1);
        int pictures = 1;
        double seconds;
        while ((seconds = Draw(pictures)) < c_Enough) pictures *= 2;
        shader.Unload();
        m_InstructionsASecond = pictures * size.X * size.Y * c_Splash / seconds;
        Log.Info(FormattableString.Invariant($"The graphics card does {m_InstructionsASecond / 1e9:0} billion instructions a second."));
    }

    /// <summary>1 to 2, for the window as large as it is now.</summary>
    public float FinestScale()
    {
        var size = Visuals.Current.ScreenSize;
        float most = c_Finest / Math.Max(1, Raylib.GetWindowScaleDPI().X);
        foreach (float scale in (ReadOnlySpan<float>)[2, 1.5f])
            if (scale <= most && size.X * size.Y * (c_Shown + c_Drawn * scale * scale) < m_InstructionsASecond * c_Frame) return scale;
        return 1;
    }

    /// <returns>Seconds until the card was done.</returns>
    static unsafe double Draw(int pictures)
    {
        long began = Stopwatch.GetTimestamp();
        for (int i = 0; i < pictures; i++) ScreenTriangle.Draw();
        Raylib.MemFree(Rlgl.ReadScreenPixels(1, 1)); // waits for it
        return Stopwatch.GetElapsedTime(began).TotalSeconds;
    }
}
