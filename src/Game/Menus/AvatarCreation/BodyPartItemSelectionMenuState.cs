/*
 * Offers the shapes that the player owns for one body part and puts the selected one on the
 * avatar. The base class supplies the part and the piece worn on entering; ShowChoices takes the
 * colour from that piece once and gives it to whichever shapes are picked.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.Data.Skins;
using PawBrawl.Menus.Wardrobe;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>Shapes for one part of the avatar, in the colour that part has.</summary>
[StateOf<AvatarCreationMenuState>]
public sealed class BodyPartItemSelectionMenuState() : BodyPartSelectionMenuState(EPBAppState.BodyPartItemSelectionMenu, "BodyPartTabs")
{
    protected override void ShowChoices(SceneObject root)
    {
        // Three cases: nothing worn gives no colour, a worn piece gives its own, and a worn piece
        // without one gives the part's default.
        var color = Worn == null ? null : Worn.Color ?? SkinColors.GetDefaultColor(BodyPart);
        var items = AddStateRenderer<PBSkinPartsTabContentRenderer>(root);
        items.OnSkinPartCardSelectionChanged += (card, _) =>
        {
            // The part comes from the catalog item, not from the screen. Cards with other data, or
            // a missing avatar skin, change nothing.
            if (card.Data is AvatarSkinCatalogItemData item) FashionGameDataManager.Instance.GetAvatarSkin()?.SetSkinItem(new(item.BodyPart, item.FriendlyID, color), updateSkin: true);
        };
        items.Init(BodyPart);
        // Nobody can buy anything yet.
        items.ApplyFilter(EItemFilter.Owned);
        // Opened last, after the part and the filter have been set.
        items.Open();
    }
}
