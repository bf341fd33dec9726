/*
 * Packs a model's corners into a compact layout and uploads them with the indices once, in the
 * constructor. All meshes go through the static s_Corners on their way, so they must be made one
 * after the other. Draw then only binds the vertex array, which remembers buffers and layout, and
 * reports its triangles to DrawCount; Unload ends the mesh's use.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using PawBrawl.Engine.Models;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>A model's corners and triangles in the graphics card's memory.</summary>
public sealed unsafe class GpuMesh
{
    const int c_Float = 0x1406, c_UnsignedByte = 0x1401, c_Short = 0x1402;

    /// <summary>On their way to the card, of one mesh after the other. Each of them with its own would leave megabytes of garbage with every scene.</summary>
    static Corner[] s_Corners = [];

    readonly uint m_Array, m_Corners, m_Triangles;

    /// <summary>
    /// 32 bytes without gaps: the position at 0, the normal at 12, the colour at 20, shares at 24,
    /// bones and tint at 28. The calls of Attribute repeat these offsets, so both must change
    /// together.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    struct Corner
    {
        public Vector3 Position;
        public short NormalX, NormalY, NormalZ, Unused;
        public uint Colour;
        public byte Glow, Gloss, Weight, Sway;
        public byte BoneA, BoneB, Tint, Unused2;
    }

    public GpuMesh(ModelMesh mesh)
    {
        int count = mesh.Positions.Length;
        // Grows to at least double, so that slightly larger meshes don't each need a new array. It
        // may be longer than this mesh, which is why count, not its length, sets the size of the
        // upload.
        if (s_Corners.Length < count) s_Corners = new Corner[Math.Max(count, s_Corners.Length * 2)];
        var corners = s_Corners;
        // The W of a skin has two meanings: sway for leaves, gloss for all other surfaces. The one
        // that doesn't apply is stored as 0.
        bool sways = mesh.Surface == ESurface.Leaf;
        for (int i = 0; i < count; i++)
        {
            var (normal, skin, glowAndTint) = (mesh.Normals[i], mesh.Skin[i], mesh.GlowAndTint[i]);
            corners[i] = new Corner
            {
                Position = mesh.Positions[i],
                NormalX = (short)(normal.X * short.MaxValue), NormalY = (short)(normal.Y * short.MaxValue), NormalZ = (short)(normal.Z * short.MaxValue),
                Colour = MemoryMarshal.Read<uint>(mesh.Colours.AsSpan(i * 4)),
                Glow = Byte(glowAndTint.X), Gloss = sways ? (byte)0 : Byte(skin.W), Sway = sways ? Byte(skin.W) : (byte)0, Weight = Byte(skin.Z),
                BoneA = (byte)skin.X, BoneB = (byte)skin.Y, Tint = (byte)glowAndTint.Y,
            };
        }
        m_Array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(m_Array);
        fixed (Corner* p = corners) m_Corners = Rlgl.LoadVertexBuffer(p, count * sizeof(Corner), false);
        Attribute(0, 3, c_Float, false, 0);
        Attribute(1, 3, c_Short, true, 12);
        Attribute(2, 4, c_UnsignedByte, true, 20);
        Attribute(3, 4, c_UnsignedByte, true, 24);
        // Not normalized, unlike the others: the shader gets bones and tints as whole numbers, 13
        // as 13 and not 13 / 255.
        Attribute(4, 4, c_UnsignedByte, false, 28);
        // Must happen while the vertex array is bound, as that is how it learns its index buffer.
        fixed (ushort* p = mesh.Indices) m_Triangles = Rlgl.LoadVertexBufferElement(p, mesh.Indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        TriangleCount = mesh.Indices.Length / 3;
        FormTriangles = mesh.FormTriangles;
    }

    public int TriangleCount { get; }

    /// <summary>Those that an outline needs.</summary>
    public int FormTriangles { get; }

    public void Draw(int copies = 1) => Draw(copies, TriangleCount);

    /// <summary>
    /// Form triangles come first in the index list, so passing FormTriangles draws just those.
    /// </summary>
    public void Draw(int copies, int triangles)
    {
        Rlgl.EnableVertexArray(m_Array);
        if (copies == 1) Rlgl.DrawVertexArrayElements(0, triangles * 3, null);
        else Rlgl.DrawVertexArrayElementsInstanced(0, triangles * 3, null, copies);
        Rlgl.DisableVertexArray();
        DrawCount.Add(triangles * copies);
    }

    public void Unload()
    {
        Rlgl.UnloadVertexArray(m_Array);
        Rlgl.UnloadVertexBuffer(m_Corners);
        Rlgl.UnloadVertexBuffer(m_Triangles);
    }

    static void Attribute(uint slot, int parts, int type, bool normalized, int offset)
    {
        Rlgl.SetVertexAttribute(slot, parts, type, normalized, sizeof(Corner), offset);
        Rlgl.EnableVertexAttribute(slot);
    }

    /// <summary>
    /// Adding a half rounds to the nearest step, since the cast only cuts off: 0.5 gives 127.5 +
    /// 0.5 = 128. Shares outside 0 to 1 are clamped and can't wrap around.
    /// </summary>
    static byte Byte(float share) => (byte)(Math.Clamp(share, 0, 1) * 255 + 0.5f);
}
