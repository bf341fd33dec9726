using PawBrawl.App.Flow;
using PawBrawl.Data.Items;

namespace PawBrawl.Menus.Shop;

/// <summary>A shop with goods on its shelves. When they or their prices change, it shows the new ones while the player looks on.</summary>
public abstract class GoodsShopMenuState(EPBAppState reference) : BaseShopMenuState(reference)
{
    readonly ShopMusic m_Music = new();
    string m_ShownOffers = "";

    /// <summary>They were asked for anew, and not compared yet.</summary>
    bool m_HasNewOffers;

    public override void Enter()
    {
        (m_ShownOffers, m_HasNewOffers) = (PurchaseManager.Instance.DescribeOffers(), false);
        base.Enter();
        LockedBlackFadeOut();
        m_Music.Begin();
        PurchaseManager.Instance.OnPurchaseSuccessHandler += OnBought;
        PurchaseManager.Instance.OnOffersRefreshed += TakeOffers;
    }

    public override void Exit()
    {
        PurchaseManager.Instance.OnPurchaseSuccessHandler -= OnBought;
        PurchaseManager.Instance.OnOffersRefreshed -= TakeOffers;
        base.Exit();
        m_Music.End();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (!m_HasNewOffers) return;
        m_HasNewOffers = false;
        string offers = PurchaseManager.Instance.DescribeOffers();
        if (offers == m_ShownOffers) return;
        m_ShownOffers = offers;
        RemoveStateRenderers();
        UnloadPrefab();
        LoadPrefab(EBundle.UI);
    }

    protected abstract void OnBought(CatalogItemData item);

    void TakeOffers() => m_HasNewOffers = true;
}
