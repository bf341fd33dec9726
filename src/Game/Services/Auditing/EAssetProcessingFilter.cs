namespace PawBrawl.Services.Auditing;

/// <summary>What a rule looks at. Capitals matter.</summary>
public enum EAssetProcessingFilter
{
    None = 0,
    FileContains = 1,
    FileMatch = 2,
    FileStartWith = 3,
    FileEndWith = 4,
    PathContains = 5,
    ExtensionContains = 6,
    FullPathMatch = 7,
}
