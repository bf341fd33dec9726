using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Shop;

/// <summary>Base of the shops and their questions. They lie over whatever is open, and all can lead to more money.</summary>
public abstract class BaseShopMenuState : MenuState
{
    const string c_PrefabPath = "PawBrawl/Menu/Shop/";

    protected BaseShopMenuState(EPBAppState reference) : base(reference) =>
        (m_LogUnregisteredObjects, m_BackgroundBehaviour, m_PrefabPath, m_SortingLayer) = (false, EBackBehaviour.Inactive, c_PrefabPath, ECanvasSortingLayer.Shop);

    /// <summary>Its template is there.</summary>
    public Action? OnMenuReady { get; set; }
    public Action? OnMenuClosed { get; set; }

    protected override string? TemplateAhead => Reference.ToString();

    public override void Enter()
    {
        // What the screen shows only now is heard as well.
        if (LoadPrefab(EBundle.UI)) RegisterUICallback(m_GuiPrefab!, false);
        base.Enter();
        // It has counters of its own, where the bar's buttons are. The lobby's screen brings both back.
        BaseMainLobbyMenuState.Header?.SetActiveCollectables(false);
        BaseMainLobbyMenuState.Header?.SetActiveSettings(false);
    }

    public override void Exit()
    {
        base.Exit();
        OnMenuClosed?.Invoke();
        RemoveStateRenderers();
        UnloadPrefab();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        HearYes();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        SendDataToFTUEUI();
        OnMenuReady?.Invoke();
    }

    protected virtual void SendDataToFTUEUI() => ILobbyTutorial.Current?.GetAllShopSelectables(GetSelectables(m_GuiPrefab!));

    protected override bool OnUIButton(Button button)
    {
        ILobbyTutorial.Current?.ButtonClicked(button);
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("CoinPreniumButton")) Fsm?.SetState(EPBAppState.PurchaseCurrency, FSM.EStack.Push);
        else if (button.Name.Contains("CoinButton")) ZenithCrystalExchangeMenuState.Show(Fsm!);
        else if (button.Name.Contains("BackButton")) GoToPreviousState();
        else return false;
        return true;
    }

    protected virtual void GoToPreviousState() => CloseWithAnim();
}
