using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.ActionWorld.Bag;
using PawBrawl.Modes.CardBattle.Menus;
using PawBrawl.UI.Effects;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>The market for creatures, first step: a press on any buddy chooses its family.</summary>
[StateOf<GameAppState>]
public sealed class ExchangeBuddyTypeState : WorldMenuState
{
    BuddiesListRenderer? m_BuddiesRdr;

    /// <summary>The knowledge that the player saw last, from which it counts on.</summary>
    int? m_Shown;

    public ExchangeBuddyTypeState() : base(EAppState.ExchangeBuddyType, "Exchange/") => (m_BackgroundBehaviour, IsFullscreenState) = (EBackBehaviour.Inactive, false);

    public static void Show(FSM fsm, Action? onExitState = null) => Open<ExchangeBuddyTypeState>(fsm, EAppState.ExchangeBuddyType, onExitState, FSM.EStack.Push);

    public override void Enter()
    {
        FirstVisit.Begin();
        base.Enter();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        ShowOffers();
        if (!FindGameObject(out var list, "BuddiesList", setActive: true)) return;
        var mine = DataManager.MyPlayerBuddies;
        if (FindGameObject(out var nobody, "Nobody")) nobody.SetActive(mine.Count == 0);
        m_BuddiesRdr = AddStateRenderer<BuddiesListRenderer>(list);
        m_BuddiesRdr.Initialize(mine, mode: ESelectionMode.Normal);
        m_BuddiesRdr.OnCardSelectionChanged += OnCardSelectionChanged;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name == "Buy" && Enum.TryParse(button.Object.Parent!.Name, out ENetType net) && BuddyMarket.Buy(net))
        {
            new SoundEvent(EFmodEvent.Menu_Reward_Shop_Standard).Play();
            ProgressionSave.ApplySave();
            ShowOffers();
            return true;
        }
        if (!button.Name.Contains("Cancel")) return false;
        CloseWithAnim();
        return true;
    }

    void ShowOffers()
    {
        if (FindComponent<UI_AnimationText>(out var knowledge, "KnowledgeText")) knowledge.Play("{0}", m_Shown ?? BuddyMarket.Knowledge, BuddyMarket.Knowledge);
        m_Shown = BuddyMarket.Knowledge;
        if (FindComponent<Text>(out var wish, "WishText")) wish.Value = NextWish.Say();
        for (var net = ENetType.Base; net < ENetType.Count; net++)
        {
            if (BuddyMarket.PriceOf(net) is not (> 0 and var price) || m_GuiPrefab!.Find(net.ToString()) is not { } offer) continue;
            offer.Find("AmountText")!.Get<Text>()!.Value = BuddyMarket.NetsOf(net) is >= 0 and var nets ? Localization.GetLocalizedText("Ui_YouHave", nets) : Localization.GetLocalizedText("Ui_YouHavePlenty");
            var buy = offer.Find("Buy")!.Get<Button>()!;
            buy.Object.Find("Label")!.Get<Text>()!.Value = $"{price}";
            buy.Interactable = BuddyMarket.CanBuy(net);
        }
    }

    void OnCardSelectionChanged(BaseBuddyCardRenderer card, bool selected)
    {
        if (!selected) return;
        // A card cannot be deselected while its own press is still being handled.
        CoroutineManager.DelayOneFrame(() => card.Selected = false);
        var screens = Fsm!;
        bool hasTraded = false;
        ExchangeSelectionState.Show(screens, card.Data.RootSpecies, () =>
        {
            hasTraded = true;
            CloseImmediatly();
        }, () =>
        {
            // Whoever has gained something sees what it buys.
            if (hasTraded) Show(screens);
        });
    }
}
