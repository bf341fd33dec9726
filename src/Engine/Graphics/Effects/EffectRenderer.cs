using System.Numerics;

namespace PawBrawl.Engine.Graphics.Effects;

/// <summary>
/// A part of an effect. Several can stand on one object; its own scale is the effect's size, whatever the parents' scale.
/// Time starts when it is enabled.
/// </summary>
public abstract class EffectRenderer : Renderer
{
    double m_Began;

    /// <summary>Seconds before it begins.</summary>
    public float Delay { get; set; }

    /// <summary>Drawn on the ground, below characters; else in the air, over them.</summary>
    public virtual bool IsOnGround => false;

    /// <summary>Seconds since it began; below 0 while it waits.</summary>
    protected float Age => (float)(World.Clock.Time - m_Began) - Delay;

    protected float Scale => Object.LocalScale.X;

    /// <summary>How far it reaches at size 1.</summary>
    protected virtual float Reach => 3;

    public override (Vector3 Centre, float Radius) Bounds => (Object.Position, Reach * MathF.Max(Scale, 1));

    /// <summary>Only called while it is in view; it must not need every frame.</summary>
    public abstract void Draw(EffectCanvas canvas);

    /// <summary>Starts again from its beginning.</summary>
    public virtual void Restart() => m_Began = World.Clock.Time;

    protected override void OnEnabled()
    {
        Restart();
        base.OnEnabled();
    }
}
