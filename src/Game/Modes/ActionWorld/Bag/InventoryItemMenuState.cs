using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.ActionWorld.Bag;

/// <summary>What the player carries through the lands: nets, food, and the buddy that walks with him.</summary>
[StateOf<GameAppState>]
public sealed class InventoryItemMenuState : WorldMenuState
{
    TabsRenderer? m_TabsRenderer;

    public InventoryItemMenuState() : base(EAppState.InventoryItemMenu, "InventoryItem/") => m_BackgroundBehaviour = EBackBehaviour.Hidden;

    public static void Show(FSM fsm, Action? onExitState = null) => Open<InventoryItemMenuState>(fsm, EAppState.InventoryItemMenu, onExitState, FSM.EStack.Push);

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (!FindGameObject(out var area, "TabsArea", setActive: true)) return;
        m_TabsRenderer = AddStateRenderer<TabsRenderer>(area);
        m_TabsRenderer.RegisterTabs(CreateTab);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("BackButton")) return false;
        CloseWithAnim();
        return true;
    }

    TabsContentRenderer? CreateTab(SceneObject panel) =>
        panel.Name.Contains("Nets") ? m_TabsRenderer!.AddContent<NetsContentTabRenderer>(panel)
        : panel.Name.Contains("Food") ? m_TabsRenderer!.AddContent<FoodContentTabRenderer>(panel)
        : panel.Name.Contains("Species") ? m_TabsRenderer!.AddContent<SpeciesContentTabRenderer>(panel)
        : panel.Name.Contains("Buddies") ? m_TabsRenderer!.AddContent<InventoryBuddiesContentTabRenderer>(panel) : null;
}
