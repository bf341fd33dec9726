using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Buttons;

/// <summary>Scrolls a list sideways while one of its arrows is held.</summary>
public sealed class HorizontalScrollBarButtons : TQBehaviour
{
    /// <summary>Of the whole way, in a frame.</summary>
    const float c_ScrollSpeed = 0.1f;

    [Setting] ScrollView? m_ScrollRect;
    [Setting] ScrollButton? m_UIArrowLeft;
    [Setting] ScrollButton? m_UIArrowRight;

    public void ScrollLeft() => Scroll(-c_ScrollSpeed);
    public void ScrollRight() => Scroll(c_ScrollSpeed);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_UIArrowLeft is { } left && left && left.IsDown) ScrollLeft();
        if (m_UIArrowRight is { } right && right && right.IsDown) ScrollRight();
    }

    void Scroll(float by)
    {
        if (m_ScrollRect == null) return;
        var at = m_ScrollRect.NormalizedPosition;
        m_ScrollRect.NormalizedPosition = at with { X = Math.Clamp(at.X + by, 0, 1) };
    }
}
