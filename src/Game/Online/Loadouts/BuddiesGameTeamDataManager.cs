using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Data.Loadouts;
using PawBrawl.Online.Session;

namespace PawBrawl.Online.Loadouts;

/// <summary>The player's team of three buddies. Menus change it here and save the user data when they close.</summary>
public sealed class BuddiesGameTeamDataManager : TQBehaviourManager<BuddiesGameTeamDataManager>
{
    public const int BuddyCountTeam = Data.Loadouts.BuddiesTeam.c_Places;

    Dictionary<FriendlyID, BuddySlot>? m_OwnedBuddiesSlot;

    /// <summary>Three that everybody has; new ones each time.</summary>
    public static List<BuddySlot> DefaultBuddyTeam => BuddiesGameTeam.DefaultTeam;

    /// <summary>None before the player's data is there.</summary>
    public BuddiesTeam? BuddiesTeam => ClientPlayFabManager.UserData?.BuddiesTeam;
    public bool HasTeam => BuddiesTeam != null;

    /// <summary>Each buddy that the player owns.</summary>
    public List<FriendlyID> FriendlyIdPossessedBuddy
    {
        get
        {
            if (m_OwnedBuddiesSlot is not { Count: >= BuddyCountTeam }) TQLog.Error("At least three buddies of level 5 are required in the player's inventory");
            return [.. m_OwnedBuddiesSlot?.Keys ?? Enumerable.Empty<FriendlyID>()];
        }
    }

    BuddySlot?[]? Places => BuddiesTeam?.BuddiesSlot;

    /// <summary>After buddies may have come to the inventory.</summary>
    public void Refresh() => InitPossessedBuddies();

    public void InitPossessedBuddies()
    {
        m_OwnedBuddiesSlot = [];
        foreach (var item in ClientPlayFabManager.InventoryItemManager?.GetItemsByType(EItemContentType.Buddy) ?? [])
            if (item is BuddyInventoryItemData { FriendlyID: { } buddy }) m_OwnedBuddiesSlot.TryAdd(buddy, new(buddy.ToString()));
        if (m_OwnedBuddiesSlot.Count < BuddyCountTeam) TQLog.Error("A minimum of 3 buddies in Inventory is required");
    }

    /// <summary>A team with an empty place, with a buddy that the player does not own, or with one twice, begins anew.</summary>
    public void SecurityCheckIsBuddiesInTeamsIsPossessed()
    {
        if (!HasTeam || !ClientPlayFabManager.IsInventoryReady) return;
        var seen = new HashSet<string>();
        foreach (var place in Places is { Length: BuddyCountTeam } places ? places : [null])
        {
            if (place?.IDBuddy is not { } buddy || !IsBuddyAvailableInTeam(buddy) || !seen.Add(buddy))
            {
                TQLog.Warning("Buddy unpossessed in buddy team or duplicate entry. Buddy team will be reinitialized. Buddy: " + place?.IDBuddy);
                ClientPlayFabManager.UserData!.BuddiesTeam = NewTeam();
                ClientPlayFabManager.UserData.Save();
                return;
            }
            if (place.IDSkin == buddy) place.IDSkin = null;
        }
    }

    /// <summary>The buddy's place, to be put into the team; the same one each time.</summary>
    public BuddySlot? GetBuddySlot(FriendlyID buddyID)
    {
        if (m_OwnedBuddiesSlot == null)
        {
            TQLog.Error("No buddy possessed.");
            return null;
        }
        if (!m_OwnedBuddiesSlot.TryGetValue(buddyID, out var slot)) m_OwnedBuddiesSlot[buddyID] = slot = new(buddyID.ToString());
        return slot;
    }

    public bool IsBuddyAvailableInTeam(FriendlyID selectedBuddy) => ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(selectedBuddy) == true;
    public bool IsPlayerPossessBuddy(FriendlyID selectedBuddy) => m_OwnedBuddiesSlot != null && IsBuddyAvailableInTeam(selectedBuddy);
    public bool IsBuddyAlreadyInTeam(FriendlyID selectedBuddy) => GetBuddyIndex(selectedBuddy) >= 0;

