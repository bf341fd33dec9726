using PawBrawl.App.Panels;

namespace PawBrawl.Modes.ActionWorld.Bag;

/// <summary>There is nothing to eat yet; its template says so.</summary>
public sealed class FoodContentTabRenderer : TabsContentRenderer;
