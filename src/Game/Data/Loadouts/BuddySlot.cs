using PawBrawl.Backend.Requests;
using PawBrawl.Data.Saves;

namespace PawBrawl.Data.Loadouts;

/// <summary>One place of a player's team: a buddy and the skin it wears.</summary>
public sealed class BuddySlot : EntityVersioningData
{
    public BuddySlot() { }

    public BuddySlot(string buddyFriendlyId, string buddySkinFriendlyId = "") : base(new ID(Guid.NewGuid().ToString())) =>
        (IDBuddy, IDSkin) = (buddyFriendlyId, buddySkinFriendlyId);

    public string? IDBuddy { get; set; }

    /// <summary>None or empty for the buddy's own looks.</summary>
    public string? IDSkin { get; set; }

    public override int CurrentDataVersion => 2;

    /// <summary>No older form is stored anywhere yet.</summary>
    protected override void OnVersionChanged() { }
}
