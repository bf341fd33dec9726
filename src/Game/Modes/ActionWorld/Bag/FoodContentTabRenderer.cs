using PawBrawl.App.Panels;

namespace PawBrawl.Modes.ActionWorld.Bag;

/// <summary>A tab for food that only shows what its template has.</summary>
public sealed class FoodContentTabRenderer : TabsContentRenderer;
