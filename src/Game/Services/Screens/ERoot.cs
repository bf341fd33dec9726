namespace PawBrawl.Services.Screens;

/// <summary>Objects that others are put under; see <see cref="Finder.FindRoot"/>.</summary>
public enum ERoot
{
    /// <summary>What lies over every scene: the black fade, the loading screen, notices.</summary>
    Canvas,
}
