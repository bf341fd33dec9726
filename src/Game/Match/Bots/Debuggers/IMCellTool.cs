using System.Globalization;
using PawBrawl.App.Timing;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Bots.Maps;

namespace PawBrawl.Match.Bots.Debuggers;

/// <summary>The number of one cell of an influence map, on the ground. Cells that nobody holds have none.</summary>
public sealed class IMCellTool : TQBehaviour
{
    const float c_RefreshesPerSecond = 2, c_Nothing = 0.005f;

    readonly TimeLimiter m_RefreshDisplayLimiter = new(c_RefreshesPerSecond);
    IMCell? m_AssociatedCell;
    Text? m_Text;

    public void AssociateCell(IMCell cell) => m_AssociatedCell = cell;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Text = Object.Get<Text>();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Text != null && m_AssociatedCell?.GetValue() is { } value && m_RefreshDisplayLimiter.CanProcess()) m_Text.Value = Math.Abs(value) < c_Nothing ? "" : value.ToString("0.00", CultureInfo.InvariantCulture);
    }
}
