/*
 * Builds a model's triangles at a chosen detail and sorts them into one draft for each named
 * piece. Build passes AddShapes a local function that finds or makes a piece's draft. AddShapes
 * traces each group, thins it to its part of the budget and writes it through AddPlain for shadows
 * or AddDressed otherwise. Solids follow, then marks, and at the end the main draft is finished
 * with the other pieces inside it.
 */
using System.Numerics;
using PawBrawl.Engine.Models.Recipes;

namespace PawBrawl.Engine.Models.Meshing;

/// <summary>Turns a recipe into a mesh. Needs no window and may run on any thread.</summary>
public static class ModelBuilder
{
    /// <summary>To be raised whenever the same recipe gives another mesh, or old ones stay in the cache.</summary>
    public const int c_Version = 7;

    /// <summary>With forty characters in view, outlines and shadows included, enough must be left for the place.</summary>
    const float c_MatchShare = .95f;

    /// <summary>Share of a recipe's budget that is enough for a shadow.</summary>
    const float c_ShadowShare = .16f;

    public static ModelMesh Build(ModelRecipe recipe, EModelDetail detail)
    {
        var bones = recipe.Bones.Count > 0 ? recipe.Bones.ToArray() : [new("all", -1, default)];
        var anchors = recipe.Anchors.ToArray();
        var drafts = new Dictionary<string, MeshDraft> { [""] = new() };
        AddShapes(recipe, detail, bones.Length, Draft);
        foreach (var solid in recipe.Solids)
            if (detail == EModelDetail.Shadow) solid.BuildShadow(Draft(solid.Piece));
            else solid.Build(Draft(solid.Piece), detail == EModelDetail.Lobby);
        // The mesh counts its form as the first triangles, so the form is closed after shapes and
        // solids and before marks add theirs.
        foreach (var draft in drafts.Values) draft.EndForm();
        if (detail != EModelDetail.Shadow)
            foreach (var mark in recipe.Marks) MarkPresser.Press(mark, Draft(mark.On.Piece), detail == EModelDetail.Lobby);

        drafts.Remove("", out var main);
        return main!.Finish(recipe.Name, ESurface.Solid, bones, anchors,
            drafts.Select(piece => piece.Value.Finish(piece.Key, piece.Key == "Leaves" ? ESurface.Leaf : ESurface.Solid, bones, anchors)).ToArray(),
            recipe.RingRadius, recipe.Hover);

        MeshDraft Draft(string piece)
        {
            if (!drafts.TryGetValue(piece, out var draft)) drafts[piece] = draft = new();
            return draft;
        }
    }

    /// <summary>The groups of all pieces share one budget by their surface.</summary>
    static void AddShapes(ModelRecipe recipe, EModelDetail detail, int bones, Func<string, MeshDraft> draft)
    {
        // The grid factor scales the cell size, so a smaller one traces finer. A recipe of 10000
        // triangles gets about 9500 for a match, 50000 for the lobby and 1600 for a shadow.
        var (grid, triangles) = detail switch
        {
            EModelDetail.Match => (recipe.Grid * 1.2f, (int)(recipe.Triangles * c_MatchShare)),
            EModelDetail.Lobby => (recipe.Grid * .7f, recipe.Triangles * 5),
            _ => (recipe.Grid * 1.7f, (int)(recipe.Triangles * c_ShadowShare)),
        };
        var groups = recipe.Groups.Where(group => !group.Ghost && group.Shapes.Count > 0).ToArray();
        var surfaces = Array.ConvertAll(groups, group => SurfaceNet.Trace(group, grid * group.Detail));
        var total = surfaces.Select((surface, i) => surface.TriangleCount * groups[i].Share).Sum();
        // Takes the ghost groups too: they give no triangles but still shade points near them.
        var occlusion = new Occlusion([.. recipe.Groups]);
        for (var i = 0; i < groups.Length; i++)
        {
            var plain = detail == EModelDetail.Shadow;
            var surface = plain ? surfaces[i] : AreaBorders.Cut(surfaces[i], groups[i]);
            // A group's part follows its traced triangles times its Share. With 9500 to spend,
            // groups of 30000 and 10000 at Shares 1 and 2 weigh 30000 and 20000 and get 5700 and
            // 3800. The floor of 20 can take the sum past the budget.
            Simplifier.Reduce(surface, (int)MathF.Max(20, triangles * surfaces[i].TriangleCount * groups[i].Share / total));
            // Collapsing puts points where their planes fit best, which may be off the form, so
            // they are drawn back to it.
            for (var k = 0; k < surface.Points.Count; k++) surface.Points[k] = groups[i].Snap(surface.Points[k], 2);
            if (plain) AddPlain(draft(groups[i].Piece), surface, groups[i], bones);
            else AddDressed(draft(groups[i].Piece), surface, groups[i], bones, occlusion);
        }
    }

    static void AddPlain(MeshDraft draft, Surface surface, ShapeGroup group, int bones)
    {
        // The piece may already hold earlier groups, so corners are shifted: after 100 vertices,
        // corner 3 becomes 103.
        var first = draft.VertexCount;
        foreach (var point in surface.Points) draft.Add(point, Vector3.UnitY, Vector3.One, 1, 0, ETint.None, BoneWeights.At(group, point, bones));
        for (var i = 0; i < surface.Corners.Count; i += 3)
            draft.Triangle(first + surface.Corners[i], first + surface.Corners[i + 1], first + surface.Corners[i + 2]);
    }

    /// <summary>A point on a border becomes one corner for each area it touches.</summary>
    static void AddDressed(MeshDraft draft, Surface surface, ShapeGroup group, int bones, Occlusion occlusion)
    {
        var known = new Dictionary<(int Point, int Area), int>();
        // Normal, openness and bone weights depend on the point alone, so they are worked out
        // once. Both sides of a colour border then shade alike and move together.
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
            // Gloss belongs to the area, so it goes into a copy of the skin kept for the point.
            return known[(index, area)] = draft.Add(point, normal, coat.Colour, open, coat.Glow, coat.Tint, skin with { W = coat.Gloss });
        }
    }
}
