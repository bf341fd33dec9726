using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>All of one kind that can be said in a match, after nothing at all.</summary>
public sealed class CommunicationCardListRenderer : CatalogCardListRenderer
{
    EInGameCommunicationType m_CommType;
    SceneObject? m_EmptyCardTemplate;

    public void Init(EInGameCommunicationType type, List<CatalogItemData> selected)
    {
        m_CommType = type;
        Init([EItemContentType.InGameCommunication], ESelectionMode.Unique, selected);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_EmptyCardTemplate = Root!.Find("EmptyCardTemplate");
        m_EmptyCardTemplate.Live()?.SetActive(false);
    }

    protected override List<CatalogItemData> GetCatalogItems()
    {
        var items = base.GetCatalogItems();
        return items.Count == 0 ? [] : [new InGameCommunicationCatalogItemData(EInGameCommunicationType.None), .. items.Where(item => item is InGameCommunicationCatalogItemData { CommunicationType: var type } && type == m_CommType)];
    }

    protected override BaseCatalogItemCardRenderer? CreateCustomCard(CatalogItemData data)
    {
        if (data is not InGameCommunicationCatalogItemData item) return null;
        if (item.CommunicationType != EInGameCommunicationType.None) return base.CreateCustomCard(data);
        var card = CopyCard<CatalogItemEmptyCardRenderer>(m_EmptyCardTemplate, data);
        if (card != null) card.IsDefault = true;
        return card;
    }
}