    /// <param name="skin">None for the buddy's own looks.</param>
    public bool IsSkinEquiped(FriendlyID buddy, FriendlyID? skin)
    {
        foreach (var place in Places ?? [])
        {
            if (place == null || place.IDBuddy != buddy.ToString()) continue;
            if (skin == null || string.IsNullOrEmpty(place.IDSkin)) return skin == null && string.IsNullOrEmpty(place.IDSkin);
            if (place.IDSkin == skin.ToString()) return true;
        }
        return false;
    }

    /// <summary>-1 when it is not in the team.</summary>
    public int GetBuddyIndex(FriendlyID buddyID) => Places != null ? Array.FindIndex(Places, place => place?.IDBuddy == buddyID.ToString()) : -1;

    /// <summary>In their order; none for an empty place.</summary>
    public List<FriendlyID?> GetBuddiesInCurrentTeam() => [.. (Places ?? []).Select(static place => FriendlyID.Get(place?.IDBuddy))];

    public BuddiesTeam? GetBuddiesTeam()
    {
        if (!HasTeam) TQLog.Error("The player data request failed or has not been received yet.");
        return BuddiesTeam;
    }

    /// <summary>Always none: what the avatar wears and fights with is <see cref="FashionGameDataManager"/>'s.</summary>
    public VoduzSlot? GetCurrentVoduzSlot() => null;

    public BuddySlot? GetCurrentBuddySlot(int idxBuddySlot)
    {
        if (!HasTeam) TQLog.Error("No BuddiesGameTeamlist detected.");
        else if (Places == null) TQLog.Error("No BuddiesGameTeam detected in team list.");
        return Places?.ElementAtOrDefault(idxBuddySlot);
    }

    /// <summary>Who was there leaves the team.</summary>
    public void ChangeBuddyAtIndex(FriendlyID buddyChanged, int idx, FriendlyID? skin)
    {
        if (Places == null) return;
        if (!IsPlace(idx)) TQLog.Error("Wrong buddy slot index. Must be 0 or 1 or 2. Given: " + idx);
        else if (GetBuddySlot(buddyChanged) is { } slot)
        {
            slot.IDSkin = skin;
            Places[idx] = slot;
        }
    }

    public void ApplyBuddySkin(FriendlyID buddyinTeam, FriendlyID? skin)
    {
        foreach (var place in Places ?? [])
            if (place != null && place.IDBuddy == buddyinTeam.ToString()) place.IDSkin = skin;
    }

    public BuddySlot? GetBuddyInTeam(FriendlyID buddyinTeam) => Places?.ElementAtOrDefault(GetBuddyIndex(buddyinTeam));

    public void SwapBuddy(int idxPos1, int idxPos2)
    {
        if (idxPos1 == idxPos2) TQLog.Info("SwapBuddies failed : same idx given.");
        else if (!IsPlace(idxPos1)) TQLog.Info("SwapBuddies failed : wrong first index given. Should be between 0 and 2, given: " + idxPos1);
        else if (!IsPlace(idxPos2)) TQLog.Info("SwapBuddies failed : wrong second index given. Should be between 0 and 2, given: " + idxPos2);
        else if (Places != null) (Places[idxPos1], Places[idxPos2]) = (Places[idxPos2], Places[idxPos1]);
    }

    /// <summary>The team of the first lessons, in their usual looks.</summary>
    public void SetDefaultFTUEBuddyTeam()
    {
        foreach (var (place, slot) in DefaultBuddyTeam.Index()) ChangeBuddyAtIndex(slot.IDBuddy!, place, null);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ClientPlayFabManager.AllDataRequestSuccess += LoadDataReceived;
        if (ClientPlayFabManager.IsUserDataReady) LoadDataReceived();
    }

    protected override void OnDestroyed()
    {
        ClientPlayFabManager.AllDataRequestSuccess -= LoadDataReceived;
        base.OnDestroyed();
    }

    /// <summary>The buddies of the starter pack; places that it leaves empty get those that everybody owns.</summary>
    static BuddiesTeam NewTeam()
    {
        var team = new BuddiesTeam();
        if (team.BuddiesSlot is not { } places || places.Contains(null)) team.BuddiesSlot = [.. DefaultBuddyTeam];
        return team;
    }

    static bool IsPlace(int index) => index is >= 0 and < BuddyCountTeam;

    void LoadDataReceived()
    {
        InitPossessedBuddies();
        SecurityCheckIsBuddiesInTeamsIsPossessed();
    }
}
