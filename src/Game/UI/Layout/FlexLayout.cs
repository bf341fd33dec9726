using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;

namespace PawBrawl.UI.Layout;

/// <summary>
/// Padding and gaps of a row or column as parts of its own size: left, right and gap of its width, top and bottom of its
/// height. Waits for its first user; screens take <c>Row</c>, <c>Column</c> and <c>Grid</c>.
/// </summary>
public sealed class FlexLayout : TQBehaviour
{
    [Setting] Stack? m_Layout;
    [Setting] float m_PadLeft;
    [Setting] float m_PadRight;
    [Setting] float m_PadTop;
    [Setting] float m_PadBot;
    [Setting] float m_Spacing;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_Layout == null) m_Layout = Get<Stack>();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Layout == null || m_Layout.Get<Area>() is not { } area) return;
        var padding = new Vector4((int)(area.Width * m_PadLeft), (int)(area.Height * m_PadTop), (int)(area.Width * m_PadRight), (int)(area.Height * m_PadBot));
        if (padding != m_Layout.Padding) m_Layout.Padding = padding;
        float gap = (int)(area.Width * m_Spacing);
        if (gap != m_Layout.Gap) m_Layout.Gap = gap;
    }
}
