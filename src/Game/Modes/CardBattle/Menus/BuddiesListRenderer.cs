using PawBrawl.App.Cards;
using PawBrawl.Data.Collection;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Controls;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>Buddies to look through, search, sort by age and choose from.</summary>
public sealed class BuddiesListRenderer : CardListRenderer<BuddyData, BaseBuddyCardRenderer, BuddyCardRenderer>
{
    SceneObject? m_EmptyCardTemplate, m_NothingFound;
    SearchBar? m_SearchBar;

    /// <summary>A card was chosen, or let go.</summary>
    public delegate void OnBuddyCardSelectionChangedHandler(BaseBuddyCardRenderer card, bool value);

    /// <summary>Who catches every day has hundreds.</summary>
    protected override bool BuildsOnlyWhatIsSeen => true;

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("Sort")) return false;
        FilterName = nameof(BuddyData.Age);
        return true;
    }

    /// <summary>Leaves those with that in their names.</summary>
    public void Search(string? request)
    {
        SortedCards = [.. Cards.Where(buddy => request != null && Localization.NameOf(buddy.DisplayName).Contains(request, StringComparison.OrdinalIgnoreCase))];
        m_NothingFound.Live()?.SetActive(SortedCards.Count == 0);
    }

    public override void DisplayDefaultCards()
    {
        base.DisplayDefaultCards();
        m_NothingFound.Live()?.SetActive(false);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_EmptyCardTemplate = Root!.Find("EmptyCardTemplate");
        m_EmptyCardTemplate.Live()?.SetActive(false);
        m_NothingFound = Root.Find("NothingFound");
        m_SearchBar = Root.GetBelow<SearchBar>(includeInactive: true);
        if (m_SearchBar == null) return;
        m_SearchBar.OnSearchRequested += Search;
        m_SearchBar.OnResetRequested += DisplayDefaultCards;
    }

    protected override bool IsDataCustom(BuddyData data) => BaseBuddyCardRenderer.IsNobody(data);

    protected override BaseBuddyCardRenderer? CreateCustomCard(BuddyData data)
    {
        if (m_EmptyCardTemplate == null) return null;
        var root = m_EmptyCardTemplate.Copy(m_EmptyCardTemplate.Parent);
        root.SetActive(true);
        var card = AddStateRenderer<EmptyBuddyCardRenderer>(root);
        card.Data = data;
        return card;
    }
}
