using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Engine.Graphics.Effects;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Bots.Maps;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Bots.Debuggers;

/// <summary>Lays a team's influence map over the arena: its own colour where it is strong, black where others are, and on request the numbers.</summary>
public sealed class InfluenceMapTool : EffectRenderer
{
    const float c_Opacity = 0.7f, c_Height = 0.08f, c_Square = 0.7f, c_UnitsPerPixel = 0.02f;

    static readonly Color s_Neutral = new(0.9f, 0.9f, 0.9f);

    readonly Dictionary<(int X, int Y), IMCellTool> m_CellTools = [];
    Canvas? m_Numbers;

    /// <summary>The strongest cell so far.</summary>
    float m_Scope = 0.01f;

    [NotSetting] public InfluenceMap? Map { get; set; }

    /// <summary>Also cells that nobody holds.</summary>
    [NotSetting] public bool ActivateNeutral { get; set; }

    /// <summary>The numbers of the cells that somebody holds.</summary>
    [NotSetting] public bool ActivateText { get; set; }

    public override bool IsOnGround => true;
    protected override float Reach => PBAIManager.MapWitdth;

    public override void Draw(EffectCanvas canvas)
    {
        if (Map is not { } map) return;
        float size = PBAIManager.MapWitdth / map.Width;
        var team = PawBrawlHelper.GetTeamColor(map.Team);
        foreach (var cell in map.TQArrayGrid!)
        {
            float value = cell.GetValue();
            m_Scope = Math.Max(m_Scope, Math.Abs(value));
            if (value == 0 && !ActivateNeutral) continue;
            var color = Color.Lerp(s_Neutral, value > 0 ? team : Color.Black, Math.Abs(value) / m_Scope) with { A = c_Opacity };
            canvas.Flat(EShape.Chip, PlaceOf(map, cell), size * c_Square, color, MathF.PI / 4);
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!ActivateText || Map is not { } map || CameraManager.Camera is not { } camera) return;
        if (m_Numbers == null) m_Numbers = LayCanvas(camera.Object.Rotation);
        foreach (var cell in map.TQArrayGrid!)
            if (cell.GetValue() != 0 && !m_CellTools.ContainsKey(cell.Coordinate)) CreateCellTool(map, cell);
    }

    /// <summary>Flat on the ground, to be read from where the match is seen.</summary>
    Canvas LayCanvas(Quaternion view)
    {
        var numbers = new SceneObject("Numbers", Object).Add<Canvas>();
        numbers.Kind = ECanvas.World;
        numbers.Object.Place(Vector3.Zero, Angles.Facing(Vector3.Transform(Vector3.UnitZ, view).NoY()) * Angles.ToRotation(-90, 180, 0));
        numbers.Object.LocalScale = new(c_UnitsPerPixel);
        return numbers;
    }

    void CreateCellTool(InfluenceMap map, IMCell cell)
    {
        if (PawBrawlRessourcesHelper.LoadCellTool().Live()?.Copy(m_Numbers!.Object) is not { } made) return;
        var place = m_Numbers!.Object.ToLocal(PlaceOf(map, cell));
        made.Get<Area>()!.AnchoredPosition = new(place.X, place.Y);
        made.Get<IMCellTool>()!.AssociateCell(cell);
        m_CellTools.Add(cell.Coordinate, made.Get<IMCellTool>()!);
    }

    static Vector3 PlaceOf(InfluenceMap map, IMCell cell)
    {
        var (x, y) = cell.Coordinate;
        return new((x + 0.5f) * PBAIManager.MapWitdth / map.Width - PBAIManager.MapWitdth / 2, c_Height, (y + 0.5f) * PBAIManager.MapHeight / map.Height - PBAIManager.MapHeight / 2);
    }
}
