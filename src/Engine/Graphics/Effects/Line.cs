using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Engine.Graphics.Effects;

/// <summary>A band through points of the world: aiming lines, lightning, ropes.</summary>
public sealed class Line : EffectRenderer
{
    const int c_BoltParts = 16;

    Vector3[] m_Bolt = [];

    public EShape Shape { get; set; } = EShape.Ribbon;

    /// <summary>In the world, or from the object when <see cref="Local"/>.</summary>
    public List<Vector3> Points { get; set; } = [];

    public bool Local { get; set; }
    public float Width { get; set; } = 0.1f;

    /// <summary>Times the width, along the line.</summary>
    public Curve Taper { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Along the line.</summary>
    public Gradient Colors { get; set; }

    /// <summary>Lies on the ground instead of turning its broad side to the viewer.</summary>
    public bool Flat { get; set; }

    /// <summary>How far lightning jumps aside, as a share of its length; 0 runs straight.</summary>
    public float Jitter { get; set; }

    public override bool IsOnGround => Flat;

    public override (Vector3 Centre, float Radius) Bounds
    {
        get
        {
            if (Points.Count == 0) return (Object.Position, 0);
            Vector3 min = new(float.MaxValue), max = new(float.MinValue);
            foreach (var point in Points) (min, max) = (Vector3.Min(min, World(point)), Vector3.Max(max, World(point)));
            return ((min + max) / 2, (max - min).Length() / 2 + Width);
        }
    }

    public override void Draw(EffectCanvas canvas)
    {
        if (Points.Count < 2 || Age < 0) return;
        if (Jitter > 0) Strike();
        int count = Jitter > 0 ? m_Bolt.Length : Points.Count;
        for (int i = 1; i < count; i++)
        {
            float from = (i - 1f) / (count - 1), to = i / (count - 1f);
            var (a, b) = (At(i - 1), At(i));
            Vector3 sideA = Side(canvas, a, At(Math.Max(i - 2, 0)), b) * Half(from), sideB = Side(canvas, b, a, At(Math.Min(i + 1, count - 1))) * Half(to);
            var color = Color * (Colors.IsEmpty ? Color.White : Colors.At((from + to) / 2)) * Look.Team;
            canvas.Quad(Shape, a - sideA, a + sideA, b + sideB, b - sideB, color, Age % 1, new(from, 0), new(to, 1));
        }
    }

    Vector3 At(int i) => Jitter > 0 ? m_Bolt[i] : World(Points[i]);
    Vector3 World(Vector3 point) => Local ? Object.ToWorld(point) : point;
    float Half(float along) => Width / 2 * (Taper.IsEmpty ? 1 : Taper.At(along));

    Vector3 Side(EffectCanvas canvas, Vector3 at, Vector3 before, Vector3 after)
    {
        var side = Vector3.Cross(after - before, Flat ? Vector3.UnitY : canvas.Eye - at);
        float length = side.Length();
        return length > 1e-6f ? side / length : Vector3.UnitX;
    }

    /// <summary>Halves the way again and again, each middle thrown aside: a new shape some 20 times a second.</summary>
    void Strike()
    {
        if (m_Bolt.Length == 0) m_Bolt = new Vector3[c_BoltParts + 1];
        var dice = new Dice((uint)GetHashCode() + (uint)(Age * 20));
        (m_Bolt[0], m_Bolt[^1]) = (World(Points[0]), World(Points[^1]));
        for (int step = c_BoltParts; step > 1; step /= 2)
            for (int i = 0; i < c_BoltParts; i += step)
            {
                var way = m_Bolt[i + step] - m_Bolt[i];
                m_Bolt[i + step / 2] = (m_Bolt[i] + m_Bolt[i + step]) / 2 + dice.Direction() * (way.Length() * Jitter);
            }
    }
}
