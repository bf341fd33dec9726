using System.Numerics;

namespace PawBrawl.Engine.Graphics.Pictures;

/// <summary>
/// A mesh that wears a picture. Its arrays may be changed at any time. Triangles run clockwise as seen from the front, and
/// the picture's lower left corner is at 0, 0.
/// </summary>
public sealed class PictureMesh : EngineObject
{
    /// <summary>Marks the name of a copy that belongs to one renderer.</summary>
    public const string c_CopyMark = " Instance";

    readonly Vector2[][] m_Uvs = [[], []];

    public string Name { get; set; } = "";
    public Vector3[] Vertices { get; set; } = [];
    public int[] Triangles { get; set; } = [];

    /// <summary>Where each vertex lies on the picture.</summary>
    public Vector2[] Uv { get => m_Uvs[0]; set => m_Uvs[0] = value; }

    /// <summary>A second set for whoever draws with two; empty without.</summary>
    public Vector2[] Uv2 { get => m_Uvs[1]; set => m_Uvs[1] = value; }

    /// <summary>Light falls on a mesh that has them. Others are as bright as their picture.</summary>
    public Vector3[] Normals { get; set; } = [];

    /// <summary>Along the picture's width; w is -1 where the picture is mirrored.</summary>
    public Vector4[] Tangents { get; set; } = [];

    /// <summary>Multiply the picture; white when empty.</summary>
    public Color[] Colors { get; set; } = [];

    public Vector3 Min { get; private set; }
    public Vector3 Max { get; private set; }

    /// <param name="channel">0 or 1.</param>
    public Vector2[] GetUv(int channel) => m_Uvs[channel];
    public void SetUv(int channel, Vector2[] uv) => m_Uvs[channel] = uv;

    public PictureMesh Copy() => new()
    {
        Name = Name + c_CopyMark, Vertices = [.. Vertices], Triangles = [.. Triangles], Uv = [.. Uv], Uv2 = [.. Uv2],
        Normals = [.. Normals], Tangents = [.. Tangents], Colors = [.. Colors], Min = Min, Max = Max,
    };

    /// <summary>To be called once vertices have moved; a mesh whose bounds are wrong may not be drawn.</summary>
    public void RecalculateBounds()
    {
        (Min, Max) = Vertices.Length > 0 ? (Vertices[0], Vertices[0]) : default;
        foreach (var vertex in Vertices) (Min, Max) = (Vector3.Min(Min, vertex), Vector3.Max(Max, vertex));
    }

    /// <summary>Round where triangles share vertices, flat where they do not.</summary>
    public void RecalculateNormals()
    {
        var sums = new Vector3[Vertices.Length];
        for (int i = 0; i + 2 < Triangles.Length; i += 3)
        {
            var (a, b, c) = (Triangles[i], Triangles[i + 1], Triangles[i + 2]);
            var normal = Vector3.Cross(Vertices[c] - Vertices[a], Vertices[b] - Vertices[a]);
            sums[a] += normal;
            sums[b] += normal;
            sums[c] += normal;
        }
        Normals = Array.ConvertAll(sums, Direction);
    }

    /// <summary>Needs normals and the first set of UVs.</summary>
    public void RecalculateTangents()
    {
        if (Normals.Length != Vertices.Length || Uv.Length != Vertices.Length) return;
        var (across, up) = (new Vector3[Vertices.Length], new Vector3[Vertices.Length]);
        for (int i = 0; i + 2 < Triangles.Length; i += 3)
        {
            var (a, b, c) = (Triangles[i], Triangles[i + 1], Triangles[i + 2]);
            var (side, other) = (Vertices[b] - Vertices[a], Vertices[c] - Vertices[a]);
            var (uvSide, uvOther) = (Uv[b] - Uv[a], Uv[c] - Uv[a]);
            float area = uvSide.X * uvOther.Y - uvOther.X * uvSide.Y;
            if (area == 0) continue;
            foreach (int corner in (ReadOnlySpan<int>)[a, b, c])
            {
                across[corner] += (side * uvOther.Y - other * uvSide.Y) / area;
                up[corner] += (other * uvSide.X - side * uvOther.X) / area;
            }
        }
        Tangents = [.. Normals.Select((normal, i) =>
        {
            var tangent = Direction(across[i] - normal * Vector3.Dot(normal, across[i]));
            return new Vector4(tangent, Vector3.Dot(Vector3.Cross(normal, tangent), up[i]) < 0 ? -1 : 1);
        })];
    }

    /// <summary>Frees it at once. Whoever shows it shows nothing from then on.</summary>
    public void Destroy() => IsDestroyed = true;

    static Vector3 Direction(Vector3 v) => v.LengthSquared() > 1e-12f ? Vector3.Normalize(v) : Vector3.Zero;
}
