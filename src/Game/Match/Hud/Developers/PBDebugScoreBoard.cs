using PawBrawl.Engine.Interface;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Developers;

/// <summary>For developers: the crystals that every avatar of the match carries. It stands on the text that shows them.</summary>
public sealed class PBDebugScoreBoard : TQBehaviour
{
    Text? m_Text;

    protected override void OnStart()
    {
        base.OnStart();
        m_Text = Object.Get<Text>();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Text == null || VoduzNetworker.Players.Count == 0) return;
        m_Text.Value = "Scoreboard:\n" + string.Concat(VoduzNetworker.Players.Select(static avatar => $"[{avatar.Team}] {avatar.UnitName}: {avatar.CrystalCount}¤\n"));
    }
}
