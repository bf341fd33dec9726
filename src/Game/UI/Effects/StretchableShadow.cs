using System.Numerics;

namespace PawBrawl.UI.Effects;

/// <summary>A shadow from one thing to another, such as a rope's. Waits for its first user.</summary>
public sealed class StretchableShadow : DecalShadow
{
    public SceneObject? StartPoint { get; set; }
    public SceneObject? EndPoint { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!StartPoint.IsValid("StretchableShadow.StartPoint") | !EndPoint.IsValid("StretchableShadow.EndPoint")) Enabled = false;
    }

    /// <summary>Its ends lie half its width beyond the two.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Decal == null || StartPoint == null || EndPoint == null) return;
        Vector3 from = StartPoint.Position, to = EndPoint.Position, way = (to - from).NoY();
        Object.Position = ((from + to) / 2) with { Y = Object.Position.Y };
        if (way != Vector3.Zero) Object.Rotation = Angles.Facing(way);
        Decal.Size = Decal.Size with { Z = way.Length() + Decal.Size.X };
    }
}
