using PawBrawl.Data.Items;
using PawBrawl.Online.Modules;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.Menus.Rewards;

/// <summary>Data of the player that a reward may have changed.</summary>
public enum EModuleType { Inventory, ReadOnly }

public static partial class PopUpHelper
{
    const string c_RefreshingInventoryKey = "RefreshingInventory";

    /// <summary>False as long as a module is being refreshed.</summary>
    static readonly Dictionary<EModuleType, bool> s_ModuleRefreshed = [];

    /// <summary>What waits for the last of them.</summary>
    static event Action? OnAllModuleRefreshed;

    public static bool AllModuleRefreshed => !s_ModuleRefreshed.ContainsValue(false);

    public static void RefreshModules(Dictionary<EModuleType, PossibleReward[]> modules)
    {
        foreach (var (module, rewards) in modules) RefreshModule(module, rewards, ignoreCurrency: false);
    }

    /// <summary>Does nothing without rewards. Refreshes that fail count as done.</summary>
    /// <param name="since">A moment of the inventory before the rewards were booked. Asked for anew after it, the inventory may have them already, and is asked for once more.</param>
    public static void RefreshModule(EModuleType module, PossibleReward[]? rewards, bool ignoreCurrency, int? since = null)
    {
        if (rewards is not { Length: > 0 }) return;
        s_ModuleRefreshed[module] = false;
        if (module != EModuleType.Inventory) Refresh(ClientPlayFabManager.ReadOnlyUserDataModule, Done, Fail);
        else if (since is { } moment && ClientPlayFabManager.InventoryModule is { } owned && !owned.IsUntouchedSince(moment)) Refresh(owned, Done, Fail);
        else RefreshInventory(rewards, Done, Fail, ignoreCurrency);

        void Done() => OnModuleRefreshed(module);

        void Fail()
        {
            TQLog.Warning($"PopUpHelper: {module} could not be refreshed");
            Done();
        }
    }

    /// <summary>Stacks that are there grow by themselves; anything new asks for the whole inventory.</summary>
    public static void RefreshInventory(PossibleReward[] rewards, Action onSuccess, Action onError, bool ignoreCurrency)
    {
        foreach (var reward in rewards)
        {
            if (ignoreCurrency && IsCurrency(reward)) continue;
            if (ClientPlayFabManager.InventoryItemManager?.GetItemByFriendlyID(reward.Item) is not { IsStackable: true } owned)
            {
                Refresh(ClientPlayFabManager.InventoryModule, onSuccess, onError);
                return;
            }
            owned.Quantity += reward.MaxQuantity;
        }
        onSuccess();
    }

    public static void OnModuleRefreshed(EModuleType module)
    {
        if (!s_ModuleRefreshed.ContainsKey(module)) return;
        s_ModuleRefreshed[module] = true;
        if (!AllModuleRefreshed) return;
        var waiting = OnAllModuleRefreshed;
        OnAllModuleRefreshed = null;
        foreach (var next in Delegate.EnumerateInvocationList(waiting))
        {
            // Each of them hides the loading screen that it has shown.
            try { next(); }
            catch (Exception e) { TQLog.Error(e); }
        }
    }

    /// <summary>At once when everything is up to date; else a loading screen covers the wait.</summary>
    public static void CheckModulesRefreshOnPopupClosed(Action? callback)
    {
        if (AllModuleRefreshed)
        {
            callback?.Invoke();
            return;
        }
        OnAllModuleRefreshed += () =>
        {
            if (LoadingScreen.IsInstanciated) LoadingScreen.Instance.Hide();
            callback?.Invoke();
        };
        LoadingScreen.Instance.Show(Localization.GetLocalizedText(c_RefreshingInventoryKey));
    }

    /// <summary>Nothing to load before a player has signed in.</summary>
    static void Refresh(PlayFabModule? module, Action onSuccess, Action onError)
    {
        if (module != null) module.Refresh(onSuccess, _ => onError());
        else onSuccess();
    }
}
