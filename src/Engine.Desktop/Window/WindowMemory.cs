using System.Numerics;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop;

/// <summary>Opens the window as the player left it. It is written down soon after he moves it: a program may end without notice.</summary>
sealed class WindowMemory
{
    const string c_File = "Window.txt";
    const double c_Pause = 1;

    readonly string m_Path = Path.Join(World.Options.DataFolder, c_File);

    WindowPlace m_Known = null!;
    bool m_HasSettled;
    double m_Next = c_Pause;

    /// <param name="fit">Finds a place for a window that was never left anywhere, or on a display that is gone.</param>
    public void Open(GameWindow window, Action fit)
    {
        if (Read() is not { } place || !IsOnDisplay(place))
        {
            fit();
            m_Known = Here();
            return;
        }
        m_Known = place;
        Raylib.SetWindowSize(place.Width, place.Height);
        Raylib.SetWindowPosition(place.X, place.Y);
        if (place.Mode == EWindowMode.Maximised) Raylib.MaximizeWindow();
        window.IsFullScreen = place.Mode == EWindowMode.FullScreen;
    }

    /// <param name="now">Seconds since it opened.</param>
    public void Watch(GameWindow window, double now)
    {
        if (now < m_Next || Raylib.IsWindowMinimized()) return;
        m_Next = now + c_Pause;
        var mode = window.IsFullScreen ? EWindowMode.FullScreen : Raylib.IsWindowMaximized() ? EWindowMode.Maximised : EWindowMode.Window;
        // Where it was before it covered the display is where it comes back to.
        var place = mode == EWindowMode.Window ? Here() : m_Known with { Mode = mode };
        // Desktops shift a new window by its title bar, and it must not wander a little at each start.
        bool isPlayers = m_HasSettled || mode != m_Known.Mode;
        m_HasSettled = true;
        if (place == m_Known) return;
        m_Known = place;
        if (isPlayers) Write(place);
    }

    static WindowPlace Here()
    {
        var corner = Raylib.GetWindowPosition();
        return new((int)corner.X, (int)corner.Y, Raylib.GetScreenWidth(), Raylib.GetScreenHeight(), EWindowMode.Window);
    }

    static bool IsOnDisplay(WindowPlace place)
    {
        var middle = new Vector2(place.X + place.Width / 2f, place.Y + place.Height / 2f);
        for (int i = 0; i < Raylib.GetMonitorCount(); i++)
        {
            var inside = middle - Raylib.GetMonitorPosition(i);
            if (inside is { X: >= 0, Y: >= 0 } && inside.X < Raylib.GetMonitorWidth(i) && inside.Y < Raylib.GetMonitorHeight(i)) return true;
        }
        return false;
    }

    WindowPlace? Read()
    {
        try { return File.Exists(m_Path) ? WindowPlace.Parse(File.ReadAllText(m_Path)) : null; }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return null; }
    }

    void Write(WindowPlace place)
    {
        try { File.WriteAllText(m_Path, place.ToString()); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warning($"The window's place is not remembered: {e.Message}"); }
    }
}
