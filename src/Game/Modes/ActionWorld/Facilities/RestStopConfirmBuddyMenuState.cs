using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>Asks before a buddy goes to bed.</summary>
[StateOf<GameAppState>]
public sealed class RestStopConfirmBuddyMenuState : WorldMenuState
{
    RestStopTypeData m_RestStopType;
    BuddyData m_BuddyData;
    Action<BuddyData, ECollectableType>? m_OnConfimation;

    public RestStopConfirmBuddyMenuState() : base(EAppState.RestStopConfirmBuddyMenu, "Facilities/RestStop/") => m_BackgroundBehaviour = EBackBehaviour.Hidden;

    /// <param name="onConfimation">Given the buddy, and with what the player wants to pay.</param>
    public static void Show(FSM fsm, RestStopTypeData type, BuddyData buddy, Action<BuddyData, ECollectableType> onConfimation)
    {
        if (Open<RestStopConfirmBuddyMenuState>(fsm, EAppState.RestStopConfirmBuddyMenu, stack: FSM.EStack.Push) is { } menu) (menu.m_RestStopType, menu.m_BuddyData, menu.m_OnConfimation) = (type, buddy, onConfimation);
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (!FindGameObject(out var root, "BuddySlot")) return;
        var slot = AddStateRenderer<BuddySlotRenderer>(root);
        slot.TimeIsRestopCost = true;
        slot.SetBuddy(m_BuddyData, m_RestStopType);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("BuyButton")) SelectChoice(ECollectableType.Coin);
        else if (button.Name.Contains("BuyWithPremiumButton")) SelectChoice(ECollectableType.CoinPremium);
        else if (button.Name.Contains("Cancel") || button.Name.Contains("Close")) SelectChoice(null);
        else return false;
        return true;
    }

    void SelectChoice(ECollectableType? currency) => CloseWithAnim(() =>
    {
        if (currency is { } chosen) m_OnConfimation?.Invoke(m_BuddyData, chosen);
    });
}
