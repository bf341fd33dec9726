using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Tells others when its rectangle gets another size.</summary>
public sealed class RectTransformEvent : Component, ISized
{
    public event Action? OnDimensionsChanged;

    void ISized.OnSizeChanged() => OnDimensionsChanged?.Invoke();
}
