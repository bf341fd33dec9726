/*
 * Writes the number of tries into a text whenever TryCount is set, and skips this while no text is
 * found.
 */
using System.Globalization;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.ActionWorld.Capture.Hud;

/// <summary>The tries that are left, as a number.</summary>
public sealed class CaptureNetCount : TQBehaviour
{
    Text m_Text = null!;

    [NotSetting]
    public int TryCount
    {
        get;
        set
        {
            field = value;
            SetTryCount(value);
        }
    }

    public void SetTryCount(int tryCount)
    {
        // Negative counts are shown as 0, though TryCount keeps them.
        if (m_Text != null) m_Text.Value = Math.Max(tryCount, 0).ToString(CultureInfo.InvariantCulture);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_Text, "Count");
    }
}
