using System.Numerics;
using PawBrawl.Engine.Models.Marks;
using PawBrawl.Engine.Models.Recipes;

namespace PawBrawl.Engine.Models.Meshing;

/// <summary>Turns a recipe into a mesh. Needs no window and may run on any thread.</summary>
public static class ModelBuilder
{
    /// <summary>To be raised whenever the same recipe gives another mesh, or old ones stay in the cache.</summary>
    public const int c_Version = 2;

    const int c_ShadowTriangles = 240;

    public static ModelMesh Build(ModelRecipe recipe, EModelDetail detail)
    {
        var bones = recipe.Bones.Count > 0 ? recipe.Bones.ToArray() : [new("all", -1, default)];
        var pieces = recipe.Groups.Where(group => !group.Ghost).Select(group => group.Piece)
            .Concat(recipe.Solids.Select(solid => solid.Piece)).Where(piece => piece != "").Distinct().ToArray();
        var anchors = recipe.Anchors.ToArray();
        var ghosts = new Occlusion(recipe.Groups);
        return Draft(recipe, "", detail, bones, ghosts).Finish(recipe.Name, SurfaceOf(""), bones, anchors,
            Array.ConvertAll(pieces, piece => Draft(recipe, piece, detail, bones, ghosts).Finish(piece, SurfaceOf(piece), bones, anchors)),
            recipe.RingRadius, recipe.Hover);
    }

    static ESurface SurfaceOf(string piece) => piece == "Leaves" ? ESurface.Leaf : ESurface.Solid;

    static MeshDraft Draft(ModelRecipe recipe, string piece, EModelDetail detail, ModelBone[] bones, Occlusion occlusion)
    {
        var (grid, triangles) = detail switch
        {
            EModelDetail.Match => (recipe.Grid * 1.2f, recipe.Triangles),
            EModelDetail.Lobby => (recipe.Grid * .7f, recipe.Triangles * 5),
            _ => (recipe.Grid * 1.7f, Math.Min(recipe.Triangles, c_ShadowTriangles)),
        };
        var draft = new MeshDraft();
        var groups = recipe.Groups.Where(group => group.Piece == piece && !group.Ghost && group.Shapes.Count > 0).ToArray();
        var surfaces = Array.ConvertAll(groups, group => SurfaceNet.Trace(group, grid * group.Detail));
        var total = surfaces.Select((surface, i) => surface.TriangleCount * groups[i].Share).Sum();
        for (var i = 0; i < groups.Length; i++)
        {
            var surface = detail == EModelDetail.Shadow ? surfaces[i] : AreaBorders.Cut(surfaces[i], groups[i]);
            Simplifier.Reduce(surface, (int)MathF.Max(20, triangles * surfaces[i].TriangleCount * groups[i].Share / total));
            for (var k = 0; k < surface.Points.Count; k++) surface.Points[k] = groups[i].Snap(surface.Points[k], 2);
            if (detail == EModelDetail.Shadow) AddPlain(draft, surface, groups[i], bones.Length);
            else AddDressed(draft, surface, groups[i], bones.Length, occlusion);
        }
        foreach (var solid in recipe.Solids.Where(solid => solid.Piece == piece))
            if (detail == EModelDetail.Shadow) solid.BuildShadow(draft);
            else solid.Build(draft, detail == EModelDetail.Lobby);
        if (detail == EModelDetail.Shadow) return draft;
        foreach (var mark in recipe.Marks.Where(mark => mark.On.Piece == piece)) MarkPresser.Press(mark, draft, detail == EModelDetail.Lobby);
        return draft;
    }

    static void AddPlain(MeshDraft draft, Surface surface, ShapeGroup group, int bones)
    {
        var first = draft.VertexCount;
        foreach (var point in surface.Points) draft.Add(point, Vector3.UnitY, Vector3.One, 1, 0, ETint.None, BoneWeights.At(group, point, bones));
        for (var i = 0; i < surface.Corners.Count; i += 3)
            draft.Triangle(first + surface.Corners[i], first + surface.Corners[i + 1], first + surface.Corners[i + 2]);
    }

    /// <summary>A point on a border becomes one corner for each area it touches.</summary>
    static void AddDressed(MeshDraft draft, Surface surface, ShapeGroup group, int bones, Occlusion occlusion)
    {
        var known = new Dictionary<(int Point, int Area), int>();
        var shared = new (Vector3 Normal, float Open, Vector4 Skin)?[surface.Points.Count];
        for (var triangle = 0; triangle < surface.TriangleCount; triangle++)
        {
            var area = surface.Areas[triangle];
            draft.Triangle(Corner(surface.Corners[triangle * 3], area), Corner(surface.Corners[triangle * 3 + 1], area), Corner(surface.Corners[triangle * 3 + 2], area));
        }

        int Corner(int index, int area)
        {
            if (known.TryGetValue((index, area), out var corner)) return corner;
            var point = surface.Points[index];
            if (shared[index] is not var (normal, open, skin))
            {
                normal = group.Normal(point, .012f);
                open = occlusion.Open(point, normal);
                skin = BoneWeights.At(group, point, bones);
                shared[index] = (normal, open, skin);
            }
            var coat = group.Paint(point, area);
            return known[(index, area)] = draft.Add(point, normal, coat.Colour, open, coat.Glow, coat.Tint, skin with { W = coat.Gloss });
        }
    }
}
