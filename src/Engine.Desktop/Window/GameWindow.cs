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
    const int c_SmallestWidth = 640, c_SmallestHeight = 360;
    const double c_MinimisedFrame = 0.05;

    readonly Stopwatch m_Clock = Stopwatch.StartNew();
    double m_FrameBegan;
    string? m_Screenshot;

    public GameWindow(string title, int width = 1280, int height = 720, bool fullScreen = false)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint);
        Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady()) throw new InvalidOperationException("No window could be opened: is there a display?");
        Raylib.SetWindowMinSize(c_SmallestWidth, c_SmallestHeight);
        Raylib.SetExitKey(KeyboardKey.Null);
        if (fullScreen) IsFullScreen = true;
        Visuals.Current.SaveScreen = Screenshot;
        ShowSplash();
    }

    /// <summary>In pixels.</summary>
    public Vector2 Size => new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    /// <summary>A window without borders over the whole display.</summary>
    public bool IsFullScreen
    {
        get => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        set { if (value != IsFullScreen) Raylib.ToggleBorderlessWindowed(); }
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

    public int DisplayRate => Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor());

    /// <summary>Milliseconds that the main thread worked for the last frame, from reading devices to handing over the picture.</summary>
    public double Work { get; private set; }

    public bool IsTakingScreenshot => m_Screenshot != null;

    /// <summary>Writes the next finished picture, interface included, to a .png file.</summary>
    public void Screenshot(string file) => m_Screenshot = file;

    protected override void BeginFrame()
    {
        m_FrameBegan = m_Clock.Elapsed.TotalSeconds;
        Raylib.PollInputEvents();
        if (Raylib.WindowShouldClose()) World.Quit();
        World.Loop.Pause(Raylib.IsWindowMinimized());
        Visuals.Current.ScreenSize = Size;
        bool waits = Visuals.Current.VerticalSync > 0;
        if (waits == Raylib.IsWindowState(ConfigFlags.VSyncHint)) return;
        if (waits) Raylib.SetWindowState(ConfigFlags.VSyncHint); else Raylib.ClearWindowState(ConfigFlags.VSyncHint);
    }

    /// <summary>Shows the picture, after everyone has drawn.</summary>
    protected override void EndFrame()
    {
        Rlgl.DrawRenderBatchActive();
        if (m_Screenshot != null) SaveScreenshot(m_Screenshot);
        Work = (m_Clock.Elapsed.TotalSeconds - m_FrameBegan) * 1000;
        Raylib.SwapScreenBuffer();
        DrawCount.EndFrame();
        double shortest = World.Loop.IsPaused ? c_MinimisedFrame : ShortestFrame;
        double left = shortest - (m_Clock.Elapsed.TotalSeconds - m_FrameBegan);
        if (left > 0) Thread.Sleep(TimeSpan.FromSeconds(left));
    }

    protected override void Stop() => Raylib.CloseWindow();

    static double ShortestFrame
    {
        get
        {
            var (rate, sync) = (Visuals.Current.FrameRate, Visuals.Current.VerticalSync);
            return Math.Max(rate > 0 ? 1.0 / rate : 0, sync > 1 ? (sync - 0.5) / Math.Max(1, Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor())) : 0);
        }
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

    void SaveScreenshot(string file)
    {
        m_Screenshot = null;
        var picture = Raylib.LoadImageFromScreen();
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        if (!Raylib.ExportImage(picture, file)) Log.Error($"The picture '{file}' could not be written.");
        Raylib.UnloadImage(picture);
    }
}
