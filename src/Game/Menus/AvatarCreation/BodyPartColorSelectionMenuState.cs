/*
 * Offers the colours for the piece that the avatar wears on the chosen body part. The base class
 * reads that piece on entering and calls ShowChoices once the prefab has loaded, and a selected
 * card writes its colour straight into the piece.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.Data.Skins;
using PawBrawl.Menus.Wardrobe;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>Colours for one part of the avatar.</summary>
[StateOf<AvatarCreationMenuState>]
public sealed class BodyPartColorSelectionMenuState() : BodyPartSelectionMenuState(EPBAppState.BodyPartColorSelectionMenu, "ColorCardListRenderer")
{
    protected override void ShowChoices(SceneObject root)
    {
        // Without a worn piece, or without colours for this part, no list is added and the screen
        // stays empty; next still works.
        if (Worn is not { } piece || SkinColors.GetColors(BodyPart) is not { } colors) return;
        var list = AddStateRenderer<ColorCardListRenderer>(root);
        list.OnCardSelectionChanged += (card, isSelected) =>
        {
            // Cards that lose their selection are ignored, so a choice replaces the colour and
            // never clears it.
            if (isSelected && card is ColorCard) piece.Color = card.Data;
        };
        // A piece without a colour starts with no card selected.
        list.Initialize([.. colors], piece.Color is { } chosen ? [chosen] : [], mode: ESelectionMode.Unique);
    }
}
