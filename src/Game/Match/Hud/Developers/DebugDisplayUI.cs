using System.Globalization;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;

namespace PawBrawl.Match.Hud.Developers;

/// <summary>For developers: what the match reports about itself. Without one in the scene all calls do nothing.</summary>
public sealed class DebugDisplayUI : TQBehaviour
{
    Text? m_LogText, m_PingText, m_NetworkStatusText;

    public static DebugDisplayUI? Instance { get; private set; }

    /// <param name="ping">Milliseconds.</param>
    public static void SetPing(int ping) => Write(Instance.Live()?.m_PingText, ping.ToString(CultureInfo.InvariantCulture) + "ms");
    public static void SetNetworkStatus(bool client) => Write(Instance.Live()?.m_NetworkStatusText, client ? "Client" : "Host");
    public static void Clear() => Write(Instance.Live()?.m_LogText, "");

    public static void Log(string text, bool clear)
    {
        if (clear) Clear();
        var log = Instance.Live()?.m_LogText;
        Write(log, $"{log.Live()?.Value}\n{text}");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        PreparationState.OnProgress += Show;
        m_LogText = Find("LogDisplayerText");
        m_PingText = Find("PingText");
        m_NetworkStatusText = Find("NetworkStatusText");
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        PreparationState.OnProgress -= Show;
    }

    static void Show(string text) => Log(text, clear: true);

    Text? Find(string name)
    {
        var text = Object.Find(name)?.Get<Text>();
        text.IsValid("LogDisplayerUI " + name);
        return text;
    }

    static void Write(Text? text, string value)
    {
        if (text != null) text.Value = value;
    }
}
