namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>Shows its template as it is.</summary>
public sealed class EmptyBuddyCardRenderer : BaseBuddyCardRenderer
{
    protected override void OnDataChanged() { }
}
