namespace PawBrawl.Engine.Animation;

/// <summary>A component whose colour clips can change.</summary>
public interface IColored
{
    Color Color { get; set; }
}
