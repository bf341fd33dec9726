using System.Numerics;

namespace PawBrawl.Engine.Models.Meshing;

/// <summary>A mesh that still grows.</summary>
/// <param name="corners">How many will come, where that is known: they then need no second place, which for large meshes is megabytes.</param>
/// <param name="indices">Three for each triangle.</param>
public sealed class MeshDraft(int corners = 0, int indices = 0)
{
    readonly List<int> m_Indices = new(indices);
    Vector3[] m_Positions = new Vector3[corners], m_Normals = new Vector3[corners];
    byte[] m_Colours = new byte[corners * 4];
    Vector2[] m_GlowAndTint = new Vector2[corners];
    Vector4[] m_Skin = new Vector4[corners];

    public int VertexCount { get; private set; }
    public int TriangleCount => m_Indices.Count / 3;

    /// <summary>Triangles so far that make the form; what comes later is only painted on it.</summary>
    public int FormTriangles { get; private set; } = -1;

    public void EndForm() => FormTriangles = TriangleCount;

    /// <param name="open">How open the corner is: 0 in a crevice, 1 in the open.</param>
    /// <param name="skin">Bone A, bone B, weight of A, gloss.</param>
    public int Add(Vector3 position, Vector3 normal, Vector3 colour, float open, float glow, ETint tint, Vector4 skin)
    {
        if (VertexCount == m_Positions.Length) MakeRoom(Math.Max(16, VertexCount * 2));
        int i = VertexCount++;
        (m_Positions[i], m_Normals[i], m_GlowAndTint[i], m_Skin[i]) = (position, normal, new(glow, (float)tint), skin);
        (m_Colours[i * 4], m_Colours[i * 4 + 1], m_Colours[i * 4 + 2], m_Colours[i * 4 + 3]) = (ToByte(colour.X), ToByte(colour.Y), ToByte(colour.Z), ToByte(open));
        return i;
    }

    /// <summary>A vertex of plain scenery.</summary>
    public int Add(Vector3 position, Vector3 normal, Vector3 colour, float open = 1, float glow = 0, float gloss = 0) =>
        Add(position, normal, colour, open, glow, ETint.None, new(0, 0, 1, gloss));

    public void Triangle(int a, int b, int c)
    {
        m_Indices.Add(a);
        m_Indices.Add(b);
        m_Indices.Add(c);
    }

    /// <summary>A triangle turned so that it is seen from a direction.</summary>
    public void Triangle(int a, int b, int c, Vector3 seenFrom)
    {
        var facing = Vector3.Cross(m_Positions[b] - m_Positions[a], m_Positions[c] - m_Positions[a]);
        if (Vector3.Dot(facing, seenFrom) < 0) (b, c) = (c, b);
        Triangle(a, b, c);
    }

    /// <summary>Copies a finished mesh into this one: scenery is merged to few draw calls this way.</summary>
    /// <param name="haze">Mixed into the colour by its W: far things fade into the sky.</param>
    /// <param name="tint">In place of the mesh's own tints.</param>
    public void Append(ModelMesh mesh, Matrix4x4 place, Vector4 haze = default, ETint? tint = null)
    {
        var first = VertexCount;
        var tone = new Vector3(haze.X, haze.Y, haze.Z);
        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            var colour = new Vector3(mesh.Colours[i * 4], mesh.Colours[i * 4 + 1], mesh.Colours[i * 4 + 2]) / 255;
            Add(Vector3.Transform(mesh.Positions[i], place), Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[i], place)),
                Vector3.Lerp(colour, tone, haze.W), mesh.Colours[i * 4 + 3] / 255f, mesh.GlowAndTint[i].X, tint ?? (ETint)(int)mesh.GlowAndTint[i].Y, mesh.Skin[i]);
        }
        var mirrored = place.GetDeterminant() < 0;
        for (var i = 0; i < mesh.Indices.Length; i += 3)
            Triangle(first + mesh.Indices[i], first + mesh.Indices[i + (mirrored ? 2 : 1)], first + mesh.Indices[i + (mirrored ? 1 : 2)]);
    }

    public ModelMesh Finish(string name, ESurface surface = ESurface.Solid) => Finish(name, surface, [new("all", -1, default)], []);

    public ModelMesh Finish(string name, ESurface surface, ModelBone[] bones, ModelAnchor[] anchors, ModelMesh[]? pieces = null, float ringRadius = 0, float hover = 0)
    {
        if (VertexCount > ushort.MaxValue) throw new InvalidOperationException($"{name} has {VertexCount} corners, more than one mesh can hold.");
        MakeRoom(VertexCount);
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var position in m_Positions.Concat((pieces ?? []).SelectMany(piece => new[] { piece.Min, piece.Max })))
        {
            min = Vector3.Min(min, position);
            max = Vector3.Max(max, position);
        }
        return new()
        {
            Name = name, Surface = surface, Bones = bones, Anchors = anchors, Pieces = pieces ?? [], RingRadius = ringRadius, Hover = hover,
            Positions = m_Positions, Normals = m_Normals, Colours = m_Colours, GlowAndTint = m_GlowAndTint, Skin = m_Skin,
            Indices = [.. m_Indices.Select(static i => (ushort)i)], FormTriangles = FormTriangles < 0 ? TriangleCount : FormTriangles,
            Min = min.X > max.X ? default : min, Max = min.X > max.X ? default : max,
        };
    }

    /// <summary>The same places when there are as many already.</summary>
    void MakeRoom(int corners)
    {
        Array.Resize(ref m_Positions, corners);
        Array.Resize(ref m_Normals, corners);
        Array.Resize(ref m_Colours, corners * 4);
        Array.Resize(ref m_GlowAndTint, corners);
        Array.Resize(ref m_Skin, corners);
    }

    static byte ToByte(float share) => (byte)(Math.Clamp(share, 0, 1) * 255 + .5f);
}
