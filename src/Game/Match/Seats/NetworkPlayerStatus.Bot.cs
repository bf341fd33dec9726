using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Data.Skins;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Seats;

/// <summary>A bot's seat: the host makes up who sits there.</summary>
public sealed partial class NetworkPlayerStatus
{
    const int c_LowestLevel = 3, c_HighestLevel = 29, c_Buddies = 3;

    /// <summary>Battles after which a player is no beginner.</summary>
    const int c_Beginnings = 10;

    /// <summary>What the quick start wants for this seat. Given before the spawn, on the host.</summary>
    [NotSetting] internal PBPlayerSet? Preset { get; set; }

    void SetBotStatus()
    {
        string id = DrawId();
        if (Preset != null) Team = Preset.ForceTeam;
        (PlayFabID, EntityID) = (id, Guid.NewGuid().ToString());
        SetPlayerStatus((Preset?.ToLoadout() ?? DrawLoadout(id)) with { Skin = AvatarSkinConfigData.GenerateRandomSkin(id, isAnybody: true) });
        IsReady = true;
    }

    /// <summary>On the host, once it is known who plays: a beginner's rivals look like beginners.</summary>
    internal static void SuitBots()
    {
        foreach (var seat in GetAllNetworkPlayerStatus())
        {
            if (!seat.IsBot || seat.Level <= HighestLevel) continue;
            string id = DrawId();
            (int level, string card) = DrawPerson(id);
            (seat.PlayFabID, seat.Level, seat.CurrentNameCardID) = (id, level, card);
        }
    }

    static int HighestLevel =>
        GetAllNetworkPlayerStatus().Where(static seat => !seat.IsBot).Select(static seat => seat.BattleCount).DefaultIfEmpty(c_Beginnings).Min() is < c_Beginnings and var battles ? c_LowestLevel + 1 + battles / 2 : c_HighestLevel;

    static string DrawId()
    {
        int highest = HighestLevel;
        string id;
        do id = Guid.NewGuid().ToString();
        while (DrawLevel(RandomOf(id)) > highest);
        return id;
    }

    static Random RandomOf(string id) => new(id.Aggregate(17, static (hash, letter) => unchecked(hash * 31 + letter)));
    static int DrawLevel(Random random) => random.Next(c_LowestLevel, c_HighestLevel + 1);

    /// <summary>Level and name card follow from the id.</summary>
    static (int Level, string Card) DrawPerson(string id)
    {
        var random = RandomOf(id);
        int level = DrawLevel(random);
        var cards = CatalogItemManager.Current?.GetItemsByType(EItemContentType.NameCard) ?? [];
        return (level, cards.Count > 0 ? cards[random.Next(cards.Count)].Id.ToString() : "");
    }

    static MatchLoadout DrawLoadout(string id)
    {
        var (level, card) = DrawPerson(id);
        return new()
        {
            Buddies = [.. ConstructBotBuddiesTeam().Select(static buddy => new BuddySlot(buddy.ToString(), BuddySkinCatalogItemData.GetRandomSkinFromFriendlyID(buddy.ToString(), EItemRarity.Rare, considererRarity: true) ?? ""))],
            Weapon = ((EVoduzWeapon)Lehmer.Range((int)EVoduzWeapon.TennisBall, (int)EVoduzWeapon.Count)).ToString(),
            Ultimate = ((EUltimate)Lehmer.Range(0, (int)EUltimate.Count)).ToString(),
            Level = level,
            NameCard = card,
        };
    }

    /// <summary>Three of three different classes.</summary>
    static List<EBuddy> ConstructBotBuddiesTeam()
    {
        var species = Enum.GetValues<EBuddy>().Where(static b => b is > EBuddy.None and < EBuddy.Count && BuddyStatsRSD.Look(FriendlyID.Get(b.ToString())) != null).ToList();
        var classes = Enum.GetValues<EBuddyClass>().Where(static c => c is > EBuddyClass.None and < EBuddyClass.Count).ToList();
        species.Randomize();
        classes.Randomize();
        var team = classes.Take(c_Buddies).Select(c => species.Find(b => PawBrawlHelper.IsBuddyBuddyClass(b.ToString(), c))).ToList();
        return team;
    }
}
