/*
 * Merges the meshes of one character's parts into a single mesh over one list of bones. Join maps
 * each part's bones by name to that list through Place, copies the corners with their bone and
 * tint numbers moved to match, and lists the triangles last. Fits has to be asked beforehand, as
 * Join does not check the limits itself.
 */
using System.Numerics;
using PawBrawl.Engine.Models;
using PawBrawl.Engine.Models.Meshing;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>
/// Joins the parts that one skeleton carries (hair, face, clothes) to one mesh, so that a dressed character costs no more
/// calls than a plain one. Each part keeps its own tints.
/// </summary>
static class BodyJoiner
{
    public const int c_Tints = 5, c_MostParts = 12;

    public static ModelMesh Join(ModelMesh[] parts)
    {
        var bones = new List<ModelBone>();
        var draft = new MeshDraft(parts.Sum(static part => part.Positions.Length), parts.Sum(static part => part.Indices.Length));
        var firsts = new int[parts.Length];
        for (int part = 0; part < parts.Length; part++)
        {
            var mesh = parts[part];
            var places = Array.ConvertAll(mesh.Bones, bone => Place(bones, mesh, bone));
            int first = draft.VertexCount;
            for (int i = 0; i < mesh.Positions.Length; i++)
            {
                var (skin, glowAndTint) = (mesh.Skin[i], mesh.GlowAndTint[i]);
                var colour = new Vector3(mesh.Colours[i * 4], mesh.Colours[i * 4 + 1], mesh.Colours[i * 4 + 2]) / 255;
                // Each part has its own block of c_Tints numbers: tint 3 of part 2 becomes 2 * 5 +
                // 3 = 13. A part's own tints must stay below 5, or they reach into the next block.
                draft.Add(mesh.Positions[i], mesh.Normals[i], colour, mesh.Colours[i * 4 + 3] / 255f, glowAndTint.X,
                    (ETint)(part * c_Tints + (int)glowAndTint.Y), skin with { X = places[(int)skin.X], Y = places[(int)skin.Y] });
            }
            firsts[part] = first;
        }
        // FormTriangles is a count from the start of the index list, so the form triangles of all
        // parts must come before EndForm and the others after it.
        for (int part = 0; part < parts.Length; part++) Triangles(parts[part], firsts[part], 0, parts[part].FormTriangles);
        draft.EndForm();
        for (int part = 0; part < parts.Length; part++) Triangles(parts[part], firsts[part], parts[part].FormTriangles, parts[part].Indices.Length / 3);
        return draft.Finish("Body", ESurface.Solid, [.. bones], []);

        void Triangles(ModelMesh mesh, int first, int from, int to)
        {
            for (int i = from * 3; i < to * 3; i += 3) draft.Triangle(first + mesh.Indices[i], first + mesh.Indices[i + 1], first + mesh.Indices[i + 2]);
        }
    }

    /// <summary>Whether all bones together fit into one mesh.</summary>
    public static bool Fits(ModelMesh[] parts) =>
        parts.Length <= c_MostParts && parts.SelectMany(p => p.Bones).Select(b => b.Name).Distinct().Count() <= ModelMesh.c_MaxBones;

    /// <summary>
    /// Bones of the same name become one, and the first part that has it decides its data. Parents
    /// must stand before their children in a part's bones, or the search in the joined list gives
    /// -1, as for a root.
    /// </summary>
    static int Place(List<ModelBone> bones, ModelMesh mesh, ModelBone bone)
    {
        int place = bones.FindIndex(b => b.Name == bone.Name);
        if (place >= 0) return place;
        bones.Add(bone with { Parent = bone.Parent < 0 ? -1 : bones.FindIndex(b => b.Name == mesh.Bones[bone.Parent].Name) });
        return bones.Count - 1;
    }
}
