using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Modes.ActionWorld.Wild;

namespace PawBrawl.Modes.ActionWorld.Bag;

/// <summary>What is still missing in the player's collection, and how he gets it: said wherever something has come to its end.</summary>
public static class NextWish
{
    const int c_Oldest = 5;

    /// <summary>First all species, then older ones of those that are youngest.</summary>
    public static string Say()
    {
        var oldest = DataManager.MyPlayerBuddies.GroupBy(static buddy => buddy.Species).ToDictionary(static same => same.Key, static same => same.Max(static buddy => buddy.Age));
        var next = Enumerable.Range(0, (int)EBuddy.Count).Select(static species => (EBuddy)species).MinBy(species => oldest.GetValueOrDefault(species));
        int age = oldest.GetValueOrDefault(next);
        if (age >= c_Oldest) return Localization.GetLocalizedText("Ui_WishNothing");
        string land = HomeLand.Of(next).Name;
        if (age == 0) return Say("Ui_WishSpecies", land);
        string name = Localization.GetLocalizedText(next.ToString());
        var net = NetFor(age + 1);
        return net == ENetType.Base ? Say("Ui_WishOlder", name, land) : Say("Ui_WishNet", name, land, Localization.GetLocalizedText($"Ui_Net{net}"));
    }

    /// <summary>The plainest that can hold somebody so old.</summary>
    static ENetType NetFor(int age)
    {
        var net = ENetType.Base;
        while (net < ENetType.Gold && CaptureNetRSD.GetNetInfo(net)?.GetBuddyDifficulty(age) == EDifficultyQTE.Impossible) net++;
        return net;
    }

    static string Say(string text, params ReadOnlySpan<object?> about) => Localization.GetLocalizedText(text, about);
}
