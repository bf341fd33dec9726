using PawBrawl.Engine.Content;

namespace PawBrawl.UI.Looks;

/// <summary>Colours that belong together, such as those of a card's frame from its top to its bottom.</summary>
public sealed class ColorPreset : DataAsset
{
    public List<Color> Colors { get; set; } = [];
}
