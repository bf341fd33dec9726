using System.Numerics;
using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.Engine.Graphics.Pictures;

/// <summary>
/// Shows a mesh made by code with its materials' picture ("_BaseMap" or "_MainTex") and "_Color". It is drawn with the
/// effects, so it may be see-through and hides nothing behind it.
/// </summary>
public sealed class PictureRenderer : EffectRenderer
{
    /// <summary>Materials of this kind divide the first set of UVs by the second, which keeps a picture even across a trapezium.</summary>
    public const string c_Divided = "Divided";

    const float c_Shade = .55f;

    static Texture? s_White;

    PictureMesh? m_Own;

    /// <summary>The mesh as it is, for all who share it.</summary>
    [NotSetting]
    public PictureMesh? SharedMesh { get; set { field = value; m_Own = null; } }

    /// <summary>This renderer's own mesh: asking for it makes a copy once.</summary>
    [NotSetting]
    public PictureMesh? Mesh
    {
        get
        {
            if (m_Own == null && SharedMesh != null) Mesh = SharedMesh.Copy();
            return m_Own;
        }
        set => (SharedMesh, m_Own) = (value, value);
    }

    /// <summary>Leaves out what faces away, for bodies that would else show their inside.</summary>
    public bool IsSolid { get; set; }

    public override (Vector3 Centre, float Radius) Bounds
    {
        get
        {
            if (SharedMesh == null) return (Object.Position, 0);
            var scale = Vector3.Abs(Object.Scale);
            float most = MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
            return (Vector3.Transform((SharedMesh.Min + SharedMesh.Max) / 2, Object.WorldMatrix), (SharedMesh.Max - SharedMesh.Min).Length() / 2 * most);
        }
    }

    public override void Draw(EffectCanvas canvas)
    {
        if (SharedMesh is not { Vertices.Length: > 0 } mesh || mesh.IsDestroyed) return;
        var (picture, area) = FindPicture();
        var corners = new EffectPoint[mesh.Vertices.Length];
        var world = Object.WorldMatrix;
        var tint = FindColor() with { A = FindColor().A * Look.Alpha };
        for (int i = 0; i < corners.Length; i++)
        {
            var uv = UvAt(mesh, i) * new Vector2(area.X, area.Y) + new Vector2(area.Z, area.W);
            corners[i] = new(Vector3.Transform(mesh.Vertices[i], world), uv with { Y = 1 - uv.Y }, ColorAt(mesh, i, tint));
        }
        for (int i = 0; i + 2 < mesh.Triangles.Length; i += 3)
        {
            var (a, b, c) = (corners[mesh.Triangles[i]], corners[mesh.Triangles[i + 1]], corners[mesh.Triangles[i + 2]]);
            if (IsSolid && Vector3.Dot(Vector3.Cross(c.Position - a.Position, b.Position - a.Position), canvas.Eye - a.Position) <= 0) continue;
            canvas.Triangle(picture, a, b, c);
        }
    }

    Vector2 UvAt(PictureMesh mesh, int vertex)
    {
        if (vertex >= mesh.Uv.Length) return Vector2.Zero;
        var uv = mesh.Uv[vertex];
        if (vertex >= mesh.Uv2.Length || !Array.Exists(SharedMaterials, material => material.Shader == c_Divided)) return uv;
        return uv / Vector2.Max(mesh.Uv2[vertex], new(1e-6f));
    }

    Color ColorAt(PictureMesh mesh, int vertex, Color tint)
    {
        var color = vertex < mesh.Colors.Length ? mesh.Colors[vertex] * tint : tint;
        if (vertex >= mesh.Normals.Length) return color;
        var sun = Visuals.Current.Lights.LastOrDefault() is { } light ? -light.Object.Forward : Vector3.UnitY;
        float bright = c_Shade + (1 - c_Shade) * MathF.Max(0, Vector3.Dot(Vector3.Transform(mesh.Normals[vertex], Object.Rotation), sun));
        return new(color.R * bright, color.G * bright, color.B * bright, color.A);
    }

    /// <summary>The picture and the part of it that is shown; plain white without one.</summary>
    (Texture, Vector4 Area) FindPicture()
    {
        foreach (var material in SharedMaterials)
            foreach (string name in (ReadOnlySpan<string>)["_BaseMap", "_MainTex"])
                if (material.GetTexture(name).Live() is { } picture) return (picture, material.GetTextureArea(name));
        if (s_White == null) s_White = new Texture(1, 1, [255, 255, 255, 255]);
        return (s_White, new(1, 1, 0, 0));
    }

    Color FindColor()
    {
        foreach (string name in (ReadOnlySpan<string>)["_Color", "_BaseColor"])
        {
            if (Overrides != null && Overrides.Has(name)) return Overrides.GetColor(name);
            if (Array.Find(SharedMaterials, material => material.Has(name)) is { } found) return found.GetColor(name);
        }
        return Color.White;
    }
}
