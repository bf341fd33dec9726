using System.Diagnostics;
using System.Numerics;
using PawBrawl.Engine.Desktop.Rendering;
using PawBrawl.Engine.Graphics;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop;

/// <summary>
/// The program's window. Minimising pauses the game, losing the focus does not, closing ends it. Add it to the loop
/// before everything that draws or reads devices.
/// </summary>
public sealed class GameWindow : LoopSystem
{
    internal const int c_SmallestWidth = 640, c_SmallestHeight = 360;
    const int c_Width = 1280, c_Height = 720;
    const double c_MinimisedFrame = 0.05;
    /// <summary>Of the time that the display shows a picture: a tenth faster than it, so that this never delays one.</summary>
    const double c_LeastWait = 1 / 1.1;
    const float c_LargestShare = 0.9f;

    readonly Stopwatch m_Clock = Stopwatch.StartNew();
    readonly WindowMemory? m_Memory;
    double m_FrameBegan;
    string? m_Screenshot;

    /// <param name="size">In pixels; none opens it as it was left last time, and the first time as fits the display.</param>
    /// <param name="failure">What to tell the player whose machine can open none.</param>
    public GameWindow(string title, (int Width, int Height)? size = null, Func<string>? failure = null)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint);
        var (width, height) = size ?? (c_Width, c_Height);
        WindowFailure.Open(width, height, title, failure);
        Raylib.SetWindowMinSize(c_SmallestWidth, c_SmallestHeight);
        if (size == null) (m_Memory = new()).Open(this, FitDisplay);
        // The new size arrives with the system's events.
        Raylib.PollInputEvents();
        Raylib.SetExitKey(KeyboardKey.Null);
        (Visuals.Current.ScreenSize, Visuals.Current.SaveScreen) = (Size, Screenshot);
        Visuals.Current.FullScreen = wanted => IsFullScreen = wanted ?? IsFullScreen;
        (Visuals.Current.CallPlayer, Visuals.Current.ScreenRate) = (CallPlayer, () => DisplayRate);
        ShowSplash();
    }

    /// <param name="sizes">The same picture in several sizes, each a .png file; the desktop takes the one that fits.</param>
    public static unsafe void SetIcon(IEnumerable<byte[]> sizes)
    {
        if (OperatingSystem.IsMacOS()) return; // there only programs have one
        Image[] pictures = [.. sizes.Select(static file => Raylib.LoadImageFromMemory(".png", file))];
        fixed (Image* first = pictures) Raylib.SetWindowIcons(first, pictures.Length);
        foreach (var picture in pictures) Raylib.UnloadImage(picture);
    }

    /// <summary>In pixels.</summary>
    public Vector2 Size => new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    /// <summary>A window without borders over the whole display.</summary>
    public bool IsFullScreen
    {
        get => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        set
        {
            if (value == IsFullScreen) return;
            Raylib.ToggleBorderlessWindowed();
            // Raylib keeps such a window above all others, even when the player has gone to one of them.
            Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
        }
    }

    /// <summary>Leaves the full screen for a window of that size.</summary>
    public void Resize(int width, int height)
    {
        IsFullScreen = false;
        Raylib.RestoreWindow();
        Raylib.SetWindowSize(width, height);
    }

    public void Maximise()
    {
        IsFullScreen = false;
        Raylib.MaximizeWindow();
    }

    /// <summary>Return together with Alt covers the display, and is no Return for the game.</summary>
    internal static bool IsAltDown => Raylib.IsKeyDown(KeyboardKey.LeftAlt) || Raylib.IsKeyDown(KeyboardKey.RightAlt);

    public int DisplayRate => Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor());

    /// <summary>Milliseconds that the main thread worked for the last frame, from reading devices to handing over the picture.</summary>
    public double Work { get; private set; }

    public bool IsTakingScreenshot => m_Screenshot != null;

    /// <summary>What was not drawn before comes into view over a few frames.</summary>
    public bool PreparesScreenshot { get; set; }

    /// <summary>Frames of which no picture is taken are worked out but not drawn: long scripts end many times sooner.</summary>
    public bool DrawsOnlyScreenshots { get; set; }

    public bool SkipsPicture => DrawsOnlyScreenshots && !IsTakingScreenshot && !PreparesScreenshot;

    /// <summary>Writes the next finished picture, interface included, to a .png file.</summary>
    public void Screenshot(string file) => m_Screenshot = file;

    protected override void BeginFrame()
    {
        m_FrameBegan = m_Clock.Elapsed.TotalSeconds;
        Raylib.PollInputEvents();
        if (Raylib.WindowShouldClose()) World.Quit();
        if (Raylib.IsKeyPressed(KeyboardKey.F11) || IsAltDown && Raylib.IsKeyPressed(KeyboardKey.Enter)) IsFullScreen = !IsFullScreen;
        m_Memory?.Watch(this, m_FrameBegan);
        World.Loop.Pause(Raylib.IsWindowMinimized());
        World.Loop.HasFocus = Raylib.IsWindowFocused();
        // On some systems a minimised window has no size.
        if (Size is { X: > 0, Y: > 0 } size) Visuals.Current.ScreenSize = size;
        bool waits = Visuals.Current.VerticalSync > 0;
        if (waits == Raylib.IsWindowState(ConfigFlags.VSyncHint)) return;
        if (waits) Raylib.SetWindowState(ConfigFlags.VSyncHint); else Raylib.ClearWindowState(ConfigFlags.VSyncHint);
    }

    /// <summary>Shows the picture, after everyone has drawn.</summary>
    protected override void EndFrame()
    {
        if (World.Loop.IsHurrying) return;
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableScissorTest();
        if (m_Screenshot != null) SaveScreenshot(m_Screenshot);
        Work = (m_Clock.Elapsed.TotalSeconds - m_FrameBegan) * 1000;
        Raylib.SwapScreenBuffer();
        DrawCount.EndFrame();
        double shortest = World.Loop.IsPaused ? c_MinimisedFrame : ShortestFrame;
        double left = shortest - (m_Clock.Elapsed.TotalSeconds - m_FrameBegan);
        if (left > 0) Thread.Sleep(TimeSpan.FromSeconds(left));
    }

    protected override void Stop()
    {
        m_Memory?.Watch(this, double.MaxValue);
        Raylib.CloseWindow();
    }

    double ShortestFrame
    {
        get
        {
            var (rate, sync) = (Visuals.Current.FrameRate, Visuals.Current.VerticalSync);
            // Drivers may ignore that the picture waits for the screen; the game must not run flat out then.
            double wait = sync > 1 ? sync - 0.5 : sync > 0 && rate == 0 ? c_LeastWait : 0;
            return Math.Max(rate > 0 ? 1.0 / rate : 0, DisplayRate > 0 ? wait / DisplayRate : 0);
        }
    }

    static unsafe void CallPlayer() => WindowsDesktop.CallFor(Raylib.GetWindowHandle());

    /// <summary>As large as it would be on a plain display, if the display counts in finer pixels than the player sees.</summary>
    static void FitDisplay()
    {
        if (OperatingSystem.IsMacOS()) return; // there the system does it
        int display = Raylib.GetCurrentMonitor();
        var room = new Vector2(Raylib.GetMonitorWidth(display), Raylib.GetMonitorHeight(display)) * c_LargestShare;
        float scale = Math.Min(Raylib.GetWindowScaleDPI().X, Math.Min(room.X / c_Width, room.Y / c_Height));
        if (scale <= 1) return;
        var size = new Vector2(c_Width, c_Height) * scale;
        var corner = Raylib.GetMonitorPosition(display) + (room / c_LargestShare - size) / 2;
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
    }

    /// <summary>Something to look at while the rest gets ready.</summary>
    void ShowSplash()
    {
        var splash = new ShaderProgram("screen_vertex", "splash_fragment");
        splash.Use();
        splash.Set("aspect", Size.X / Size.Y);
        ScreenTriangle.Draw();
        Rlgl.DisableShader();
        splash.Unload();
        Raylib.SwapScreenBuffer();
        Log.Info(FormattableString.Invariant($"First picture {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s after the start."));
    }

    unsafe void SaveScreenshot(string file)
    {
        m_Screenshot = null;
        var (width, height) = ((int)Size.X, (int)Size.Y);
        var picture = new Image { Data = Rlgl.ReadScreenPixels(width, height), Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        if (!Raylib.ExportImage(picture, file)) Log.Error($"The picture '{file}' could not be written.");
        Raylib.UnloadImage(picture);
    }
}
