using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Engine.Graphics.Effects;

/// <summary>One large quad: rings, zones and cracks on the ground, or a sign in the air that faces the viewer.</summary>
public sealed class Sigil : EffectRenderer
{
    const float c_OverGround = 0.06f;

    public EShape Shape { get; set; } = EShape.TeamRing;
    public float Radius { get; set; } = 1;

    /// <summary>Longer than wide, along the object's forward direction.</summary>
    public float Stretch { get; set; } = 1;

    public Color Color { get; set; } = Color.White;

    /// <summary>Seconds of one run through the curves; 0 stays as it is at the beginning.</summary>
    public float Duration { get; set; }

    public bool Loop { get; set; }

    /// <summary>Times the radius.</summary>
    public Curve Growth { get; set; }

    public Gradient Colors { get; set; }

    /// <summary>Degrees a second.</summary>
    public float Turn { get; set; }

    public Vector3 Offset { get; set; }
    public bool Standing { get; set; }

    /// <summary>Lies flat below what it hangs on, however high that is or however it is turned.</summary>
    public bool OnFloor { get; set; }

    /// <summary>Lies on a thing of the scene, such as a room's floor, which would cover marks on the ground.</summary>
    public bool OnProps { get; set; }

    public override bool IsOnGround => !Standing && !OnProps;
    protected override float Reach => Radius * MathF.Max(Stretch, 1) + Offset.Length();

    public override void Draw(EffectCanvas canvas)
    {
        float age = Age;
        if (age < 0) return;
        float share = Duration <= 0 ? 0 : Loop ? age / Duration % 1 : age / Duration;
        if (share > 1) return;
        float radius = Radius * Scale * (Growth.IsEmpty ? 1 : Growth.At(share));
        var color = Color * (Colors.IsEmpty ? Color.White : Colors.At(share)) * Look.Team;
        var at = Object.Position + Vector3.Transform(Offset, Object.Rotation) * Scale;
        float phase = Duration > 0 ? share : age * 0.25f % 1;
        if (Standing) { canvas.Card(Shape, at, radius, color, Turn * age * Angles.ToRadians, phase, Stretch); return; }
        if (OnFloor) at.Y = 0;
        var forward = Object.Forward;
        canvas.Flat(Shape, at + new Vector3(0, c_OverGround, 0), radius, color, MathF.Atan2(forward.X, forward.Z) + Turn * age * Angles.ToRadians, phase, Stretch);
    }
}
