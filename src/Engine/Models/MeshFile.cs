/*
 * Saves a ModelMesh to a binary file and loads it again, with its pieces. The body holds no field
 * names or offsets: Write and Read mirror each other, and a value is found only because everything
 * before it was read in the same order and width. TryWrite and TryRead put a mark at both ends of
 * that body and answer the usual file errors with nothing written or null, so a caller must be
 * able to go on without the file.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace PawBrawl.Engine.Models;

/// <summary>Finished meshes on disk. They are only a shortcut: what cannot be read or written is built again.</summary>
static class MeshFile
{
    /// <summary>
    /// Stands first and last: the first tells a foreign file before anything is parsed, the last
    /// shows that reading ended where writing did.
    /// </summary>
    const int c_Mark = 0x4853454D; // "MESH"

    public static ModelMesh? TryRead(string file)
    {
        // A file cut short throws EndOfStreamException, which is an IOException, and a negative
        // array length throws OverflowException, so both end as null, like a missing file.
        try
        {
            if (!File.Exists(file)) return null;
            using var reader = new BinaryReader(new MemoryStream(File.ReadAllBytes(file)));
            if (reader.ReadInt32() != c_Mark) return null;
            var mesh = Read(reader);
            return reader.ReadInt32() == c_Mark ? mesh : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or OverflowException)
        {
            return null;
        }
    }

    /// <summary>Written beside and swapped in, so that no one ever reads half a file.</summary>
    public static void TryWrite(string file, ModelMesh mesh)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            // The random name keeps two writers of the same mesh out of each other's file. It lies
            // in the target's folder, so the move is a rename and not a copy.
            var beside = $"{file}.{Guid.NewGuid():N}";
            using (var writer = new BinaryWriter(File.Create(beside)))
            {
                writer.Write(c_Mark);
                Write(writer, mesh);
                writer.Write(c_Mark);
            }
            // Only after the using block is the file flushed and closed, so the final name never
            // points to unfinished content. An older file is replaced.
            File.Move(beside, file, true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // a full or protected disk costs only the time of the next start
        }
    }

    static void Write(BinaryWriter writer, ModelMesh mesh)
    {
        writer.Write(mesh.Name);
        writer.Write((int)mesh.Surface);
        writer.Write(mesh.RingRadius);
        writer.Write(mesh.Hover);
        writer.Write(mesh.FormTriangles);
        WriteArray<Vector3>(writer, [mesh.Min, mesh.Max]);
        WriteArray<Vector3>(writer, mesh.Positions);
        WriteArray<Vector3>(writer, mesh.Normals);
        WriteArray<byte>(writer, mesh.Colours);
        WriteArray<Vector2>(writer, mesh.GlowAndTint);
        WriteArray<Vector4>(writer, mesh.Skin);
        WriteArray<ushort>(writer, mesh.Indices);
        writer.Write(mesh.Bones.Length);
        foreach (var bone in mesh.Bones) WriteNode(writer, bone.Name, bone.Parent, bone.Pivot);
        writer.Write(mesh.Anchors.Length);
        foreach (var anchor in mesh.Anchors) WriteNode(writer, anchor.Name, anchor.Bone, anchor.Position);
        writer.Write(mesh.Pieces.Length);
        // Each piece is a whole mesh with pieces of its own; a count of 0 ends the recursion.
        foreach (var piece in mesh.Pieces) Write(writer, piece);
    }

    static ModelMesh Read(BinaryReader reader)
    {
        var name = reader.ReadString();
        var surface = (ESurface)reader.ReadInt32();
        float ring = reader.ReadSingle(), hover = reader.ReadSingle();
        var form = reader.ReadInt32();
        var bounds = ReadArray<Vector3>(reader);
        // Initializers run in the order written and arguments from left to right, so this order is
        // the file's order: with Skin before Colours, both would get wrong bytes.
        return new()
        {
            Name = name, Surface = surface, RingRadius = ring, Hover = hover, FormTriangles = form, Min = bounds[0], Max = bounds[1],
            Positions = ReadArray<Vector3>(reader), Normals = ReadArray<Vector3>(reader), Colours = ReadArray<byte>(reader),
            GlowAndTint = ReadArray<Vector2>(reader), Skin = ReadArray<Vector4>(reader), Indices = ReadArray<ushort>(reader),
            Bones = ReadMany(reader, () => new ModelBone(reader.ReadString(), reader.ReadInt32(), ReadVector(reader))),
            Anchors = ReadMany(reader, () => new ModelAnchor(reader.ReadString(), reader.ReadInt32(), ReadVector(reader))),
            Pieces = ReadMany(reader, () => Read(reader)),
        };
    }

    static void WriteNode(BinaryWriter writer, string name, int index, Vector3 place)
    {
        writer.Write(name);
        writer.Write(index);
        writer.Write(place.X);
        writer.Write(place.Y);
        writer.Write(place.Z);
    }

    static Vector3 ReadVector(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());

    static void WriteArray<T>(BinaryWriter writer, ReadOnlySpan<T> values) where T : unmanaged
    {
        // Counts elements, not bytes: two Vector3 are stored as 2, then 24 bytes.
        writer.Write(values.Length);
        writer.Write(MemoryMarshal.AsBytes(values));
    }

    static T[] ReadArray<T>(BinaryReader reader) where T : unmanaged
    {
        var bytes = new T[reader.ReadInt32()];
        // Throws when too few bytes are left, instead of leaving the rest of the array zero.
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(bytes.AsSpan()));
        return bytes;
    }

    static T[] ReadMany<T>(BinaryReader reader, Func<T> one)
    {
        var many = new T[reader.ReadInt32()];
        for (var i = 0; i < many.Length; i++) many[i] = one();
        return many;
    }
}
