/*
 * Four layouts that each keep one set of values for upright screens (m_P) and one for wide ones
 * (m_L), and write the fitting set to their element. The base class picks the set when the screen
 * size changes or Refresh is called. Between those moments nothing is written, so changes made
 * elsewhere last until the next one.
 */
using System.Numerics;

namespace PawBrawl.UI.Layout;

/// <summary>Place and size. Waits for its first user.</summary>
public sealed class FlexibleRectUI : FlexibleLayout
{
    [Setting] Vector2 m_PPosition, m_PSize, m_LPosition, m_LSize;

    public override void SetPortrait() => Apply(m_PPosition, m_PSize);
    public override void SetLandscape() => Apply(m_LPosition, m_LSize);

    /// <summary>
    /// The local z becomes 0, whatever it was before.
    /// </summary>
    void Apply(Vector2 position, Vector2 size) => (Object.LocalPosition, Area.SizeDelta) = (new(position, 0), size);
}

/// <summary>Scale. Waits for its first user.</summary>
public sealed class FlexibleScaleUI : FlexibleLayout
{
    /// <summary>
    /// A scale left unset is (0, 0), which shrinks the element to nothing in that orientation.
    /// </summary>
    [Setting] Vector2 m_PScale, m_LScale;

    public override void SetPortrait() => Object.LocalScale = new(m_PScale, 0);
    public override void SetLandscape() => Object.LocalScale = new(m_LScale, 0);
}

/// <summary>Size. Waits for its first user.</summary>
public sealed class FlexibleSize : FlexibleLayout
{
    [Setting] Vector2 m_PSize, m_LSize;

    public override void SetPortrait() => Area.SizeDelta = m_PSize;
    public override void SetLandscape() => Area.SizeDelta = m_LSize;
}

/// <summary>Where it hangs. Waits for its first user.</summary>
public sealed class FlexibleUI : FlexibleLayout
{
    [Setting] Vector2 m_PAnchorMin, m_PAnchorMax, m_PPivot, m_LAnchorMin, m_LAnchorMax, m_LPivot;

    public override void SetPortrait() => Apply(m_PAnchorMin, m_PAnchorMax, m_PPivot);
    public override void SetLandscape() => Apply(m_LAnchorMin, m_LAnchorMax, m_LPivot);

    /// <summary>
    /// Position and size are not assigned here, only what they are measured from.
    /// </summary>
    void Apply(Vector2 min, Vector2 max, Vector2 pivot) => (Area.AnchorMin, Area.AnchorMax, Area.Pivot) = (min, max, pivot);
}
