using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.UI.Motion;

/// <summary>A curve for each axis; one without keys gives 0.</summary>
[Settings]
public sealed class Vector3Curve
{
    public Curve CurveX { get; set; } = UI_CommonAnimator.Bump;
    public Curve CurveY { get; set; } = UI_CommonAnimator.Bump;
    public Curve CurveZ { get; set; } = UI_CommonAnimator.Bump;

    public Vector3 Evaluate(float t) => new(CurveX.At(t), CurveY.At(t), CurveZ.At(t));
}
