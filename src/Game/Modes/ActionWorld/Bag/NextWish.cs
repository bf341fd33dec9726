using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Modes.ActionWorld.Exploration;
using PawBrawl.Modes.ActionWorld.Wild;

namespace PawBrawl.Modes.ActionWorld.Bag;

/// <summary>What is still missing in the player's collection, and how he gets it: said wherever something has come to its end.</summary>
public static class NextWish
{
    const int c_Oldest = 5;

    /// <summary>First all species, then older ones of those that are youngest.</summary>
    public static string Say()
    {
        // The map says it before anything else has opened the collection.
        FirstVisit.Begin();
        if (Youngest() is not var (species, age)) return Localization.GetLocalizedText("Ui_WishNothing");
        string land = HomeLand.Of(species).Name;
        if (age == 0) return Localization.GetLocalizedText("Ui_WishSpecies", land);
        string name = Localization.GetLocalizedText(species.ToString());
        var net = NetFor(age + 1);
        if (net == ENetType.Base) return Localization.GetLocalizedText("Ui_WishOlder", name, land);
        string netName = Localization.GetLocalizedText($"Ui_Net{net}");
        return BuddyMarket.NetsOf(net) != 0 ? Localization.GetLocalizedText("Ui_WishNet", name, land, netName) : Localization.GetLocalizedText("Ui_WishBuy", name, land, netName, BuddyMarket.PriceOf(net));
    }

    /// <summary>Of which species the player's oldest is the youngest, and its age; 0 without one. None when all are as old as they get.</summary>
    static (EBuddy Species, int Age)? Youngest()
    {
        var oldest = DataManager.MyPlayerBuddies.GroupBy(static buddy => buddy.Species).ToDictionary(static same => same.Key, static same => same.Max(static buddy => buddy.Age));
        var wanted = Enumerable.Range(0, (int)EBuddy.Count).Select(static species => (EBuddy)species).Select(species => (Species: species, Age: oldest.GetValueOrDefault(species))).Where(static buddy => buddy.Age < c_Oldest).ToList();
        // Of equal ones, somebody who lives where the player is: he need not go away for him.
        var here = ActionWorldGameManager.Instance.Live()?.AWGameScene;
        return wanted.Count > 0 ? wanted.MinBy(buddy => (buddy.Age, HomeLand.Of(buddy.Species).Scene != here)) : null;
    }

    /// <summary>The plainest that mostly holds somebody so old. From those that can just do it, most get away.</summary>
    static ENetType NetFor(int age)
    {
        var net = ENetType.Base;
        while (net < ENetType.Gold && CaptureNetRSD.GetNetInfo(net)?.GetBuddyDifficulty(age) > EDifficultyQTE.Medium) net++;
        return net;
    }
}
