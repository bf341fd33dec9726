/*
 * Puts a renderer's mesh and its pieces into one OBJ text, each as an object of its own, and saves
 * it with a single write at the end.
 */
using System.Globalization;
using System.Text;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models;

namespace PawBrawl.Framework.Storage;

/// <summary>Writes models as Wavefront OBJ files, for a look at them in other programs.</summary>
public static class ObjExporter
{
    public static void MeshToFile(MeshRenderer renderer, string path)
    {
        if (!renderer.Mesh.IsValid(renderer.Name + ".Mesh")) return;
        var text = new StringBuilder();
        // OBJ counts vertices from 1 and through the whole file, so this number runs on: after a
        // mesh of 4 positions the next one starts at 5.
        int first = 1;
        foreach (var mesh in renderer.Mesh.Pieces.Prepend(renderer.Mesh)) Append(text, mesh, ref first);
        IO.SaveFile(Path.GetDirectoryName(path)!, Path.GetFileName(path), text.ToString());
    }

    static void Append(StringBuilder text, ModelMesh mesh, ref int first)
    {
        text.Append($"o {mesh.Name}\n");
        foreach (var p in mesh.Positions) text.Append(CultureInfo.InvariantCulture, $"v {p.X} {p.Y} {p.Z}\n");
        foreach (var n in mesh.Normals) text.Append(CultureInfo.InvariantCulture, $"vn {n.X} {n.Y} {n.Z}\n");
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            // One number serves for position and normal, which needs as many normals as positions
            // in each mesh.
            var (a, b, c) = (mesh.Indices[i] + first, mesh.Indices[i + 1] + first, mesh.Indices[i + 2] + first);
            text.Append($"f {a}//{a} {b}//{b} {c}//{c}\n");
        }
        first += mesh.Positions.Length;
    }
}
