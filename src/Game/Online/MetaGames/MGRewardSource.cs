namespace PawBrawl.Online.MetaGames;

/// <summary>Side games that give rewards.</summary>
public enum MGRewardSource { None, BuddyAdventure, Expedition, Shelter, Garden, Count }
