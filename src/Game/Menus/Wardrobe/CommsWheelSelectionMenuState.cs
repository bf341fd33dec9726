/*
 * Shows the communication wheel, either just to look at or, in apply mode, to put the chosen item
 * into a place. Show sets the mode and the item, and OnPrefabLoaded reads them to set up the wheel
 * and the question. A pressed place goes through SaveSelectedEmote into the fashion data, and the
 * screen then closes.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Screens;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Widgets;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>The wheel of all that the player can say in a match, to look at it or to lay something into one of its places.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class CommsWheelSelectionMenuState : WardrobeMenuState
{
    CatalogItemData? m_SelectedItem;
    CommsWheelLobbyRenderer? m_WheelRdr;
    /// <summary>
    /// When off, the slot buttons cannot be pressed, and the question and the item are hidden.
    /// </summary>
    bool m_ApplyMode;

    public CommsWheelSelectionMenuState() : base(EPBAppState.CommsWheelSelectionMenu) => m_BackgroundBehaviour = EBackBehaviour.Hidden;

    /// <param name="applyMode">The place that the player presses gets the item.</param>
    /// <param name="selectedItem">None empties the place.</param>
    public static void Show(FSM fsm, bool applyMode, CatalogItemData? selectedItem, Action? onExitState = null)
    {
        // Has to be set before OnPrefabLoaded, which reads the mode once for the buttons and the
        // question.
        if (OpenAbove<CommsWheelSelectionMenuState>(fsm, EPBAppState.CommsWheelSelectionMenu, onExitState) is { } screen) (screen.m_ApplyMode, screen.m_SelectedItem) = (applyMode, selectedItem);
    }

    protected override void GoToPreviousState() => CloseWithAnim();

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_GuiPrefab!.Find("CommsWheelContent") is { } wheel)
        {
            m_WheelRdr = AddStateRenderer<CommsWheelLobbyRenderer>(wheel);
            m_WheelRdr.OnSlotSelected += (_, place) => SaveSelectedEmote(place);
            m_WheelRdr.SetSlotButtonsInteractable(m_ApplyMode);
        }
        m_GuiPrefab.Find("Question")?.SetActive(m_ApplyMode);
        if (m_GuiPrefab.Find("SelectedItem") is not { } card) return;
        card.SetActive(m_ApplyMode);
        if (!m_ApplyMode) return;
        // No item shows the empty icon. An item without a sprite does not: the picture in the
        // prefab stays.
        if (card.Find("ItemImage")?.Get<Image>() is { } image && (m_SelectedItem != null ? m_SelectedItem.Sprite : MainLobbyHelper.GetCommunicationIcon("EmptyEmote")) is { } sprite) image.Sprite = sprite;
        if (card.Find("ItemName")?.Get<Text>() is { } text) text.Value = m_SelectedItem?.ItemName?.GetLocalizedText() ?? Localization.GetLocalizedText("Empty");
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("CloseButton")) return false;
        GoToPreviousState();
        return true;
    }

    void SaveSelectedEmote(int place)
    {
        // An item goes in by its friendly id; without an item, or without its id, the place is
        // cleared. Without fashion data the clearing is skipped, and the screen closes all the
        // same.
        if (m_SelectedItem?.FriendlyID is { } item) FashionGameDataManager.Instance.SetUniqueIDWheelSlot(item, place);
        else FashionGameDataManager.Instance.FashionData?.CommsWheel?.SetWheelSlot(null, place);
        GoToPreviousState();
    }
}
