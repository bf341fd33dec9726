namespace PawBrawl.Match.Networked;

/// <summary>The creatures that fight for it.</summary>
public sealed partial class VoduzNetworker
{
    /// <summary>Those in the arena, as they came. For the host.</summary>
    public List<BuddyNetworker>? FindBuddies()
    {
        if (HasStateAuthority) return [.. Units.OfType<BuddyNetworker>().Where(buddy => buddy.VoduzMaster == this)];
        TQLog.Error("FindBuddies is not implemented on Client side", this);
        return null;
    }
}
