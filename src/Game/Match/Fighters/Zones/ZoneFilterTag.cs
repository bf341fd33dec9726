using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Fighters.Zones;

/// <summary>Objects with one of some tags; all until it is set. Waits for its first user.</summary>
public sealed class ZoneFilterTag : ZoneFilter
{
    HashSet<string>? m_AcceptedTags;

    public void SetFilter(string[]? tags) => m_AcceptedTags = tags != null ? [.. tags] : null;

    public override bool IsAccepted(EntityNetworker entity) => m_AcceptedTags == null || m_AcceptedTags.Contains(entity.Object.Tag);
}
