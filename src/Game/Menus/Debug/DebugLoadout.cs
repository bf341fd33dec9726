/*
 * Fills dropdowns for the three buddies and the ultimate, and saves each change to the player's
 * data. OnSetRoot first collects the usable buddies, whose order all three buddy lists share, so
 * an option's index is also the index of its buddy. FillPlace and FillUltimates select what is
 * stored before they listen for changes. Their handlers skip a choice that is already in place,
 * which avoids needless saves.
 */
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Debug;

/// <summary>What the player brings into his matches, changed without the lobby's screens. It is stored like there.</summary>
public sealed class DebugLoadout : StateRenderer
{
    /// <summary>
    /// The index in this array is the buddy's slot in the team.
    /// </summary>
    static readonly string[] s_Places = ["FirstBuddyDropdown", "SecondBuddyDropdown", "ThirdBuddyDropdown"];

    List<FriendlyID> m_AllPlayableBuddiesFriendlyId = [];

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        var owned = InventoryItemManager.Current?.GetItemsByType(EItemContentType.Buddy).Select(static item => item.FriendlyID!) ?? [];
        // Keeps the buddies that are both owned and currently available. The available ones are
        // fetched once for the whole filter, not once per buddy.
        m_AllPlayableBuddiesFriendlyId = [.. owned.Where(ClientPlayFabManager.GetAvailableBuddies().Contains)];
        for (int i = 0; i < s_Places.Length; i++) FillPlace(i);
        FillUltimates();
    }

    void FillPlace(int place)
    {
        if (!FindComponent<Dropdown>(out var list, s_Places[place])) return;
        list.Options = [.. m_AllPlayableBuddiesFriendlyId.Select(static buddy => Localization.GetLocalizedText(buddy.ToString()))];
        // With no buddies there is nothing to select, and the fallback below would give -1.
        if (list.Options.Count == 0) return;
        // Gives -1 for an empty slot as well as for a stored buddy that is not in the list.
        int stored = FriendlyID.Get(BuddiesGameTeamDataManager.Instance.GetCurrentBuddySlot(place)?.IDBuddy) is { } buddy ? m_AllPlayableBuddiesFriendlyId.IndexOf(buddy) : -1;
        // The fallback takes a different buddy for each place while there are enough: the third
        // place gets index 2 of five buddies, but index 1 when there are only two.
        int chosen = stored >= 0 ? stored : Math.Min(place, list.Options.Count - 1);
        list.SetSilently(chosen);
        // Brings the team in line with what the list shows. With a stored buddy this changes
        // nothing, but a fallback is written to the team and saved as soon as the menu opens.
        ChangeBuddy(place, chosen);
        list.Changed += option => ChangeBuddy(place, option);
    }

    void ChangeBuddy(int place, int option)
    {
        var (team, buddy) = (BuddiesGameTeamDataManager.Instance, m_AllPlayableBuddiesFriendlyId[option]);
        if (team.GetCurrentBuddySlot(place)?.IDBuddy == buddy.ToString()) return;
        team.ChangeBuddyAtIndex(buddy, place, null);
        ClientPlayFabManager.UserDataModule?.SaveUserData();
    }

    void FillUltimates()
    {
        if (!FindComponent<Dropdown>(out var list, "UltimateDropdown")) return;
        // An option's index is cast straight to the enum and back, so the ultimates have to be
        // numbered from 0 without gaps, with Count after the last.
        list.Options = [.. Enumerable.Range(0, (int)EUltimate.Count).Select(static ultimate => Localization.GetLocalizedText(((EUltimate)ultimate).ToString()))];
        // If nothing readable is stored, the list keeps its own selection and nothing is written.
        if (Enum.TryParse<EUltimate>(FashionGameDataManager.Instance.FashionData?.Equipment?.IDUltimate, out var stored)) list.SetSilently((int)stored);
        list.Changed += static option =>
        {
            string ultimate = ((EUltimate)option).ToString();
            if (FashionGameDataManager.Instance.FashionData?.Equipment?.IDUltimate == ultimate) return;
            // The change has to reach the loadout before the save that follows.
            FashionGameDataManager.Instance.SetCurrentVoduzUltimate(FriendlyID.Get(ultimate));
            ClientPlayFabManager.UserDataModule?.SaveUserData();
        };
    }
}
