using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Bots.Maps;

/// <summary>How the influence on a team's map passes.</summary>
/// <param name="Momentum">The share of a unit's influence that is lost at each update.</param>
/// <param name="InfluenceAutoDecrease">What it loses on top.</param>
public readonly record struct InfluenceMapData(float Momentum, EPawBrawlTeam Team, float InfluenceAutoDecrease);
