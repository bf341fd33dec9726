/*
 * Shows the cards for one body part and keeps their marks in step with the avatar skin that
 * FashionGameDataManager holds. Init only notes part and colour; the card list is made when the
 * tab is first selected. A picked card goes out through OnSkinPartCardSelectionChanged, and it is
 * for the listener to change what is worn. OnLoadoutChanged then renews the marks.
 */
using System.Numerics;
using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>All there is for one part of the body. What is worn is marked, also when that changes elsewhere.</summary>
public sealed class PBSkinPartsTabContentRenderer : TabsContentRenderer
{
    SkinPartCardListRenderer? m_CardListRenderer;
    ScrollView? m_ScrollRect;
    /// <summary>
    /// The worn colour as last seen; OnLoadoutChanged compares it with the present one to decide
    /// whether the cards need a refresh.
    /// </summary>
    Color? m_Color;
    EItemFilter m_Filter;

    /// <summary>The player picked a card.</summary>
    public event Action<BaseCatalogItemCardRenderer, EAvatarSkinBodyPart>? OnSkinPartCardSelectionChanged;
    public event Action<EAvatarSkinBodyPart>? OnSkinPartTabsContentUnselected;

    public EAvatarSkinBodyPart BodyPart { get; private set; }

    /// <summary>
    /// Null when there is no avatar skin or nothing is worn on this part.
    /// </summary>
    Color? WornColor => FashionGameDataManager.Instance.GetAvatarSkin()?.SkinItems.GetValueOrDefault(BodyPart)?.Color;

    /// <summary>Its cards are made when it is opened.</summary>
    public void Init(EAvatarSkinBodyPart part) => (BodyPart, m_Color) = (part, WornColor);

    public AvatarSkinCatalogItemData? GetSelectedItem() => FashionGameDataManager.Instance.GetAvatarSkin()?.SkinItems.GetValueOrDefault(BodyPart)?.SkinItem;
    public List<CatalogItemData> GetSelectedList() => GetSelectedItem() is { } item ? [item] : [];

    public void ApplyFilter(EItemFilter filter)
    {
        // Kept because the list may not exist yet; MakeCards applies it then.
        m_Filter = filter;
        m_CardListRenderer?.FilterByOwnership(filter, ascending: true);
    }

    /// <summary>Whether it has a card that the filter leaves.</summary>
    public bool IsItemIsInSortedList(CatalogItemData? item) => item != null && m_CardListRenderer?.SortedCards.Contains(item) == true;
    public void Refresh() => m_CardListRenderer?.Refresh();

    public void ResetVerticalScrollBar()
    {
        if (m_ScrollRect != null) m_ScrollRect.NormalizedPosition = Vector2.UnitY;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (FashionGameDataManager.IsInstanciated) FashionGameDataManager.Instance.OnLoadoutChanged -= OnLoadoutChanged;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_ScrollRect = Root!.Find("ScrollView")?.Get<ScrollView>();
        FashionGameDataManager.Instance.OnLoadoutChanged += OnLoadoutChanged;
    }

    protected override void OnContentSelected()
    {
        // The cards come before the base call, so the list is there once selection goes on.
        // Without a body part there is nothing to list, and a later selection tries again.
        if (m_CardListRenderer == null && BodyPart != EAvatarSkinBodyPart.None) MakeCards();
        base.OnContentSelected();
    }

    /// <summary>What was only tried on is forgotten.</summary>
    protected override void OnContentUnselected()
    {
        base.OnContentUnselected();
        // A tab that was never opened has no selection to put back and does not report that it was
        // left.
        if (m_CardListRenderer == null || Root == null) return;
        OnSkinPartTabsContentUnselected?.Invoke(BodyPart);
        // Puts the selection back to the worn piece, or to an empty list if the part is bare.
        m_CardListRenderer.SelectedCards = GetSelectedList();
    }

    void MakeCards()
    {
        m_CardListRenderer = AddStateRenderer<SkinPartCardListRenderer>(Root);
        m_CardListRenderer.OnCardSelectionChanged += OnCardSelectionChanged;
        m_CardListRenderer.ShowCustomCard = true;
        m_CardListRenderer.Init(BodyPart, GetSelectedList());
        ApplyFilter(m_Filter);
        m_CardListRenderer.PassiveSelected = GetSelectedList();
    }

    void OnCardSelectionChanged(BaseCatalogItemCardRenderer card, bool isSelected)
    {
        // The list also reports cards that lose their selection; passing those on would put on the
        // piece just left.
        if (!isSelected) return;
        OnSkinPartCardSelectionChanged?.Invoke(card, BodyPart);
        new SoundEvent(EFmodEvent.Menu_ButtonPress_Equip_Clothes).Play();
    }

    void OnLoadoutChanged()
    {
        if (m_CardListRenderer == null) return;
        m_CardListRenderer.PassiveSelected = GetSelectedList();
        // Another piece in the same colour needs only the new mark set above. From red to blue, or
        // from bare to any colour, the values differ and the cards are refreshed.
        if (m_Color == WornColor) return;
        m_Color = WornColor;
        Refresh();
    }
}
