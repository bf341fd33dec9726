using System.Numerics;

namespace PawBrawl.UI.Films;

/// <summary>
/// A short scene that is played like a video: the program decodes none. Its template has everything that moves and a camera,
/// and stands far away from the game's own scene while it is shown.
/// </summary>
public sealed class Film : Component
{
    public float Seconds { get; set; } = 5;

    /// <summary>Pixels of the picture.</summary>
    public Vector2 Resolution { get; set; } = new(960, 540);
    public int FrameRate { get; set; } = 60;
}
