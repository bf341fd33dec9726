using PawBrawl.Online.MetaGames;

namespace PawBrawl.Tutorials.Lobby;

/// <summary>Something that can be won, and where.</summary>
public readonly record struct RewardKey(MGRewardSource Source, string FriendlyID);
