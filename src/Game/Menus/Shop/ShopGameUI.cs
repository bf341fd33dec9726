using PawBrawl.App.Panels;

namespace PawBrawl.Menus.Shop;

/// <summary>The interface of such a scene. Waits for its first user, like <see cref="ShopGameManager"/>.</summary>
public sealed class ShopGameUI : GameUI;
