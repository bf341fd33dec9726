/*
 * Shows one communication item: gestures are played by the avatar and repeated after a pause,
 * other kinds appear as an icon in a bubble. Picked cards and resets both go through DisplayItem,
 * which sets the item, icon and bubble and then calls Perform. Equipping writes nothing here; it
 * opens the wheel menu with the item for the player to place. The kind set by ResetSelection
 * decides about the bubble, so that call must come before cards of another kind are shown.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>Something to say: the avatar says it in a bubble, or does it.</summary>
public sealed class EmoteDisplayRenderer : StageDisplayRenderer<InGameCommunicationCatalogItemData>
{
    const string c_Gesture = "Gesture", c_Pop = "Bubble";

    /// <summary>Seconds until a gesture is shown again.</summary>
    const float c_Rest = 3.5f;

    WardrobeAvatar? m_Avatar;
    FSM? m_Fsm;
    Image? m_IconImage;
    SceneObject? m_Bubble;
    EInGameCommunicationType m_CommType;
    /// <summary>
    /// Seconds since the last Perform, which sets it back to zero.
    /// </summary>
    float m_Rested;

    public event Action? OnOpenCommWheelsMenu;

    public void Init(FSM fsm, WardrobeAvatar? avatar) => (m_Fsm, m_Avatar) = (fsm, avatar);

    public void OnCommunicationCardChanged(BaseCatalogItemCardRenderer card)
    {
        if (card.IsDefault) DisplayItem(null);
        else if (card.Data is InGameCommunicationCatalogItemData item) DisplayItem(item);
        // Set after DisplayItem and before UpdateButtons, so the buttons are drawn for the new
        // card's ownership.
        m_IsOwned = card.OwnerShip != EOwnerShip.LOCKED;
        UpdateButtons();
    }

    /// <summary>The first of them on the wheel.</summary>
    public void ResetSelection(EInGameCommunicationType type)
    {
        m_CommType = type;
        DisplayItem(FashionGameDataManager.Instance.GetFirstEquipedItemByType(type));
        m_IsOwned = true;
        UpdateButtons();
    }

    /// <summary>After it was bought.</summary>
    public void Refresh(InGameCommunicationCatalogItemData item)
    {
        m_IsOwned = ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(item.FriendlyID) == true;
        UpdateButtons();
    }

    /// <summary>
    /// Lets the popup after a purchase take the same way as a click on the equip button, with the
    /// same ownership check.
    /// </summary>
    public void EquipSelectedItem() => OnEquipButtonClicked();

    /// <summary>The page is seen, or left.</summary>
    public void SetShown(bool shown)
    {
        // Gestures have no bubble, so being shown is not enough to turn it on.
        m_Bubble.Live()?.SetActive(shown && HasBubble);
        if (shown) Perform(); else m_Avatar?.StopGesture();
    }

    public override void EnableNoSelectionMode(bool enable)
    {
        base.EnableNoSelectionMode(enable);
        m_Bubble.Live()?.SetActive(!enable && HasBubble);
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("CommsWheelButton")) return false;
        OnOpenCommWheelsMenu?.Invoke();
        // Opens the wheel just to look at or arrange it: no item is brought along.
        if (m_Fsm != null) CommsWheelSelectionMenuState.Show(m_Fsm, applyMode: false, null);
        return true;
    }

    protected override void OnEquipButtonClicked()
    {
        base.OnEquipButtonClicked();
        // An item not owned, or a display without a state machine, never gets as far as the wheel.
        if (m_Fsm == null || !m_IsOwned) return;
        OnOpenCommWheelsMenu?.Invoke();
        CommsWheelSelectionMenuState.Show(m_Fsm, applyMode: true, m_CurrentSelectedItem);
    }

    protected override void FrontUpdate()
    {
        base.FrontUpdate();
        // The pause is counted only while the display is active and a gesture is selected.
        if (!TQActiveInHierarchy || m_CommType != EInGameCommunicationType.Gesture || m_CurrentSelectedItem == null) return;
        m_Rested += World.Clock.RealDelta;
        // Strictly more than the pause: with frames of 0.5 s the seventh reaches 3.5 and does
        // nothing, and the eighth, at 4.0, plays the gesture again.
        if (m_Rested > c_Rest) Perform();
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_IconImage, m_Bubble) = (Root!.Find("IconImage")?.Get<Image>(), Root.Find("Bubble"));
    }

    bool HasBubble => m_CommType != EInGameCommunicationType.Gesture;

    void DisplayItem(InGameCommunicationCatalogItemData? item)
    {
        m_CurrentSelectedItem = item;
        ShowItem(item);
        // No item gets the empty icon. If no sprite is found, the previous one stays.
        if (m_IconImage != null && (item != null ? item.Sprite : MainLobbyHelper.GetCommunicationIcon("EmptyEmote")) is { } sprite) m_IconImage.Sprite = sprite;
        // The bubble is switched on or off before its animation is started.
        m_Bubble.Live()?.SetActive(HasBubble);
        AnimActivator.PlayAnimations(m_Bubble, c_Pop);
        Perform();
    }

    void Perform()
    {
        m_Rested = 0;
        // The avatar knows gestures without the prefix, so an id like "GestureWave" is played as
        // "Wave". Anything else, also no item, stops a gesture that is still running.
        if (m_CurrentSelectedItem is { CommunicationType: EInGameCommunicationType.Gesture } gesture) m_Avatar?.Play(gesture.FriendlyID!.ToString().Replace(c_Gesture, ""));
        else m_Avatar?.StopGesture();
    }
}
