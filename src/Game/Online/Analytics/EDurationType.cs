namespace PawBrawl.Online.Analytics;

/// <summary>What is timed of each unit in a match, for the reports.</summary>
public enum EDurationType { None = -1, Attack, Harvest, Defend, Inventory, PlayerActive, CC, Debuff, Buff, ActiveDurationWithDeath, ActiveDurationWithoutDeath, Count }
