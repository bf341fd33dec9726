namespace PawBrawl.Data.Saves;

/// <summary>How much the graphics show.</summary>
public enum EQualityLevel
{
    Low, Medium,
}
