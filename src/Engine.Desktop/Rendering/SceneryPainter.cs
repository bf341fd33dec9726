using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Islands;
using PawBrawl.Engine.Models;
using PawBrawl.Engine.Models.Meshing;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>
/// Draws everything that stands still. It is joined on another thread to one mesh for each patch of ground, kind of
/// surface and look; where something appears or goes, that patch is joined anew. All of it counts as on the layer "Default".
/// </summary>
public sealed class SceneryPainter(SceneShaders shaders)
{
    const float c_Patch = 10, c_Middle = 45, c_FootHeight = 0.35f;

    /// <summary>Worlds no wider than this have finer patches.</summary>
    const float c_SmallWorld = 30, c_SmallPatch = 3.5f;
    const int c_MostCorners = ushort.MaxValue;

    /// <summary>Mossy and clean stones share a mesh; a tint, which scenery has no other use for, tells them apart.</summary>
    const float c_MossWhereTinted = 2;

    static readonly Vector4[] s_AsItIs = [new(1, 0, 0, 0), new(0, 1, 0, 0), new(0, 0, 1, 0)];

    readonly record struct Piece(ModelMesh Mesh, Matrix4x4 Place, Look Look, bool Casts);
    readonly record struct Key(int X, int Z, bool IsLeaf, bool Casts, Look Look);

    /// <param name="Contents">Tells whether anything in its patch has changed.</param>
    readonly record struct Batch(GpuMesh Mesh, Key Key, int Contents, Vector3 Min, Vector3 Max);

    /// <param name="Meshes">None when all is as it was.</param>
    readonly record struct Patch(Key Key, int Contents, List<ModelMesh>? Meshes);

    /// <summary>The nearest first, so that little is painted that something else then hides.</summary>
    sealed class ByDistance : IComparer<Batch>
    {
        public Vector3 Eye { get; set; }

        public int Compare(Batch one, Batch other) => Of(one).CompareTo(Of(other));

        float Of(Batch batch) => Vector3.DistanceSquared(Vector3.Clamp(Eye, batch.Min, batch.Max), Eye);
    }

    readonly ByDistance m_ByDistance = new();
    readonly List<Batch> m_Batches = [];

    /// <summary>Those that are being joined.</summary>
    readonly List<Piece> m_Pieces = [];

    Task<List<Patch>>? m_Joining;
    int m_Version = -1;

    public bool IsBusy(Visuals visuals) => m_Joining != null || m_Version != visuals.SceneryVersion;

    /// <summary>Starts or ends the joining when something has changed.</summary>
    public void Update(Visuals visuals)
    {
        if (m_Joining is { IsCompleted: true })
        {
            TakeOver(m_Joining.GetAwaiter().GetResult());
            m_Joining = null;
            m_Pieces.Clear();
        }
        if (m_Joining != null || m_Version == visuals.SceneryVersion || !AreReady(visuals)) return;
        m_Version = visuals.SceneryVersion;
        foreach (var renderer in visuals.Scenery)
        {
            var place = renderer.Object.WorldMatrix;
            if (renderer.MeshAt(EModelDetail.Match) is { } mesh) Add(mesh, casts: false);
            if (renderer.CastsShadow && renderer.MeshAt(EModelDetail.Shadow) is { } shadow) Add(shadow, casts: true);

            void Add(ModelMesh mesh, bool casts)
            {
                m_Pieces.Add(new(mesh, place, casts ? Look.Plain : renderer.Look, casts));
                foreach (var piece in mesh.Pieces) m_Pieces.Add(new(piece, place, casts ? Look.Plain : renderer.Look, casts));
            }
        }
        var known = new Dictionary<Key, int>();
        foreach (var batch in m_Batches) known[batch.Key] = batch.Contents;
        m_Joining = Task.Run(() => Join(m_Pieces, known));
    }

    /// <summary>What stands on the ground, for the dark spots around it. None while models are still being built.</summary>
    public Footprint[]? Footprints(Visuals visuals) =>
        AreReady(visuals) ? [.. visuals.Scenery.SelectMany(r => FeetOf(r.MeshAt(EModelDetail.Match), r.Object.WorldMatrix))] : null;

    public void DrawShadows(SceneView view, in ViewVolume sunVolume)
    {
        if (!view.Camera.Sees(0)) return;
        var program = shaders.Use(EMeshPass.Depth, bent: false);
        MeshPainter.SetLook(program, Look.Plain);
        program.Set("places", s_AsItIs);
        foreach (var batch in m_Batches)
            if (batch.Key.Casts && sunVolume.Touches(batch.Min, batch.Max)) batch.Mesh.Draw();
    }

    public void Draw(SceneView view)
    {
        if (!view.Camera.Sees(0)) return;
        m_ByDistance.Eye = view.Camera.Object.Position;
        m_Batches.Sort(m_ByDistance);
        foreach (bool leaf in (ReadOnlySpan<bool>)[false, true])
        {
            var program = shaders.Use(EMeshPass.Color, bent: false, EMeshRole.Scenery, leaf);
            program.Set("places", s_AsItIs);
            if (leaf) Rlgl.DisableBackfaceCulling();
            foreach (var batch in m_Batches)
            {
                if (batch.Key.Casts || batch.Key.IsLeaf != leaf || !view.Volume.Touches(batch.Min, batch.Max)) continue;
                MeshPainter.SetLook(program, batch.Key.Look);
                program.Set("moss", c_MossWhereTinted);
                batch.Mesh.Draw();
            }
            if (leaf) Rlgl.EnableBackfaceCulling();
        }
    }

