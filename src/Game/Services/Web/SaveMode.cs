namespace PawBrawl.Services.Web;

/// <summary>Where a downloaded picture is kept.</summary>
public enum SaveMode
{
    None = 0,
    MemoryCache = 1,

    /// <summary>In memory and on disk.</summary>
    TemporyCache = 2,
}
