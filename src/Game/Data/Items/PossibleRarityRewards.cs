namespace PawBrawl.Data.Items;

/// <summary>Some item of a kind and rarity.</summary>
public sealed record PossibleRarityRewards(string[] ContentType, string Rarity, int Amount);
