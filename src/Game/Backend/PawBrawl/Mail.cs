/*
 * Covers mail from both ends: the server tools write messages, and players have them in their
 * inbox. MailInputData goes to MailboxCreateMessage, which answers with a MailboxData;
 * MailBoxPublish then takes a message id. InboxInputData goes to MailboxSendInbox, addressed to a
 * single player. The player's copy is MailDataData, whose read and claimed marks are separate.
 */
using PawBrawl.Backend.Requests;

namespace Tarvo.Data.PawBrawl;

/// <summary>A mail in the player's inbox.</summary>
public sealed class MailDataData : Entity
{
    public MailDataData() { }

    public MailDataData(ID id) : base(id) { }

    public bool? IsRead { get; set; }
    /// <summary>
    /// Null when not known, so test with == true or == false; a plain negation of null stays null.
    /// </summary>
    public bool? IsClaimed { get; set; }
    public string? Title { get; set; }
    public DateTimeOffset? ReceivedDate { get; set; }
    public string? SubTitle { get; set; }
    public string? Paragraph { get; set; }
    public List<ObtainableRewardItemData>? RewardsList { get; set; }
}

public sealed class MailEntityManager : EntityManager<MailDataData>;

/// <summary>
/// Shared with the league's ranks and previous season, so a change here reaches those answers too.
/// </summary>
public sealed class ObtainableRewardItemData
{
    public string? FriendlyId { get; set; }
    public int? Amount { get; set; }
}

/// <summary>A message as the server tools know it.</summary>
public sealed class MailboxData : Entity
{
    public MailboxData() { }

    public MailboxData(ID id) : base(id) { }

    public string? Title { get; set; }
    public string? SubTitle { get; set; }
    public string? Paragraph { get; set; }
    public List<ObtainableRewardItemData>? RewardsList { get; set; }
    public bool? Published { get; set; }
    public DateTimeOffset? PublshedDate { get; set; }
    public List<string>? PlayfabIds { get; set; }
    public string? SegmentId { get; set; }
}

/// <summary>
/// Can name a segment, a list of players, or both; nothing here requires either.
/// </summary>
public sealed class MailInputData
{
    public string? Title { get; set; }
    public string? SubTitle { get; set; }
    public string? Paragraph { get; set; }
    public List<ObtainableRewardItemInputData>? RewardsList { get; set; }
    public string? SegmentId { get; set; }
    public List<string>? PlayfabIds { get; set; }
}

public sealed class InboxInputData
{
    public string? PlayerId { get; set; }
    public string? Title { get; set; }
    public string? SubTitle { get; set; }
    public string? Paragraph { get; set; }
    public List<ObtainableRewardItemInputData>? RewardsList { get; set; }
}

/// <summary>
/// The sending twin of ObtainableRewardItemData, used by both mail inputs.
/// </summary>
public sealed class ObtainableRewardItemInputData
{
    public string? FriendlyId { get; set; }
    public int? Amount { get; set; }
}
