using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.App.Cards;

/// <summary>A card for a thing of the catalog.</summary>
public class BaseCatalogItemCardRenderer : CardRenderer<CatalogItemData>
{
    const string c_Animation = "PassiveSelection", c_Worn = "Worn", c_Frame = "Frame";

    bool m_IsPassivelySelected;

    public EOwnerShip OwnerShip;

    /// <summary>Marks what the player wears or uses, whatever is chosen.</summary>
    public void EnablePassiveSelection(bool enable)
    {
        if (m_IsPassivelySelected == enable) return;
        m_IsPassivelySelected = enable;
        var mark = Root.Live()?.Find(c_Worn);
        mark.Live()?.SetActive(enable);
        if (enable || mark == null) AnimActivator.PlayAnimations(Root, c_Animation, mirrored: !enable);
    }
    /// <summary>Others find the card by its item.</summary>
    protected override void OnDataChanged()
    {
        base.OnDataChanged();
        if (Root != null && Data?.FriendlyID is { } id) Root.Name = id.ToString();
    }

    /// <summary>What is not rare at all looks common.</summary>
    protected void ShowRarity(EItemRarity rarity)
    {
        if (Root.Live()?.Find(c_Frame)?.Get<Image>() is { } frame) frame.Style = "rarity-" + (rarity == EItemRarity.None ? EItemRarity.Common : rarity).ToString().ToLowerInvariant();
    }
}
