using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Motion;

public enum ETweenProperty { None = -1, Scale, X, Y, Z, RotX, RotY, RotZ, ImageAlpha }

/// <summary>Reads and writes one number of an object, on top of a value it had before.</summary>
public abstract class TweenProperty
{
    protected float OriginalValue { get; set; }

    /// <summary>None for a tween that only computes.</summary>
    public static TweenProperty? GetProperty(ETweenProperty property) => property switch
    {
        ETweenProperty.Scale => new TweenPropertyScale(),
        ETweenProperty.X => new TweenPropertyX(),
        ETweenProperty.Y => new TweenPropertyY(),
        ETweenProperty.Z => new TweenPropertyZ(),
        ETweenProperty.RotX => new TweenPropertyRotX(),
        ETweenProperty.RotY => new TweenPropertyRotY(),
        ETweenProperty.RotZ => new TweenPropertyRotZ(),
        ETweenProperty.ImageAlpha => new TweenPropertyImageAlpha(),
        _ => null,
    };

    /// <summary>Takes the value that all others are added to.</summary>
    public virtual void InitProperty(SceneObject target, float? initialValue) => OriginalValue = initialValue ?? GetProperty(target);

    public abstract float GetProperty(SceneObject target);
    public abstract void SetProperty(SceneObject target, float value);

    protected static Vector3 WorldAngles(SceneObject target) => target.Rotation.ToAngles();
}

public sealed class TweenPropertyScale : TweenProperty
{
    const float c_Smallest = 0.0001f;

    public override void InitProperty(SceneObject target, float? initialValue) { }
    public override float GetProperty(SceneObject target) => target.LocalScale.X;
    public override void SetProperty(SceneObject target, float value) => target.LocalScale = new Vector3(value > 0 ? value : c_Smallest);
}

public sealed class TweenPropertyX : TweenProperty
{
    public override float GetProperty(SceneObject target) => target.Get<Area>()?.AnchoredPosition.X ?? target.Position.X;

    public override void SetProperty(SceneObject target, float value)
    {
        if (target.Get<Area>() is { } area) area.AnchoredPosition = area.AnchoredPosition with { X = OriginalValue + value };
        else target.Position = target.Position with { X = OriginalValue + value };
    }
}

public sealed class TweenPropertyY : TweenProperty
{
    public override void InitProperty(SceneObject target, float? initialValue) =>
        OriginalValue = initialValue ?? target.Get<Area>()?.AnchoredPosition.Y ?? target.LocalPosition.Y;

    public override float GetProperty(SceneObject target) => target.Get<Area>()?.AnchoredPosition.Y ?? target.Position.Y;

    public override void SetProperty(SceneObject target, float value)
    {
        if (target.Get<Area>() is { } area) area.AnchoredPosition = area.AnchoredPosition with { Y = OriginalValue + value };
        else target.LocalPosition = target.LocalPosition with { Y = OriginalValue + value };
    }
}

/// <summary>Interface objects have no depth of their own.</summary>
public sealed class TweenPropertyZ : TweenProperty
{
    public override float GetProperty(SceneObject target) => target.Get<Area>() != null ? 0 : target.Position.Z;

    public override void SetProperty(SceneObject target, float value)
    {
        if (target.Get<Area>() == null) target.Position = target.Position with { Z = OriginalValue + value };
    }
}

public sealed class TweenPropertyRotX : TweenProperty
{
    public override float GetProperty(SceneObject target) => WorldAngles(target).X;
    public override void SetProperty(SceneObject target, float value) => target.Rotation = Angles.ToRotation(WorldAngles(target) with { X = OriginalValue + value });
}

public sealed class TweenPropertyRotY : TweenProperty
{
    public override float GetProperty(SceneObject target) => WorldAngles(target).Y;
    public override void SetProperty(SceneObject target, float value) => target.Rotation = Angles.ToRotation(WorldAngles(target) with { Y = OriginalValue + value });
}

public sealed class TweenPropertyRotZ : TweenProperty
{
    public override void InitProperty(SceneObject target, float? initialValue) => OriginalValue = initialValue ?? target.LocalAngles.Z;
    public override float GetProperty(SceneObject target) => WorldAngles(target).Z;
    public override void SetProperty(SceneObject target, float value) => target.LocalAngles = target.LocalAngles with { Z = OriginalValue + value };
}

public sealed class TweenPropertyImageAlpha : TweenProperty
{
    Image? m_Image;

    public override void InitProperty(SceneObject target, float? initialValue) => OriginalValue = GetProperty(target);

    public override float GetProperty(SceneObject target) => ImageOf(target).Live()?.Color.A ?? 1;

    public override void SetProperty(SceneObject target, float value)
    {
        if (ImageOf(target) is { } image) image.Color = image.Color.Faded(OriginalValue + value);
    }

    Image? ImageOf(SceneObject target) => m_Image = m_Image.Live() ?? target.Get<Image>();
}
