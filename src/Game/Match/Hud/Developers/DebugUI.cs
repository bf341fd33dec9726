using PawBrawl.App.Panels;
using PawBrawl.App.Timing;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;

namespace PawBrawl.Match.Hud.Developers;

/// <summary>For developers: time, ping and role in a corner of the picture.</summary>
public sealed class DebugUI : BaseUI
{
    const string c_DebugTextFormat = "Time: {0}s\nTime Scale: x{1}\nPing: {2}ms\nAuthority: {3}";

    Text m_DebugText = null!;
    (int, int, int, string) m_Shown;

    public void UpdateDebugText()
    {
        var match = ServerNetworker.Instance.Live();
        var now = ((int)World.Clock.SinceSceneLoad, (int)(TimeModule.TimeScale + 0.01f), match.Live()?.Ping ?? 0, match == null ? "Unknown" : match.HasStateAuthority ? "State (Server)" : "Input (Client)");
        if (now == m_Shown || m_DebugText == null) return;
        m_Shown = now;
        m_DebugText.Value = string.Format(c_DebugTextFormat, now.Item1, now.Item2, now.Item3, now.Item4);
    }

    protected override void FindComponents()
    {
        base.FindComponents();
        FindComponent(out m_DebugText, "DebugText");
        UpdateDebugText();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!World.Options.IsServer) UpdateDebugText();
    }
}
