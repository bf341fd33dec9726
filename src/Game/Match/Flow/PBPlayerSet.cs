using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;

namespace PawBrawl.Match.Flow;

/// <summary>What somebody brings into a quick start.</summary>
public sealed record PBPlayerSet
{
    public EBuddy Buddy1 { get; init; } = EBuddy.Ridev;
    public EBuddy Buddy2 { get; init; } = EBuddy.Vuzizo;
    public EBuddy Buddy3 { get; init; } = EBuddy.Reduruza;

    /// <summary>Empty for the buddy's own looks.</summary>
    public string BuddySkin1 { get; init; } = "";
    public string BuddySkin2 { get; init; } = "";
    public string BuddySkin3 { get; init; } = "";
    public EVoduzWeapon Weapon { get; init; } = EVoduzWeapon.TennisBall;
    public EUltimate Ultimate { get; init; } = EUltimate.CounterStrike;

    /// <summary>None for the team that the match gives.</summary>
    public EPawBrawlTeam ForceTeam { get; init; } = EPawBrawlTeam.None;

    public MatchLoadout ToLoadout() => new()
    {
        Buddies = [new(Buddy1.ToString(), BuddySkin1), new(Buddy2.ToString(), BuddySkin2), new(Buddy3.ToString(), BuddySkin3)],
        Weapon = Weapon.ToString(), Ultimate = Ultimate.ToString(), Level = 1,
    };
}
