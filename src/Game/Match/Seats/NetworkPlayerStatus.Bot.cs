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

    /// <summary>What the quick start wants for this seat. Given before the spawn, on the host.</summary>
    [NotSetting] internal PBPlayerSet? Preset { get; set; }

    void SetBotStatus()
    {
        string id = Guid.NewGuid().ToString();
        if (Preset != null) Team = Preset.ForceTeam;
        (PlayFabID, EntityID) = (id, Guid.NewGuid().ToString());
        SetPlayerStatus((Preset?.ToLoadout() ?? DrawLoadout(id)) with { Skin = AvatarSkinConfigData.GenerateRandomSkin(id, isAnybody: true) });
        IsReady = true;
    }

    /// <summary>Level and name card follow from the id.</summary>
    static MatchLoadout DrawLoadout(string id)
    {
        var random = new Random(id.Aggregate(17, static (hash, letter) => unchecked(hash * 31 + letter)));
        var cards = CatalogItemManager.Current?.GetItemsByType(EItemContentType.NameCard) ?? [];
        return new()
        {
            Buddies = [.. ConstructBotBuddiesTeam().Select(static buddy => new BuddySlot(buddy.ToString(), BuddySkinCatalogItemData.GetRandomSkinFromFriendlyID(buddy.ToString(), EItemRarity.Rare, considererRarity: true) ?? ""))],
            Weapon = ((EVoduzWeapon)Lehmer.Range((int)EVoduzWeapon.TennisBall, (int)EVoduzWeapon.Count)).ToString(),
            Ultimate = ((EUltimate)Lehmer.Range(0, (int)EUltimate.Count)).ToString(),
            Level = random.Next(c_LowestLevel, c_HighestLevel + 1),
            NameCard = cards.Count > 0 ? cards[random.Next(cards.Count)].Id.ToString() : "",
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