    internal static bool AreReady(Visuals visuals)
    {
        bool ready = true;
        foreach (var renderer in visuals.Scenery)
            foreach (var detail in (ReadOnlySpan<EModelDetail>)[EModelDetail.Match, EModelDetail.Shadow])
                ready &= renderer.MeshAt(detail) != null || renderer.Model.Length == 0;
        return ready;
    }

    void TakeOver(List<Patch> patches)
    {
        var kept = patches.Where(static patch => patch.Meshes == null).Select(static patch => patch.Key).ToHashSet();
        foreach (var batch in m_Batches)
            if (!kept.Contains(batch.Key)) batch.Mesh.Unload();
        m_Batches.RemoveAll(batch => !kept.Contains(batch.Key));
        foreach (var (key, contents, meshes) in patches)
            foreach (var mesh in meshes ?? []) m_Batches.Add(new(new GpuMesh(mesh), key, contents, mesh.Min, mesh.Max));
    }

    static List<Patch> Join(List<Piece> pieces, Dictionary<Key, int> known)
    {
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var piece in pieces) (min, max) = (Vector3.Min(min, piece.Place.Translation), Vector3.Max(max, piece.Place.Translation));
        bool isSmall = max.X - min.X < c_SmallWorld && max.Z - min.Z < c_SmallWorld;
        return [.. pieces.GroupBy(piece => KeyOf(piece, isSmall)).AsParallel().Select(group =>
        {
            var hash = new HashCode();
            foreach (var piece in group) hash.Add(piece);
            int contents = hash.ToHashCode();
            return new Patch(group.Key, contents, known.TryGetValue(group.Key, out int before) && before == contents ? null : [.. Join(group.Key.IsLeaf ? ESurface.Leaf : ESurface.Solid, [.. group])]);
        })];
    }

    /// <summary>Patches get larger outside, where much is seen at once.</summary>
    static Key KeyOf(Piece piece, bool isSmall)
    {
        var at = piece.Place.Translation;
        float patch = isSmall ? c_SmallPatch : new Vector2(at.X, at.Z).Length() > c_Middle ? c_Patch * 4 : c_Patch;
        return new((int)MathF.Floor(at.X / patch), (int)MathF.Floor(at.Z / patch) * 1000 + (int)patch, piece.Mesh.Surface == ESurface.Leaf && !piece.Casts, piece.Casts,
            piece.Look with { Moss = 0 });
    }

    /// <summary>To as few meshes as can hold them.</summary>
    static IEnumerable<ModelMesh> Join(ESurface surface, Piece[] pieces)
    {
        for (int from = 0, to; from < pieces.Length; from = to)
        {
            int corners = 0, indices = 0;
            for (to = from; to < pieces.Length && corners + pieces[to].Mesh.Positions.Length <= c_MostCorners; to++)
                (corners, indices) = (corners + pieces[to].Mesh.Positions.Length, indices + pieces[to].Mesh.Indices.Length);
            var draft = new MeshDraft(corners, indices);
            foreach (var piece in pieces.AsSpan(from, to - from)) draft.Append(piece.Mesh, piece.Place, tint: piece.Look.Moss > 0 ? ETint.Team : ETint.None);
            if (draft.TriangleCount > 0) yield return draft.Finish("Scenery", surface);
        }
    }

    /// <summary>Round spots along the longer side of whatever of the model is near the ground.</summary>
    static IEnumerable<Footprint> FeetOf(ModelMesh? mesh, Matrix4x4 place)
    {
        if (mesh == null) yield break;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        float top = 0;
        foreach (var part in mesh.Pieces.Prepend(mesh))
            foreach (var p in part.Positions)
            {
                top = MathF.Max(top, p.Y);
                if (p.Y > c_FootHeight) continue;
                min = Vector2.Min(min, new(p.X, p.Z));
                max = Vector2.Max(max, new(p.X, p.Z));
            }
        if (min.X > max.X || top < c_FootHeight || place.Translation.Y < -0.5f || place.Translation.Y > 1) yield break;
        var (middle, half) = ((min + max) / 2, (max - min) / 2);
        float thin = MathF.Max(MathF.Min(half.X, half.Y), 0.12f), wide = MathF.Max(half.X, half.Y);
        var along = half.X > half.Y ? Vector2.UnitX : Vector2.UnitY;
        int count = Math.Max(1, (int)MathF.Round(wide / thin));
        float scale = new Vector3(place.M11, place.M12, place.M13).Length();
        for (int i = 0; i < count; i++)
        {
            var at = middle + along * ((i + 0.5f) / count * 2 - 1) * (wide - (count == 1 ? wide : 0));
            if (count > 2 && !mesh.Pieces.Prepend(mesh).Any(part => part.Positions.Any(p => p.Y <= c_FootHeight && MathF.Abs(Vector2.Dot(new Vector2(p.X, p.Z) - at, along)) < thin))) continue;
            var world = Vector3.Transform(new Vector3(at.X, 0, at.Y), place);
            yield return new(new(world.X, world.Z), thin * 1.15f * scale);
        }
    }
}
