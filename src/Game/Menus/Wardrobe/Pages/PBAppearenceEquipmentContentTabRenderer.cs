using PawBrawl.App.Panels;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>A tab that shows what its template shows. Waits for its first user.</summary>
public sealed class PBAppearenceEquipmentContentTabRenderer : TabsContentRenderer;
