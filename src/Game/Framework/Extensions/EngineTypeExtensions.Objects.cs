using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Physics;

namespace PawBrawl.Framework.Extensions;

public static partial class EngineTypeExtensions
{
    public static T GetOrAddComponent<T>(this SceneObject obj) where T : Component, new() => obj.GetOrAdd<T>();

    /// <summary>Sets an object's layer and, unless told otherwise, that of all below it. Nothing for a missing object.</summary>
    public static void SetLayer(this SceneObject? obj, int layer, bool recursive = true)
    {
        if (obj == null) return;
        obj.Layer = layer;
        if (!recursive) return;
        foreach (var child in obj.Children) child.SetLayer(layer);
    }

    /// <summary>From the top, as /Root/Child/Leaf.</summary>
    public static string GetPath(this SceneObject? obj) => obj != null ? "/" + obj : "";

    /// <summary>From the top, as Root/Child/Leaf.</summary>
    public static string GetHierarchyAsFormatedString(this SceneObject? trans) =>
        trans.IsValid("GetHierarchyAsFormatedString.trans") ? trans.ToString()! : "";

    /// <summary>From below a root that lies above the object; else from the top.</summary>
    public static string GetHierarchyAsFormatedString(this SceneObject? trans, SceneObject? root)
    {
        if (!trans.IsValid("GetHierarchyAsFormatedString.trans") || !root.IsValid("GetHierarchyAsFormatedString.root") || trans == root) return "";
        string path = trans.Name;
        for (var above = trans.Parent; above != null && above != root; above = above.Parent) path = $"{above.Name}/{path}";
        return path;
    }

    /// <summary>The parent's other children; none, not an empty list, where there are no others.</summary>
    public static SceneObject[]? GetBrothers(this SceneObject? trans) =>
        trans != null && trans.Parent != null && trans.Parent.Children.Count > 1 ? [.. trans.Parent.Children.Where(c => c != trans)] : null;

    /// <summary>
    /// Turns an object toward a place or an object, at most by that much. Radians are cut to whole degrees: for small steps
    /// every frame use degrees.
    /// </summary>
    public static void SmoothLookAt(this SceneObject trans, Vector3 worldPosition, int maxDegreeDelta) => trans.SmoothLookAt(worldPosition, Vector3.UnitY, maxDegreeDelta);
    public static void SmoothLookAt(this SceneObject trans, Vector3 worldPosition, float maxRadianDelta) => trans.SmoothLookAt(worldPosition, Vector3.UnitY, maxRadianDelta);
    public static void SmoothLookAt(this SceneObject trans, SceneObject target, int maxDegreeDelta) => trans.SmoothLookAt(target.Position, maxDegreeDelta);
    public static void SmoothLookAt(this SceneObject trans, SceneObject target, float maxRadianDelta) => trans.SmoothLookAt(target.Position, maxRadianDelta);
    public static void SmoothLookAt(this SceneObject trans, SceneObject target, Vector3 worldUp, int maxDegreeDelta) => trans.SmoothLookAt(target.Position, worldUp, maxDegreeDelta);
    public static void SmoothLookAt(this SceneObject trans, SceneObject target, Vector3 worldUp, float maxRadianDelta) => trans.SmoothLookAt(target.Position, worldUp, maxRadianDelta);
    public static void SmoothLookAt(this SceneObject trans, Vector3 worldPosition, Vector3 worldUp, float maxRadianDelta) => trans.SmoothLookAt(worldPosition, worldUp, ToWholeDegrees(maxRadianDelta));

    public static void SmoothLookAt(this SceneObject trans, Vector3 worldPosition, Vector3 worldUp, int maxDegreeDelta) =>
        trans.RotateTowards(LookRotation((worldPosition - trans.Position).NormalizedSafe(), worldUp), maxDegreeDelta);

    public static void RotateTowards(this SceneObject trans, Vector3 degrees, int maxDegreeDelta) => trans.RotateTowards(Angles.ToRotation(degrees), maxDegreeDelta);
    public static void RotateTowards(this SceneObject trans, Vector3 degrees, float maxRadianDelta) => trans.RotateTowards(degrees, ToWholeDegrees(maxRadianDelta));
    public static void RotateTowards(this SceneObject trans, Quaternion rotation, int maxDegreeDelta) => trans.Turn(rotation, maxDegreeDelta);

    /// <summary>This one takes every fraction of the angle.</summary>
    public static void RotateTowards(this SceneObject trans, Quaternion rotation, float maxRadianDelta) => trans.Turn(rotation, maxRadianDelta * Angles.ToDegrees);

    /// <summary>Never beyond the target; a negative step moves away.</summary>
    public static void MoveTowards(this SceneObject trans, Vector3 worldPosition, float maxPositionDelta)
    {
        var way = worldPosition - trans.Position;
        float length = way.Length();
        trans.Position = length == 0 || maxPositionDelta >= 0 && length <= maxPositionDelta ? worldPosition : trans.Position + way / length * maxPositionDelta;
    }

    /// <summary>Whether a place lies inside the picture's borders, also behind the camera.</summary>
    public static bool CanView(this Camera camera, Vector3 worldPosition) => camera.WorldToViewport(worldPosition) is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };

    /// <summary>Whether the middle of any side of a box can be seen.</summary>
    public static bool CanView(this Camera camera, Vector3 center, Vector3 extents)
    {
        ReadOnlySpan<Vector3> axes = [new(extents.X, 0, 0), new(0, extents.Y, 0), new(0, 0, extents.Z)];
        foreach (var side in axes)
            if (camera.CanView(center + side) || camera.CanView(center - side)) return true;
        return false;
    }

    public static bool CanView(this Camera camera, Collider collider)
    {
        var (min, max) = collider.Bounds;
        return camera.CanView((min + max) / 2, (max - min) / 2);
    }

    /// <summary>Writes a model to the folder "Exports" of the program's data, under its object's name or another.</summary>
    public static void ToOBJ(this MeshRenderer renderer, string folder, string? name = null) =>
        ObjExporter.MeshToFile(renderer, Path.Join(IO.DataPath, "Exports", folder, (name ?? renderer.Name) + ".obj"));

    static void Turn(this SceneObject trans, Quaternion target, float maxDegrees)
    {
        float d = Math.Min(MathF.Abs(Quaternion.Dot(trans.Rotation, target)), 1);
        float angle = d > 0.999999f ? 0 : 2 * MathF.Acos(d) * Angles.ToDegrees;
        trans.Rotation = angle == 0 ? target : Quaternion.Slerp(trans.Rotation, target, Math.Min(1, maxDegrees / angle));
    }

    static int ToWholeDegrees(float radians) => (int)(radians * Angles.ToDegrees);

    static Quaternion LookRotation(Vector3 direction, Vector3 up)
    {
        if (direction == Vector3.Zero) return Quaternion.Identity;
        var right = Vector3.Cross(up, direction);
        if (right.LengthSquared() < c_Shortest) return Angles.Facing(direction);
        right = Vector3.Normalize(right);
        up = Vector3.Cross(direction, right);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0,
            up.X, up.Y, up.Z, 0,
            direction.X, direction.Y, direction.Z, 0,
            0, 0, 0, 1));
    }
}
