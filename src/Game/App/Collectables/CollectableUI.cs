using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;
using PawBrawl.UI.Motion;

namespace PawBrawl.App.Collectables;

/// <summary>A counter on the screen. Flying icons land on it.</summary>
public sealed class CollectableUI : BaseUIActiveState
{
    const string c_Collect = "Collect";

    CollectableData? m_Collectable;
    InventoryItemData? m_InventoryData;
    Text m_CounterText = null!;
    Image m_Icon = null!;

    public ECollectableType Type { get; set; }
    public ECollectedOwnerType OwnerType { get; set; }
    public Image Icon => m_Icon;

    /// <summary>The middle of its icon.</summary>
    public SceneObject? IconCenterAnchor { get; private set; }

    /// <summary>None before the player has signed in.</summary>
    static InventoryItemManager? Inventory => ClientPlayFabManager.InventoryItemManager;

    public static Sprite? LoadIcon(ECollectableType type)
    {
        var icon = AssetLoader.LoadAsset<Sprite>(EBundle.UI, "Collectables/Icons/" + type, logError: false);
        icon.IsValid("Collectable icon not found");
        return icon;
    }

    /// <summary>The friendly id of the account's currency.</summary>
    public static string? CollectableToCurrency(ECollectableType type)
    {
        if (type == ECollectableType.Coin) return "Crystal";
        if (type == ECollectableType.CoinPremium) return "Lumite";
        TQLog.Error("Currency Not Found: " + type);
        return null;
    }

    /// <summary>Shows at once what the account was given. False without an account.</summary>
    public static bool AddCollectableAmount(ECollectableType type, int amount) => Inventory != null && FindCurrency(type) is { } item && Add(item, amount);

    protected override void FindComponents()
    {
        base.FindComponents();
        FindComponent(out m_CounterText, "Counter");
        if (!FindComponent(out m_Icon, "Icon")) return;
        m_Icon.Sprite = LoadIcon(Type);
        IconCenterAnchor = m_Icon.Object.Find("CenterAnchor");
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_Collectable = OwnerType == ECollectedOwnerType.ScoreManager ? ScoreManager.Instance.Live()?.Collectable(Type) : CollectableInventoryManager.Collectable(Type);
        if (!m_Collectable.IsValid("Collectable")) return;
        if (OwnerType == ECollectedOwnerType.PlayFab) FollowCurrency();
        m_Collectable.OnCollected += OnCollected;
        ClientPlayFabManager.InventoryRefreshed += OnInventoryRefresh;
        UpdateCounter(false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ClientPlayFabManager.InventoryRefreshed -= OnInventoryRefresh;
        if (m_Collectable != null) m_Collectable.OnCollected -= OnCollected;
        if (m_InventoryData != null) m_InventoryData.OnUpdated -= OnCurrencyUpdated;
    }

    void OnInventoryRefresh()
    {
        if (OwnerType == ECollectedOwnerType.PlayFab) FollowCurrency();
        UpdateCounter(true);
    }

    /// <summary>Without an account the amount of this device stays.</summary>
    void FollowCurrency()
    {
        if (m_InventoryData != null) m_InventoryData.OnUpdated -= OnCurrencyUpdated;
        m_InventoryData = null;
        if (Inventory == null) return;
        m_InventoryData = FindCurrency(Type);
        if (m_InventoryData != null) m_InventoryData.OnUpdated += OnCurrencyUpdated;
        m_Collectable!.Collected = m_InventoryData?.Quantity ?? 0;
    }

    void OnCurrencyUpdated(Entity item) => m_Collectable!.Collected = m_InventoryData!.Quantity;

    void OnCollected(double amount) => UpdateCounter(true);

    void UpdateCounter(bool collectAnim)
    {
        if (m_CounterText == null || m_Collectable == null) return;
        m_CounterText.Value = m_Collectable.Collected < DisplayHelper.OneMillion ? DisplayHelper.DisplayWithThousandsSeparator(m_Collectable.Collected, "n0") : m_Collectable.DisplayCollectedFriendly(DisplayHelper.OneMillion);
        if (collectAnim && IsInTopState) AnimActivator.PlayAnimations(Object, c_Collect);
    }

    /// <summary>The player's stack, made empty when he never had any.</summary>
    static InventoryItemData? FindCurrency(ECollectableType type)
    {
        if (CollectableToCurrency(type) is not { } currency) return null;
        if (Inventory!.GetItemByFriendlyID(currency) is { } item) return item;
        if (CatalogItemManager.Current?.GetItemByFriendlyID(currency) is not { } entry) return null;
        item = InventoryItemData.NewInventoryItem(null, entry, 0);
        item?.RegisterToManager();
        return item;
    }

    static bool Add(InventoryItemData item, int amount)
    {
        item.Quantity += amount;
        return true;
    }
}
