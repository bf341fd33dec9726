namespace PawBrawl.App.Boot;

/// <summary>How a simulated device lies at first; Count simulates none.</summary>
public enum EOrientationFakerBase
{
    Portrait, Landscape, Count,
}
