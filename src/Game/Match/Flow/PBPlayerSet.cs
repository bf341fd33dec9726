using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;

namespace PawBrawl.Match.Flow;

/// <summary>What somebody brings into a quick start.</summary>
public sealed record PBPlayerSet
{
    const int c_Buddies = 3;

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

    /// <summary>Something else in each match.</summary>
    public bool ForceRandomSet { get; init; }

    /// <param name="available">Buddies to choose from; without three, the usual ones come.</param>
    public PBPlayerSet Randomized(IEnumerable<string> available)
    {
        var buddies = available.Select(static id => Enum.TryParse(id, out EBuddy buddy) ? buddy : EBuddy.None).Where(static buddy => buddy is > EBuddy.None and < EBuddy.Count).Distinct().ToList();
        buddies.Randomize();
        if (buddies.Count < c_Buddies) buddies = [EBuddy.Reduruza, EBuddy.Vuzizo, EBuddy.Viveruz];
        return this with
        {
            Weapon = (EVoduzWeapon)Lehmer.Range((int)EVoduzWeapon.TennisBall, (int)EVoduzWeapon.Count), Ultimate = (EUltimate)Lehmer.Range(0, (int)EUltimate.Count),
            Buddy1 = buddies[0], Buddy2 = buddies[1], Buddy3 = buddies[2], BuddySkin1 = "", BuddySkin2 = "", BuddySkin3 = "",
        };
    }

    public MatchLoadout ToLoadout() => new()
    {
        Buddies = [new(Buddy1.ToString(), BuddySkin1), new(Buddy2.ToString(), BuddySkin2), new(Buddy3.ToString(), BuddySkin3)],
        Weapon = Weapon.ToString(), Ultimate = Ultimate.ToString(), Level = 1,
    };
}
