using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Collection;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Menus;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>The market for creatures, first step: a press on any buddy chooses its family.</summary>
[StateOf<GameAppState>]
public sealed class ExchangeBuddyTypeState : WorldMenuState
{
    BuddiesListRenderer? m_BuddiesRdr;

    public ExchangeBuddyTypeState() : base(EAppState.ExchangeBuddyType, "Exchange/") => (m_BackgroundBehaviour, IsFullscreenState) = (EBackBehaviour.Inactive, false);

    public override void Enter()
    {
        DataManager.InitFakeDatabase();
        base.Enter();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (FindComponent<Text>(out var gained, "KnowledgeText")) gained.Value = $"{BuddyMarket.Knowledge}";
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
        if (!button.Name.Contains("Cancel")) return false;
        CloseWithAnim();
        return true;
    }

    void OnCardSelectionChanged(BaseBuddyCardRenderer card, bool selected)
    {
        if (!selected) return;
        // A card that is just being pressed cannot be let go.
        CoroutineManager.DelayOneFrame(() => card.Selected = false);
        ExchangeSelectionState.Show(Fsm!, card.Data.RootSpecies, CloseImmediatly);
    }
}
