using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hud.Developers;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>How good the line to the host is. Nothing is seen while it is at its best.</summary>
public sealed class NetworkQualityStatusIconUI : StatusIconUI
{
    [Setting] int m_BadPingThresholdInMs = 200;

    /// <summary>From the best to the worst.</summary>
    [Setting] Sprite[] m_NetworkQualitySprites = [];
    Image? m_NetworkQualityImage;

    /// <summary>The threshold takes the last of them.</summary>
    public static int GetQuality(int ping, int threshold, int count) => Math.Clamp(ping * (count - 1) / threshold, 0, count - 1);

    public void UpdateNetworkConnectionStatusIcon()
    {
        if (m_NetworkQualityImage == null || m_NetworkQualitySprites.Length == 0 || m_BadPingThresholdInMs == 0) return;
        var match = ServerNetworker.Instance.Live();
        int ping = match.Live()?.Ping ?? 0, quality = GetQuality(ping, m_BadPingThresholdInMs, m_NetworkQualitySprites.Length);
        m_NetworkQualityImage.Sprite = m_NetworkQualitySprites[quality];
        m_NetworkQualityImage.Color = quality > 0 ? Color.White : Color.Clear;
        DebugDisplayUI.SetPing(ping);
        DebugDisplayUI.SetNetworkStatus(client: match is { HasStateAuthority: false });
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_NetworkQualityImage = Get<Image>();
    }

    protected override void OnUpdateStatusIcons() => UpdateNetworkConnectionStatusIcon();
}
