using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Keeps an image's borders in proportion to its height, also when it shows another sprite. Waits for its first user.</summary>
public sealed class ImagePixelsPerUnitMultiplierUpdater : Component, ISized
{
    Sprite? m_CurrentSprite;

    public void UpdatePPU()
    {
        if (Get<Image>() is not { Sprite: { } sprite } image) return;
        m_CurrentSprite = sprite;
        if (image.Area.Height > 0) image.PixelsPerUnitMultiplier = sprite.Size.Y / image.Area.Height;
    }

    void ISized.OnSizeChanged() => UpdatePPU();

    protected override void OnEnabled() => UpdatePPU();

    protected override void OnLateUpdate()
    {
        if (Get<Image>() is { } image && image.Sprite != m_CurrentSprite) UpdatePPU();
    }
}
