using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>A buddy that a card has sent out.</summary>
public sealed class BattleBuddyData(TeamBattleData team, BuddyData buddy) : BattleCharacterData(team, BuddiesBattleRSD.GetBuddy(buddy.Species)!, buddy)
{
    public BuddyData Buddy { get; } = buddy;
}
