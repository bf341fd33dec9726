/*
 * Decides whether a load request starts, waits or is answered at once.
 */
namespace PawBrawl.Services.Packages;

public enum EBundleState
{
    Unloaded = 0,
    Loading = 1,
    Loaded = 2,
    /// <summary>
    /// Further loads answer false until an unload.
    /// </summary>
    Failed = 3,
}
