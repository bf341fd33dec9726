namespace PawBrawl.Match.Rules;

/// <summary>The teams; alone, every player is one. All stands for any team at starting points, Neutral for none at all.</summary>
public enum EPawBrawlTeam
{
    None = -1, Red, Blue, Orange, Green, Yellow, Purple, White, Black, All, Neutral, Count,
}
