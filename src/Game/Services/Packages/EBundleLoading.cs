namespace PawBrawl.Services.Packages;

/// <summary>How package files are read.</summary>
public enum EBundleLoading
{
    WebRequest = 0,
    File = 1,
    Memory = 2,
}
