/*
 * Shows one value of a wheel with picture and quantity, and grows while it is selected.
 * SetSelecterElement has to come first: it stores the value and reads the quantity once, and both
 * selection and colours rely on that stored number. Subclasses supply picture and quantity from
 * Element, so Element is set before either is asked for.
 */
using System.Globalization;
using System.Numerics;
using MetaGames.Tools;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.MetaGames.Inventory;

/// <summary>One place of a wheel. What the player has none of cannot be chosen.</summary>
public abstract class WheelElement<T> : TQBehaviour
{
    const float c_SelectedSize = 1.2f;

    static readonly Color s_MissingImage = new(1, 1, 1, 0.4f), s_MissingText = new(1, 0.3f, 0.3f, 0.9f);

    Image? m_ElementImage;
    Text? m_ElementQuantityText;
    SceneObject? m_Chosen;
    Color m_TextColor = Color.White;
    bool m_Selected;
    float m_SizeRatio = 1;

    public Area RectTransform => Get<Area>()!;
    public T? Element { get; private set; }
    public int Quantity { get; private set; }

    public void SetSelecterElement(T value, float sizeRatio)
    {
        Object.Name = value?.ToString() ?? "";
        (Element, m_SizeRatio) = (value, sizeRatio);
        // Drops an earlier selection and applies the new size ratio in one call; false needs no
        // quantity, which is read only afterwards.
        _SetSelected(false);
        Quantity = GetQuantity();
        RefreshView();
    }

    public void _SetSelected(bool selected)
    {
        // With a quantity of 0 a request to select turns into a deselection, without sound or
        // growth. Otherwise a ratio of 1.5 gives a scale of 1.8, and the sound plays only on the
        // change from unselected.
        selected &= Quantity > 0;
        if (selected && !m_Selected) new SoundEvent(EFmodEvent.PawBrawl_MetaGames_Common_Inventory_InventoryWheelSelect).Play();
        m_Selected = selected;
        Object.LocalScale = new Vector3(selected ? c_SelectedSize * m_SizeRatio : m_SizeRatio);
        m_Chosen.Live()?.SetActive(selected);
    }

    public void RefreshView()
    {
        if (m_ElementImage != null) (m_ElementImage.Sprite, m_ElementImage.Color) = (LoadSprite(), Quantity < 1 ? s_MissingImage : Color.White);
        if (m_ElementQuantityText != null) (m_ElementQuantityText.Value, m_ElementQuantityText.Color) = (Quantity.ToString(CultureInfo.InvariantCulture), Quantity < 1 ? s_MissingText : m_TextColor);
    }

    protected virtual Sprite? LoadSprite()
    {
        TQLog.Error("LoadSprite must be overriden with the correct method", this);
        return null;
    }

    protected virtual int GetQuantity() => 1;

    protected override void OnCreate()
    {
        base.OnCreate();
        (m_ElementImage, m_ElementQuantityText, m_Chosen) = (Object.Find("ElementImage")?.Get<Image>(), Object.Find("ElementQuantityText")?.Get<Text>(), Object.Find("Chosen"));
        m_ElementImage.IsValid("MGWheelElement.ElementImage");
        // Keeps the colour the text came with, because RefreshView overwrites it for a missing
        // item and needs it again later.
        if (m_ElementQuantityText.IsValid("MGWheelElement.ElementQuantityText")) m_TextColor = m_ElementQuantityText!.Color;
    }
}

/// <summary>The same for an owned item.</summary>
public sealed class InventoryWheelElement : WheelElement<InventoryItemData>
{
    protected override Sprite? LoadSprite() => MGCommonRessourcesHelper.LoadItemSpriteFromID(Element?.FriendlyID);
    /// <summary>
    /// No element counts as none owned, so an empty place cannot be selected.
    /// </summary>
    protected override int GetQuantity() => Element?.Quantity ?? 0;
}
