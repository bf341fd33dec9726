using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Framework.Extensions;

public static partial class ExtensionMethods
{
    /// <summary>Paints all of it with the next drawing.</summary>
    public static void Clear(this TargetTexture texture, Color color)
    {
        var brush = new SceneObject("Clear");
        var camera = brush.Add<Camera>(c => (c.Enabled, c.CullingMask, c.Clear, c.Background, c.Target) = (false, 0, EClear.Color, color, texture));
        camera.Render();
        brush.Destroy();
    }

    /// <summary>Another one in place of a texture of another size.</summary>
    public static void SetSize(ref TargetTexture texture, int width, int height)
    {
        if (texture.Width == width && texture.Height == height) return;
        texture.Release();
        texture = new TargetTexture(width, height);
    }

    /// <summary>The whole texture.</summary>
    public static Sprite GetSprite(this Texture texture) => new($"{texture.Name}_AutoSprite", texture);

    /// <summary>The size that is shown; returns the longer side.</summary>
    public static int Resolution(this RawImage image, out int width, out int height)
    {
        var size = new Vector2(image.Area.Width, image.Area.Height) * image.Object.LocalScale.XY();
        (width, height) = ((int)MathF.Round(size.X), (int)MathF.Round(size.Y));
        return Math.Max(width, height);
    }

    /// <summary>Fills its parent, neither turned nor scaled.</summary>
    public static void ResetIdentity(this Area area)
    {
        (area.Object.LocalRotation, area.Object.LocalScale) = (Quaternion.Identity, Vector3.One);
        (area.Pivot, area.AnchorMin, area.AnchorMax) = (new(0.5f), Vector2.Zero, Vector2.One);
        (area.SizeDelta, area.AnchoredPosition) = (Vector2.Zero, Vector2.Zero);
    }

    /// <summary>What an orthographic camera sees, in units.</summary>
    public static Vector2 GetWorldSize(this Camera camera) => new Vector2(camera.Aspect, 1) * camera.OrthographicSize * 2;

    public static void SetLayerRecursively(this SceneObject o, int layer) => o.SetLayer(layer);

    /// <summary>With negative sides when the two do not touch.</summary>
    public static Rect Intersect(Rect a, Rect b) => Rect.Between(Vector2.Max(a.Min, b.Min), Vector2.Min(a.Max, b.Max));

    public static T? GetComponentInChildrenWithTag<T>(this SceneObject parent, string tag) where T : Component => parent.GetAll<T>().Find(c => c.Object.Tag == tag);
}
