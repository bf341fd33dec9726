namespace PawBrawl.Data.Sheets.General;

/// <summary>How a window fills the screen.</summary>
public enum EFullScreenMode
{
    ExclusiveFullScreen, FullScreenWindow, MaximizedWindow, Windowed,
}
