namespace PawBrawl.Services.Auditing;

/// <summary>Which changes are looked at besides new files.</summary>
[Flags]
public enum EAssetProcessingFiles
{
    ImportedAssets = 0,
    DeletedAssets = 1,
    MovedAssets = 2,
    MovedFromAssetPaths = 4,
}
