/*
 * Fills one row of the rank list with icon, name, points needed and rewards, and highlights the
 * player's own rank. SetRankData does the whole row and passes the rewards to SetRewards, which
 * writes crystals as a number and gives the rest to an item list. Children are looked up by name
 * at each call.
 */
using PawBrawl.App.League;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Rewards;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.League;

/// <summary>A rank of the league: what it takes and what it gives.</summary>
public sealed class RankRewardsUI : TQBehaviour
{
    const string c_Crystal = "Crystal";

    /// <param name="selected">It is the player's own.</param>
    public void SetRankData(ZenithLeagueRankData? rank, bool selected)
    {
        if (rank == null) return;
        // A band without a type is shown as Unranked.
        var type = rank.RankType ?? EZenithLeagueRankType.Unranked;
        if (MainLobbyHelper.GetRankIcon(type, withPedestal: true) is { } icon && Object.Find("RankIcon")?.Get<Image>() is { } picture) picture.Sprite = icon;
        Write("RankTitle", ZenithLeagueRankDisplay.NameOf(type));
        Write("RankThreshold", rank.RankPointsFrom is { } from ? DisplayHelper.DisplayWithThousandsSeparator(from, "n0") : "");
        // Highlight and flare are set together or not at all. The flare also needs a season whose
        // end was not yet told.
        if (Object.Find("SelectedBackground") is { } highlight && Object.Find("Flare") is { } flare)
        {
            highlight.SetActive(selected);
            flare.SetActive(selected && !ZenithLeagueDataManager.Instance.IsPopUpSeasonAlreadyShown());
        }
        Object.Find("Foreground")?.SetActive(!selected);
        SetRewards(rank.Rewards ?? []);
    }

    /// <summary>Crystals are told apart from all else.</summary>
    public void SetRewards(List<ObtainableRewardItemData> items)
    {
        if (Object.Find("InventoryItemRewardWithDescriptionList")?.Get<InventoryItemRewardWithDescriptionList>() is not { } list) return;
        // With no rewards the amount reads "0", and the item list is not touched.
        if (items.Count == 0)
        {
            Write("CrystalAmount", "0");
            return;
        }
        // OfType drops the items for which GetFrom gave null. ToList makes the rewards once,
        // though they are gone through twice below.
        var rewards = items.Select(static item => PossibleReward.GetFrom(item.FriendlyId, item.Amount)).OfType<PossibleReward>().ToList();
        foreach (var crystals in rewards.Where(IsCrystal)) Write("CrystalAmount", DisplayHelper.DisplayWithThousandsSeparator(crystals.MaxQuantity, "n0"));
        list.SetPossibleRewards([.. rewards.Where(static reward => !IsCrystal(reward))]);
    }

    /// <summary>
    /// A reward without catalogue data compares null with the name, which is false, so it goes to
    /// the item list.
    /// </summary>
    static bool IsCrystal(PossibleReward reward) => reward.CatalogItemData?.FriendlyID?.ToString() == c_Crystal;

    void Write(string name, string text)
    {
        if (Object.Find(name)?.Get<Text>() is { } label) label.Value = text;
    }
}
