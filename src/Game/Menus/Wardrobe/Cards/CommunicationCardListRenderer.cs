/*
 * Narrows the in-game communications to one type and puts an entry of type None first. Init stores
 * the type and starts the list; GetCatalogItems filters by it and IsNothing recognises the None
 * entry.
 */
using PawBrawl.App.Cards;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>All of one kind that can be said in a match, after nothing at all.</summary>
public sealed class CommunicationCardListRenderer : OptionalCardListRenderer
{
    EInGameCommunicationType m_CommType;

    public void Init(EInGameCommunicationType type, List<CatalogItemData> selected)
    {
        // Before the inherited Init, as GetCatalogItems filters by it.
        m_CommType = type;
        Init([EItemContentType.InGameCommunication], ESelectionMode.Unique, selected);
    }

    protected override List<CatalogItemData> GetCatalogItems()
    {
        var items = base.GetCatalogItems();
        // An empty catalog stays empty, without the None entry.
        return items.Count == 0 ? [] : [new InGameCommunicationCatalogItemData(EInGameCommunicationType.None), .. items.Where(item => item is InGameCommunicationCatalogItemData { CommunicationType: var type } && type == m_CommType)];
    }

    protected override bool IsNothing(CatalogItemData data) => data is InGameCommunicationCatalogItemData { CommunicationType: EInGameCommunicationType.None };
}
