using System.Numerics;
using PawBrawl.Engine.Graphics.Effects;
using PawBrawl.Match.Bots.Maps;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Bots.Debuggers;

/// <summary>Lays a team's influence map over the arena: its own colour where it is strong, black where others are.</summary>
public sealed class InfluenceMapTool : EffectRenderer
{
    const float c_Opacity = 0.7f, c_Height = 0.08f, c_Square = 0.7f;

    static readonly Color s_Neutral = new(0.9f, 0.9f, 0.9f);

    /// <summary>The strongest cell so far.</summary>
    float m_Scope = 0.01f;

    [NotSetting] public InfluenceMap? Map { get; set; }

    /// <summary>Also cells that nobody holds.</summary>
    [NotSetting] public bool ActivateNeutral { get; set; }

    public override bool IsOnGround => true;
    protected override float Reach => PBAIManager.MapWitdth;

    public override void Draw(EffectCanvas canvas)
    {
        if (Map is not { } map) return;
        var size = new Vector2(PBAIManager.MapWitdth / map.Width, PBAIManager.MapHeight / map.Height);
        var team = PawBrawlHelper.GetTeamColor(map.Team);
        foreach (var cell in map.TQArrayGrid!)
        {
            float value = cell.GetValue();
            m_Scope = Math.Max(m_Scope, Math.Abs(value));
            if (value == 0 && !ActivateNeutral) continue;
            var (x, y) = cell.Coordinate;
            var color = Color.Lerp(s_Neutral, value > 0 ? team : Color.Black, Math.Abs(value) / m_Scope) with { A = c_Opacity };
            canvas.Flat(EShape.Chip, new((x + 0.5f) * size.X - PBAIManager.MapWitdth / 2, c_Height, (y + 0.5f) * size.Y - PBAIManager.MapHeight / 2), size.X * c_Square, color, MathF.PI / 4);
        }
    }
}
