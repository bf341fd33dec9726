using PawBrawl.Match.Hud.Talk;

namespace PawBrawl.Menus.Widgets;

/// <summary>The wheel where the player fills it: every place can be chosen.</summary>
public sealed class CommsWheelLobbyRenderer : CommsWheelRenderer
{
    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        SetSlotButtonsInteractable(true);
    }

    /// <summary>He goes on choosing.</summary>
    protected override void OnSlotItemPreClicked() { }
}
