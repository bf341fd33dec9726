/*
 * Filters the held orientation through a mask of disabled ones and reports changes. Start takes
 * the first reading without calling m_Changed; each Update then picks the held, the forced or the
 * last valid orientation and calls m_Changed if the result differs.
 */
namespace PawBrawl.Services.Input;

/// <summary>Follows how the device is held, as far as the ways of holding it are allowed.</summary>
public sealed class DeviceOrientationUpdater
{
    readonly Action<EDeviceOrientation, EDeviceOrientation> m_Changed;
    int m_DisabledDeviceOrientations;
    EDeviceOrientation m_DeviceOrientation, m_LastValidDeviceOrientation, m_ForceDeviceOrientation;

    /// <param name="disabled">A bit for each orientation that does not count.</param>
    public DeviceOrientationUpdater(int disabled, EDeviceOrientation defaultOrientation, Action<EDeviceOrientation, EDeviceOrientation> changed)
    {
        (m_DisabledDeviceOrientations, m_Changed) = (disabled, changed);
        if (!IsOrientationEnabled(defaultOrientation))
        {
            TQLog.Error("Uninput::DeviceOrientationUpdater - defaultOrientation is not enabled : reset to LandscapeLeft");
            defaultOrientation = EDeviceOrientation.LandscapeLeft;
        }
        m_LastValidDeviceOrientation = defaultOrientation;
    }

    /// <summary>Writing it counts for one update, and only while the device's own orientation is disabled.</summary>
    public EDeviceOrientation Orientation { get => EnsureOrientation(m_DeviceOrientation); set => m_ForceDeviceOrientation = value; }

    /// <summary>
    /// Bit n stands for enum value n: a mask of 7 disables Unknown, Portrait and
    /// PortraitUpsideDown, while 7 &gt;&gt; 3 &amp; 1 is 0, so LandscapeLeft is enabled.
    /// </summary>
    public bool IsOrientationEnabled(EDeviceOrientation orientation) => (m_DisabledDeviceOrientations >> (int)orientation & 1) == 0;

    public void EnableOrientation(EDeviceOrientation orientation, bool enabled)
    {
        if (orientation > EDeviceOrientation.FaceDown) return;
        int bit = 1 << (int)orientation;
        m_DisabledDeviceOrientations = enabled ? m_DisabledDeviceOrientations & ~bit : m_DisabledDeviceOrientations | bit;
    }

    public void Start(EDeviceOrientation held) => m_DeviceOrientation = IsOrientationEnabled(held) ? held : m_LastValidDeviceOrientation;

    public void Update(EDeviceOrientation held)
    {
        var before = m_DeviceOrientation;
        m_LastValidDeviceOrientation = m_DeviceOrientation = EnsureOrientation(held);
        // Cleared before m_Changed runs, so a value that the listener writes there is kept for the
        // next update.
        m_ForceDeviceOrientation = EDeviceOrientation.Unknown;
        if (m_DeviceOrientation != before) m_Changed(before, m_DeviceOrientation);
    }

    /// <summary>
    /// With mask 7 and Portrait held, a forced LandscapeRight is taken and becomes the last valid
    /// one, so it stays afterwards. With nothing forced, the last valid one is reached only if bit
    /// 0 is set, since Unknown otherwise counts as enabled.
    /// </summary>
    EDeviceOrientation EnsureOrientation(EDeviceOrientation orientation) =>
        IsOrientationEnabled(orientation) ? orientation : IsOrientationEnabled(m_ForceDeviceOrientation) ? m_ForceDeviceOrientation : m_LastValidDeviceOrientation;
}
