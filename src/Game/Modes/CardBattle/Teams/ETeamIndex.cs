namespace PawBrawl.Modes.CardBattle.Teams;

/// <summary>The sides of a battle. Everything in the field that belongs to one has its name as tag.</summary>
public enum ETeamIndex
{
    Team1, Team2, Team3, Team4, Count,
}
