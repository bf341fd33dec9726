using PawBrawl.Backend.Requests;

namespace PawBrawl.Menus.Results;

/// <summary>Where somebody stands in a team's picture.</summary>
public enum ETeamSummary { Buddy1, Buddy2, WorldAvatar, Buddy3 }

public enum EBuddyRole { Attack, Defend, Harvest }

/// <param name="TextId">The text's id; it may hold a place for the target number.</param>
public sealed record UIPanelMission(string TextId, int XpToEarn, int MissionOriginalValue, int ObjectiveCurrent, int ObjectiveMax);

public sealed record UIPanelRewards(int RankPts, int Crystals, int BuddyXp, UIBuddyXpRecap[] BuddyTeam);

public sealed record UIBuddyXpRecap(FriendlyID Buddy, EBuddyRole Role, int Level, int XpCurrent, int XpMax);

public sealed record UIRank(string RankImage, int XPCurrent, int XpMax);
