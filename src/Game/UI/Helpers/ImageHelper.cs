/*
 * Extension methods that recolour an image by assigning it a whole new color, replacing either
 * red, green and blue or only the opacity.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Helpers;

/// <summary>Waits for its first user.</summary>
public static class ImageHelper
{
    /// <summary>Keeps the opacity.</summary>
    public static void SetRGB(this Image image, float r, float g, float b) => image.Color = new(r, g, b, image.Color.A);
    /// <summary>
    /// The alpha of the given color is ignored.
    /// </summary>
    public static void SetRGB(this Image image, Color color) => image.SetRGB(color.R, color.G, color.B);

    public static void SetAlpha(this Image image, float alpha) => image.Color = image.Color.Faded(alpha);
}
