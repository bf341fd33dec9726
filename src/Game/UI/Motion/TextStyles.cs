using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Motion;

static class TextStyles
{
    /// <summary>Makes all texts of a control bold while it is chosen.</summary>
    public static void SetTextsBold(this SceneObject root, bool bold)
    {
        foreach (var text in root.GetAll<Text>(includeInactive: true)) text.IsBold = bold;
    }
}
