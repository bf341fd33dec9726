using PawBrawl.App.Cards;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;
using PawBrawl.Menus.Shop;
using PawBrawl.Online.Loadouts;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Team;

/// <summary>All buddies of the game side by side: those that the player owns can be picked, the others can be had.</summary>
public sealed class PawsBrawlClassListRenderer : BaseCatalogItemCardListRenderer<PawBrawlClassCard>
{
    public const string c_Default = "Default";
    const string c_SelectedSwapCard = "SelectedSwapCard", c_Selection = "Selection";

    SceneObject? m_LockedCardTemplate;

    /// <summary>The cheapest first; what no shop sells comes before them.</summary>
    /// <param name="property">"EBuddyClass", or anything else for all.</param>
    public void FilterByArenaCard(string property, object value) => ApplyFilterAndSortingOnCards(FilterFunction(property, value), static item => PriceOf(item), ascending: true);

    /// <summary>The buddy is picked, or no longer.</summary>
    public void SelectCard(FriendlyID buddy, bool enable)
    {
        if (Cards.Find(item => item.FriendlyID == buddy) is not { } item || !TryGetCard(item, out var card)) return;
        if (card is PawBrawlClassCard owned)
        {
            owned.EnableSelectBackground(enable);
            owned.EnableInfoButton(true);
            // By the end of it the player may have picked another one.
            AnimActivator.PlayAnimations(owned.Root, c_Selection, mirrored: !enable, onEndAnimation: () => owned.EnableInfoButton(owned.IsPicked));
        }
        AnimActivator.PlayAnimations(card!.Root, c_SelectedSwapCard, mirrored: !enable);
        if (enable) new SoundEvent(EFmodEvent.Menu_ButtonPress_SelectBuddy).Play();
    }

    /// <summary>After the team has changed.</summary>
    public void UpdateCardsSize()
    {
        foreach (var card in CardsToRenderer.Values.OfType<PawBrawlClassCard>()) card.UpdateCardSizeForTeamMember();
    }

    /// <summary>Takes a friendly id as text; anything else makes all cards usable again.</summary>
    public override Control[]? EnableUniqueCard<TData>(TData data)
    {
        if (data is not string name)
        {
            DisabledCards = [];
            return null;
        }
        SelectedCards = [];
        if (FriendlyID.Get(name) is not { } buddy) return null;
        var kept = Cards.Where(item => item.FriendlyID == buddy && CardsToRenderer.ContainsKey(item)).ToList();
        DisabledCards = [.. Cards.Except(kept)];
        var toggles = kept.Select(item => CardsToRenderer[item].CardToggle).OfType<Control>().ToArray();
        if (toggles is [var first, ..]) CoroutineManager.DelayOneFrame(() =>
        {
            if (first != null) first.Object.GetAbove<ScrollView>()?.Reveal(first.Get<Area>()!);
        });
        return toggles;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_LockedCardTemplate = Root!.Find("LockedCardTemplate");
        m_LockedCardTemplate.Live()?.SetActive(false);
    }

    protected override bool IsDataCustom(CatalogItemData data) => data.FriendlyID is not { } buddy || !BuddiesGameTeamDataManager.Instance.IsBuddyAvailableInTeam(buddy);

    protected override BaseCatalogItemCardRenderer? CreateCustomCard(CatalogItemData data)
    {
        if (m_LockedCardTemplate == null) return null;
        var card = AddStateRenderer<LockedPawBrawlClassCard>(m_LockedCardTemplate.Copy(m_LockedCardTemplate.Parent));
        card.Data = data;
        return card;
    }

    static Func<CatalogItemData, bool> FilterFunction(string property, object value) => property != nameof(EBuddyClass)
        ? static _ => true
        : item => PawBrawlHelper.GetBuddyClass(item.FriendlyID).ToString() == value.ToString();

    static int PriceOf(CatalogItemData item) => PurchaseManager.Instance.FindShop(item) ? item.GetStorePrice() : 0;
}
