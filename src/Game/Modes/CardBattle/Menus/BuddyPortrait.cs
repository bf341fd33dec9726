using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Looks;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>Pictures of creatures on cards, taken of their models.</summary>
public static class BuddyPortrait
{
    /// <param name="zoom">Above 1 it comes nearer.</param>
    public static void Show(Image? image, EBuddy species, float zoom = 1)
    {
        if (image == null) return;
        image.Get<ItemPhoto>()?.DestroyNow();
        (image.Sprite, image.Color) = (null, Color.White);
        image.Object.Add<ItemPhoto>(photo => (photo.Models, photo.Zoom, photo.Yaw, photo.Pitch) = ($"Characters/{species}/{species}", zoom, 14, 6));
    }
}
