/*
 * Puts one piece of clothing on the stage and tries it on the avatar, leaving the worn skin as it
 * is until a button or a colour choice changes it. A picked card and a reset to what is worn both
 * end in UpdateSkinPart for a piece, or in ShowNothing for a bare part. They then set the owned
 * and equipped flags, and UpdateButtons has to come after those. The body part is remembered apart
 * from the piece, because a bare part has no piece to ask.
 */
using PawBrawl.App.Cards;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>One piece of clothing, tried on. Only the button keeps it.</summary>
public sealed class AppearanceDisplayRenderer : StageDisplayRenderer<SkinData>
{
    const string c_Joy = "Victory";

    WardrobeAvatar? m_Avatar;
    FSM? m_Fsm;
    Button? m_ColorButton;
    /// <summary>
    /// Must be set before ShowNothing, which takes off and checks this part. With no piece selected
    /// it is also the only record of what the equip button should clear.
    /// </summary>
    EAvatarSkinBodyPart m_CurrentBodyPart;

    public event Action? OnOpenColorMenu;

    protected override string EquippedTextId => "Ui_Worn";

    /// <summary>Asked for each time: the services may have sent it anew.</summary>
    static AvatarSkinConfigData? Worn => FashionGameDataManager.Instance.GetAvatarSkin();

    public void Init(FSM fsm, WardrobeAvatar? avatar) => (m_Fsm, m_Avatar) = (fsm, avatar);

    /// <summary>In the colour of what is worn there.</summary>
    public static SkinData UpdateSkinDataWithColor(AvatarSkinCatalogItemData item) => new(item.BodyPart, item.FriendlyID, Worn?.SkinItems.GetValueOrDefault(item.BodyPart)?.Color ?? SkinColors.GetDefaultColor(item.BodyPart));

    /// <summary>
    /// The worn id is a string, so the catalog id is turned into one before comparing. No item, no
    /// id or no loaded skin gives false.
    /// </summary>
    public static bool IsEquiped(AvatarSkinCatalogItemData? item) => item?.FriendlyID is { } id && Worn?.SkinItems.GetValueOrDefault(item.BodyPart)?.SkinItemID == id.ToString();
    /// <summary>
    /// An entry with a null or empty id counts as bare.
    /// </summary>
    public static bool IsBodypartEquiped(EAvatarSkinBodyPart part) => Worn?.SkinItems.GetValueOrDefault(part)?.SkinItemID is { Length: > 0 };

    public void UpdateSkinPart(AvatarSkinCatalogItemData item)
    {
        // The piece is rebuilt on each call, so it takes the colour that Worn has at this moment.
        m_CurrentSelectedItem = UpdateSkinDataWithColor(item);
        m_Avatar?.TryOn(m_CurrentSelectedItem);
        ShowItem(CatalogItemManager.Current?.GetItemByFriendlyID(item.FriendlyID) ?? item);
    }

    public void OnSkinCardChanged(BaseCatalogItemCardRenderer card, EAvatarSkinBodyPart part)
    {
        m_CurrentBodyPart = part;
        // The default card stands for wearing nothing on this part.
        if (card.IsDefault) ShowNothing();
        else if (Worn != null && card.Data is AvatarSkinCatalogItemData item)
        {
            UpdateSkinPart(item);
            (m_IsOwned, m_IsEquiped) = (card.OwnerShip != EOwnerShip.LOCKED, IsEquiped(item));
        }
        UpdateButtons();
    }

    /// <summary>What is worn there.</summary>
    public void ResetSelection(EAvatarSkinBodyPart part)
    {
        m_CurrentBodyPart = part;
        // No skin, no entry for the part and an entry without an item all end here.
        if (Worn?.SkinItems.GetValueOrDefault(part)?.SkinItem is not { } item) ShowNothing();
        else
        {
            UpdateSkinPart(item);
            m_IsEquiped = true;
        }
        // True in both branches: what is worn, or nothing at all, does not have to be bought.
        m_IsOwned = true;
        UpdateButtons();
        UpdateColorButton(part);
    }

    /// <summary>After it was bought.</summary>
    public void Refresh(AvatarSkinCatalogItemData item)
    {
        (m_IsOwned, m_IsEquiped) = (ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(item.FriendlyID) == true, IsEquiped(item));
        UpdateButtons();
    }

    /// <summary>Some parts have colours to choose from.</summary>
    public void UpdateColorButton(EAvatarSkinBodyPart part) => m_ColorButton.Live()?.Object.SetActive(SkinColors.GetColors(part) != null);

    public override void EnableNoSelectionMode(bool enable)
    {
        base.EnableNoSelectionMode(enable);
        // Leaving the mode asks the current part again, so the button does not come back for a
        // part without colours.
        if (enable) m_ColorButton.Live()?.Object.SetActive(false);
        else UpdateColorButton(m_CurrentBodyPart);
    }

    public override bool OnUIButton(Button button)
    {
        // The base gets the click first. False tells the caller that the button was not handled
        // here.
        if (base.OnUIButton(button)) return true;
        if (button != m_ColorButton) return false;
        GoToColorSelectionState();
        return true;
    }

    protected override void OnEquipButtonClicked()
    {
        // With no piece selected, equipping means baring the part, which is done here directly on
        // the worn skin. Without a part there is nothing to bare, and the flag and the avatar stay
        // as they are.
        if (m_CurrentSelectedItem != null) base.OnEquipButtonClicked();
        else if (m_CurrentBodyPart == EAvatarSkinBodyPart.None) return;
        else Worn?.RemoveBodyPart(m_CurrentBodyPart);
        m_IsEquiped = true;
        m_Avatar?.Play(c_Joy);
        UpdateButtons();
    }

    protected override void OnUnlockButtonClicked()
    {
        if (m_CurrentSelectedItem != null) base.OnUnlockButtonClicked();
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_ColorButton = Root!.Find("ColorButton")?.Get<Button>();
        m_ColorButton.Live()?.Object.SetActive(false);
    }

    /// <summary>
    /// Equipped is turned round here, since the choice shown is "nothing". With a hat worn, the
    /// default card gives false, so taking it off can still be confirmed; with a bare head it gives
    /// true.
    /// </summary>
    void ShowNothing()
    {
        m_CurrentSelectedItem = null;
        m_Avatar?.TakeOff(m_CurrentBodyPart);
        ShowItem(null);
        (m_IsOwned, m_IsEquiped) = (true, !IsBodypartEquiped(m_CurrentBodyPart));
    }

    void GoToColorSelectionState()
    {
        if (m_Fsm == null || m_CurrentSelectedItem is not { } piece) return;
        OnOpenColorMenu?.Invoke();
        // The menu gets its own SkinData, and the callback keeps using the piece that was selected
        // when the menu opened.
        ColorSelectionMenuState.Show(m_Fsm, new(piece.BodyPart, piece.SkinItemID, piece.Color), color =>
        {
            // The colour is stored first because UpdateSkinPart reads it back from Worn; the other
            // way round the avatar would be dressed in the old one.
            Worn?.SetColor(piece.BodyPart, color);
            if (piece.SkinItem is { } item) UpdateSkinPart(item);
        });
    }
}
