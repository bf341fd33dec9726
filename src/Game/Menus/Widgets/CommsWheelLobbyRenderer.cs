using PawBrawl.Engine.Interface;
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

    /// <summary>Empty places stand out as long as something can be laid there.</summary>
    public override void SetSlotButtonsInteractable(bool interactable)
    {
        base.SetSlotButtonsInteractable(interactable);
        foreach (var card in m_SlotRenderers)
        {
            if (card?.Root == null || card.Item != null) continue;
            card.Root.Find("Free")?.SetActive(interactable);
            if (card.Root.Find("Icon")?.Get<Image>() is { } icon) (icon.Icon, icon.Color) = ("plus", interactable ? Color.White : Color.Clear);
            if (card.Root.GetBelow<Button>()?.Get<Image>() is { } disc) disc.Style = "disc-deep";
        }
    }

    /// <summary>He goes on choosing.</summary>
    protected override void OnSlotItemPreClicked() { }
}
