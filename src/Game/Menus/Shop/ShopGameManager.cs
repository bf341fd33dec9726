using PawBrawl.App.Scenes;

namespace PawBrawl.Menus.Shop;

/// <summary>For a scene that is a shop and nothing else. Waits for its first user.</summary>
public sealed class ShopGameManager : GameManager;
