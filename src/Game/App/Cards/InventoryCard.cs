using PawBrawl.App.Items;
using PawBrawl.Backend.Requests;

namespace PawBrawl.App.Cards;

/// <summary>An owned thing with its name. What it shows follows the thing by itself. Waits for its first user.</summary>
public sealed class InventoryCard : BaseInventoryCard
{
    public InventoryItemCardUI? InventoryCardUI { get; private set; }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        InventoryCardUI = Root!.Find("InventoryItemCard")?.Get<InventoryItemCardUI>();
    }

    protected override void OnDataChanged()
    {
        base.OnDataChanged();
        InventoryCardUI.Live()?.SetData(Data);
    }

    protected override void OnUpdated(Entity entity) { }
}

/// <summary>Its picture, and how many of it there are. Both follow the thing by themselves. Waits for its first user.</summary>
public sealed class InventoryIconCard : BaseInventoryCard
{
    const string c_InventoryIcon = "InventoryItemIconQuantity";

    InventoryItemIconQuantity? m_Icon;

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_Icon = Root!.Find(c_InventoryIcon)?.Get<InventoryItemIconQuantity>();
    }

    protected override void OnDataChanged()
    {
        base.OnDataChanged();
        m_Icon.Live()?.SetData(Data);
    }

    protected override void OnUpdated(Entity entity) { }
}

/// <summary>For nothing. Waits for its first user.</summary>
public sealed class EmptyInventoryCard : BaseInventoryCard;
