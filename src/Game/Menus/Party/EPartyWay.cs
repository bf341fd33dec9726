namespace PawBrawl.Menus.Party;

/// <summary>How a player comes into a party. It decides what he is told when there is none.</summary>
enum EPartyWay
{
    /// <summary>He begins it.</summary>
    New,

    /// <summary>He has typed its code.</summary>
    Code,
    Invitation,

    /// <summary>He was a member before, and comes from a match or after a gap in his line.</summary>
    Back,
}
