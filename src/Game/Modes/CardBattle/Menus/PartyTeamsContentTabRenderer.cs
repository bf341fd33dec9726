using PawBrawl.App.Panels;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>The party menu's first tab: the player's teams.</summary>
public sealed class PartyTeamsContentTabRenderer : TabsContentRenderer
{
    public PartyTeamsRenderer PartyTeamsRenderer { get; private set; } = null!;

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        PartyTeamsRenderer = AddStateRenderer<PartyTeamsRenderer>(Root);
    }
}
