using PawBrawl.Netplay;

namespace PawBrawl.Menus.Party;

/// <summary>Somebody who has left the session in which the party is. His record has ended with that, so this is what is still known of him.</summary>
/// <param name="IsInGame">He has gone into a match, and the others are to follow.</param>
/// <param name="PlaysAgain">He has said so after a match, and gone home ahead.</param>
sealed record GoneMember(PlayerRef Player, string Id, string Name, bool IsInGame, bool PlaysAgain);
