using PawBrawl.Data.Items;
using PawBrawl.UI.Motion;

namespace PawBrawl.App.Panels;

/// <summary>A card for a thing of the catalog.</summary>
public class BaseCatalogItemCardRenderer : CardRenderer<CatalogItemData>
{
    const string c_Animation = "PassiveSelection";

    bool m_IsPassivelySelected;

    public EOwnerShip OwnerShip;

    /// <summary>Marks what the player wears or uses, whatever is chosen.</summary>
    public void EnablePassiveSelection(bool enable)
    {
        if (m_IsPassivelySelected == enable) return;
        m_IsPassivelySelected = enable;
        AnimActivator.PlayAnimations(Root, c_Animation, mirrored: !enable);
    }
}
