using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Makes the borders of an image narrower when it has no room for them. Waits for its first user.</summary>
public sealed class ImageAdaptPixelsPerUnitMultiplier : Component, ISized
{
    public void SetDirty()
    {
        if (EnabledInHierarchy) UpdatePixelsPerUnitMultiplier();
    }

    public void UpdatePixelsPerUnitMultiplier()
    {
        if (Get<Image>() is not { Sprite: { } sprite } image || image.Area is not { Width: > 0, Height: > 0 } area) return;
        float across = (sprite.Border.X + sprite.Border.Z) / area.Width, down = (sprite.Border.Y + sprite.Border.W) / area.Height;
        image.PixelsPerUnitMultiplier = Math.Max(1, Math.Max(across, down));
    }

    void ISized.OnSizeChanged() => SetDirty();

    protected override void OnEnabled() => SetDirty();
}
