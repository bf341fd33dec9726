using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;

namespace PawBrawl.Menus.Shop.Essential;

/// <summary>The goods of one section.</summary>
public sealed class EssentialShopCardListRenderer : CardListRenderer<CatalogItemData, BaseEssentialShopCardRenderer, ShopIndividualCard>;

/// <summary>Behind each tab; the goods themselves stand on one long page.</summary>
public sealed class EssentialShopTabRenderer : TabsContentRenderer;
