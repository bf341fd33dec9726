using System.Numerics;

namespace PawBrawl.UI.Layout;

/// <summary>
/// Swaps the left and right margins of a safe area. They count the next time that it is fitted. Waits for its first user.
/// </summary>
public sealed class UISafeAreaInverser : UIInverser
{
    (Vector2 Min, Vector2 Max) m_Margins;

    public override void Inverse()
    {
        if (IsMirrored || Get<SafeAreaUI>() is not { } safe) return;
        IsMirrored = true;
        m_Margins = (safe.MarginOffsetMin, safe.MarginOffsetMax);
        (safe.MarginOffsetMin, safe.MarginOffsetMax) = (m_Margins.Min with { X = -m_Margins.Max.X }, m_Margins.Max with { X = -m_Margins.Min.X });
    }

    public override void Reset()
    {
        if (!IsMirrored || Get<SafeAreaUI>() is not { } safe) return;
        IsMirrored = false;
        (safe.MarginOffsetMin, safe.MarginOffsetMax) = m_Margins;
    }
}
