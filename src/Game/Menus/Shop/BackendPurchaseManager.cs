using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Online.Analytics;
using Request = PawBrawl.Backend.Hosted.PurchaseItem;

namespace PawBrawl.Menus.Shop;

/// <summary>Sends purchases to the services and tells how they ended. <see cref="PurchaseManager"/> is the way to buy something.</summary>
public static class BackendPurchaseManager
{
    /// <summary>An answer can get lost; the services book the same request once.</summary>
    const int c_Tries = 2;

    static bool m_PurchaseWithIGC;

    /// <summary>The last request that got no answer: it may have been booked. Asked for again, it keeps its id.</summary>
    static Request? s_Unanswered;

    public delegate void OnBackendPurchaseSuccessful(bool purchaseWithIGC);
    public delegate void OnBackendPurchaseFailed(string error);

    public static event OnBackendPurchaseSuccessful? OnBackendPurchaseSuccessfulHandler;
    public static event OnBackendPurchaseFailed? OnBackendPurchaseFailedHandler;

    /// <summary>Ends in one of the two events.</summary>
    /// <param name="currency">"Crystal" or "Lumite".</param>
    /// <param name="amount">So many at once.</param>
    public static void PurchaseItem(CatalogItemData item, string currencyID, string currency, string shopId, int amount)
    {
        item.FromShop = shopId;
        if (!item.IsSold)
        {
            OnBackendPurchaseFailedHandler?.Invoke(Localization.GetLocalizedText("Shop.NotSold"));
            return;
        }
        if (currency is nameof(EShopCurrencyType.Lumite) or nameof(EShopCurrencyType.Crystal)) m_PurchaseWithIGC = currency == nameof(EShopCurrencyType.Crystal);
        else TQLog.Error("No such currency exists");
        int price = item.GetPrice();
        AmplitudeAnalytics.Instance.SendItemCheckoutAttempted(item.ItemName?.GetLocalizedText() ?? "", price.ToString(), currency);
        var request = new Request(item.Id.ToString(), shopId, amount, currencyID, price, "");
        string id = s_Unanswered is { } last && last with { PurchaseId = "" } == request ? last.PurchaseId : Guid.NewGuid().ToString();
        Send(request with { PurchaseId = id });
    }

    static async void Send(Request request)
    {
        PlayFabError? error = null;
        try
        {
            var ask = request.Prepare();
            for (int left = c_Tries; left > 0; left--)
            {
                try
                {
                    await ask();
                    (left, error) = (0, null);
                }
                catch (PlayFabException e)
                {
                    error = e.Error;
                    if (error.Error != EPlayFabError.ConnectionError) left = 0;
                }
            }
        }
        catch (PlayFabException e)
        {
            error = e.Error;
        }
        s_Unanswered = error?.Error == EPlayFabError.ConnectionError ? request : null;
        if (error == null) PurchaseSuccessfulResponse(); else PurchaseFailedResponse(error);
    }

    static void PurchaseSuccessfulResponse() => OnBackendPurchaseSuccessfulHandler?.Invoke(m_PurchaseWithIGC);

    /// <summary>The services refuse in words that are meant for the player.</summary>
    static void PurchaseFailedResponse(PlayFabError error)
    {
        TQLog.Warning("Purchase failed: " + error.GenerateErrorReport());
        OnBackendPurchaseFailedHandler?.Invoke(error is { Error: not EPlayFabError.ConnectionError, ServerMessage.Length: > 0 } ? error.ServerMessage : Localization.GetLocalizedText("Shop.NoAnswer"));
    }
}
