namespace PawBrawl.Data.Saves;

/// <summary>How many pictures a second are wanted: 30, 60, or as many as the screen shows.</summary>
public enum EFPSTarget
{
    FPS_30, FPS_60, FPS_Screen,
}
