/*
 * Exchanges Lumite for crystals in steps chosen with a slider or its two arrows. OnPrefabLoaded
 * finds the bundle on sale and its price, and SetUpSlider works out from the balance how many
 * steps there are. Each change of the slider goes through OnUISlider to ShowStep, which writes
 * both amounts and then updates the buttons. Exchange closes the screen and passes the bundle and
 * the steps to PurchaseManager.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Shop;

/// <summary>Lumite into crystals, in whole steps.</summary>
[StateOf<GameAppState>]
public sealed class ZenithCrystalExchangeMenuState : BaseShopMenuState
{
    /// <summary>With so much Lumite there is nothing to choose.</summary>
    const int c_LeastForOneStep = 10, c_MostForOneStep = 19;

    /// <summary>The services sell no more at once.</summary>
    const int c_MostSteps = 1000;

    Slider? m_CurrencySlider;
    Button? m_MinusButton, m_PlusButton, m_ExchangeButton;
    Text? m_ZenithAmountLabel, m_CrystalAmountLabel;
    CatalogItemData? m_ExchangeBundle;
    /// <summary>
    /// Price and crystal amount are those of a single step. ShowStep multiplies them by the steps
    /// chosen.
    /// </summary>
    int m_PlayerZenithBalance, m_TotalSteps, m_ZenithPrice, m_CrystalExchangeAmount;

    public ZenithCrystalExchangeMenuState() : base(EPBAppState.ZenithCrystalExchange) => m_BackgroundBehaviour = EBackBehaviour.Hidden;

    public static void Show(FSM fsm, Action? onExitState = null) => Open<ZenithCrystalExchangeMenuState>(fsm, EPBAppState.ZenithCrystalExchange, onExitState, FSM.EStack.Push);

    public override void Enter()
    {
        base.Enter();
        // Must follow base.Enter, because the bundle is looked up in OnPrefabLoaded and has to be
        // known by now. Leaving the pop-up closes this screen too.
        if (m_ExchangeBundle == null) Main.PopUpInfo(Localization.GetLocalizedText("Shop.NotSold"), onExitPopup: CloseImmediatly, popupVariant: "PawBrawl/Common/InfoBluePopup");
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        (m_CurrencySlider, m_ZenithAmountLabel, m_CrystalAmountLabel) = (Part<Slider>("CurrencySlider"), Part<Text>("ZenithCounter"), Part<Text>("CrystalCounter"));
        (m_MinusButton, m_PlusButton, m_ExchangeButton) = (Part<Button>("MinusStep"), Part<Button>("PlusStep"), Part<Button>("ExchangeButton"));
        m_ExchangeBundle = CatalogItemManager.Current?.GetItemsByType(EItemContentType.CurrencyExchange).Find(static bundle => PurchaseManager.Instance.FindShop(bundle));
        // Price and amount stay 0 and the slider is left alone. Enter tells the player why.
        if (m_ExchangeBundle == null) return;
        (m_ZenithPrice, m_CrystalExchangeAmount) = (m_ExchangeBundle.GetPrice(), m_ExchangeBundle.ItemReferences.Values.LastOrDefault()?.Amount ?? 0);
        SetUpSlider();

        T? Part<T>(string part) where T : class => m_GuiPrefab!.Find(part)?.Get<T>();
    }

    protected override bool OnUISlider(Slider slider, float value)
    {
        if (base.OnUISlider(slider, value)) return true;
        if (slider != m_CurrencySlider) return false;
        ShowStep((int)value);
        return true;
    }

    protected override bool OnUIButton(Button button)
    {
        string name = button.Name;
        // More crystals are to be had right here.
        if (name.Contains("CoinButton") || base.OnUIButton(button)) return true;
        if (name.Contains("Close")) CloseWithAnim();
        else if (name.Contains("Minus")) DecreaseStep();
        else if (name.Contains("Plus")) IncreaseStep();
        else if (name.Contains("Exchange")) Exchange();
        else return false;
        return true;
    }

    /// <summary>
    /// The arrows move only the slider. Labels and buttons follow by way of OnUISlider.
    /// </summary>
    public void IncreaseStep() { if (m_CurrencySlider != null) m_CurrencySlider.Value++; }
    public void DecreaseStep() { if (m_CurrencySlider != null) m_CurrencySlider.Value--; }

    void SetUpSlider()
    {
        m_PlayerZenithBalance = ClientPlayFabManager.InventoryItemManager?.GetItemByFriendlyID(nameof(EShopCurrencyType.Lumite))?.Quantity ?? 0;
        // At a price of 10, a balance of 57 gives 5 steps, 7 gives 0 and is raised to 1, and 25000
        // is cut from 2500 to 1000. A price of 0 must not reach the division.
        m_TotalSteps = m_ZenithPrice > 0 ? Math.Clamp(m_PlayerZenithBalance / m_ZenithPrice, 1, c_MostSteps) : 1;
        // With a single step the slider runs from 0 to 1, so that it still has two ends. Otherwise
        // it starts at 1.
        if (m_CurrencySlider != null)
        {
            (m_CurrencySlider.Min, m_CurrencySlider.Max) = (m_TotalSteps == 1 ? 0 : 1, m_TotalSteps);
            m_CurrencySlider.SetSilently(1);
        }
        // SetSilently is not meant to report a change, so the first amounts are written here.
        ShowStep(1);
    }

    void ShowStep(int step)
    {
        if (m_ZenithAmountLabel != null) m_ZenithAmountLabel.Value = (step * m_ZenithPrice).ToString();
        if (m_CrystalAmountLabel != null) m_CrystalAmountLabel.Value = $"+{step * m_CrystalExchangeAmount}";
        UpdateButtons(step);
    }

    /// <summary>Nothing is no exchange, and each arrow works as long as there is a way to go.</summary>
    void UpdateButtons(int step)
    {
        // Paying is judged by the price of one step, choosing also by the two fixed bounds, which
        // both count as nothing to choose. At a price of 10, a balance of 15 can pay but not
        // choose, 25 can do both, and 7 neither.
        bool canPay = m_PlayerZenithBalance >= m_ZenithPrice, canChoose = canPay && m_PlayerZenithBalance is < c_LeastForOneStep or > c_MostForOneStep;
        Enable(m_ExchangeButton, canPay && step > 0);
        Enable(m_CurrencySlider, canChoose);
        // Without a slider the comparison is with null and comes out false, so both arrows stay
        // off.
        Enable(m_MinusButton, canChoose && step > m_CurrencySlider.Live()?.Min);
        Enable(m_PlusButton, canChoose && step < m_CurrencySlider.Live()?.Max);

        static void Enable(Control? control, bool enable) { if (control != null) control.Interactable = enable; }
    }

    void Exchange()
    {
        // A missing slider counts as 0 steps, and then nothing is exchanged and the screen stays
        // open.
        int steps = (int)(m_CurrencySlider.Live()?.Value ?? 0);
        if (m_ExchangeBundle is not { } bundle || steps <= 0) return;
        var (seen, manager) = (m_ZenithPrice, PurchaseManager.Instance);
        CloseWithAnim(() =>
        {
            // The price of one step is checked, not the total, and the exchange starts only if it
            // is accepted.
            if (manager.IsPriceSeen(bundle, seen, () => manager.OpenShopItemConfirmationScreen(bundle))) manager.ExchangeZenithForCrystals(bundle, steps);
        });
    }
}
