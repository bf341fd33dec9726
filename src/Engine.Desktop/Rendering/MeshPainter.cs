/*
 * Sorts the visible mesh renderers into lists and draws them with as few calls as it can. Collect
 * fills the lists for a view, then DrawShadows, DrawProps and Draw each go through theirs. Posed
 * meshes get their bones and a call of their own, while stiff neighbours of the same mesh, role
 * and look are drawn as copies. Parts on one skeleton are joined into a single mesh by a
 * background task, and are drawn one by one until it is ready. The arrays for poses, rows and
 * tints are shared by all draws, so their contents hold only until the next one.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>
/// Draws the mesh renderers of a view. Stiff ones of the same mesh and look go together in one call; each character takes
/// one call a pass, however many parts it wears.
/// </summary>
public sealed class MeshPainter(SceneShaders shaders)
{
    const int c_MostCopies = 64, c_Seldom = 600;
    /// <summary>How much of half the picture's height one unit must fill for models to be shown in fine detail.</summary>
    const float c_LargeOnScreen = 0.27f;
    const int c_CullFront = 0, c_CullBack = 1;

    /// <summary>One mesh of one renderer; or, with parts, a whole body led by its first.</summary>
    readonly record struct Item(MeshRenderer Renderer, ModelMesh Mesh, GpuMesh Gpu, MeshRenderer[]? Parts = null);

    /// <summary>
    /// A joined mesh for one exact list of parts. Gpu stays null until the joining is done and
    /// BodyOf has uploaded it.
    /// </summary>
    sealed class Body
    {
        public required ModelMesh[] Meshes;
        public required MeshRenderer[] Parts;
        public required Task<ModelMesh> Joining;
        public GpuMesh? Gpu;
        public int LastSeen;
    }

    /// <summary>
    /// Keyed by the mesh object itself and held weakly, so this table does not keep a model alive.
    /// </summary>
    readonly ConditionalWeakTable<ModelMesh, GpuMesh> m_Meshes = [];
    readonly Dictionary<Skeleton, List<Body>> m_Bodies = [];
    readonly List<Item> m_Seen = [], m_Props = [], m_InFront = [], m_Casting = [];
    readonly Matrix4x4[] m_Pose = new Matrix4x4[ModelMesh.c_MaxBones];
    /// <summary>
    /// Three rows for each copy. Bones go through the same array, so a mesh with more than
    /// c_MostCopies bones would not fit.
    /// </summary>
    readonly Vector4[] m_Rows = new Vector4[c_MostCopies * 3];
    /// <summary>
    /// SetTints writes five for each part, so BodyJoiner.c_Tints may not be less than five.
    /// </summary>
    readonly Vector3[] m_Tints = new Vector3[BodyJoiner.c_Tints * BodyJoiner.c_MostParts];

    /// <summary>Finds out what the camera and the sun see.</summary>
    public void Collect(SceneView view, Visuals visuals, in ViewVolume sunVolume)
    {
        m_Seen.Clear();
        m_Props.Clear();
        m_InFront.Clear();
        m_Casting.Clear();
        foreach (var renderer in visuals.Renderers)
        {
            if (renderer is not MeshRenderer mesh || !view.Camera.Sees(renderer.Object.Layer)) continue;
            var (centre, radius) = mesh.Bounds;
            if (view.Volume.Touches(centre, radius))
                Add(mesh.Look.IsInFront ? m_InFront : mesh.Role == EMeshRole.Prop ? m_Props : m_Seen, mesh, DetailOf(mesh, view));
            // Tested apart from the camera's volume, because something out of view can still throw
            // its shadow into it. What is more than half transparent casts none.
            if (mesh.CastsShadow && mesh.Look.Alpha >= 0.5f && sunVolume.Touches(centre, radius)) Add(m_Casting, mesh, EModelDetail.Shadow);
        }
        // Those in front are left out: they are drawn without a depth test, so their order decides
        // what lies on top.
        foreach (var items in (ReadOnlySpan<List<Item>>)[m_Seen, m_Props, m_Casting])
        {
            // Has to come before the sorting, which would tear the parts of a skeleton apart.
            JoinBodies(items);
            // Brings equal meshes together for DrawAlike. Two meshes with the same hash may mix,
            // which only makes the runs shorter, as DrawAlike compares the meshes themselves.
            items.Sort(static (a, b) => RuntimeHelpers.GetHashCode(a.Mesh).CompareTo(RuntimeHelpers.GetHashCode(b.Mesh)));
        }
    }

    /// <summary>All parts of a body are as far away as its feet.</summary>
    static EModelDetail DetailOf(MeshRenderer mesh, SceneView view)
    {
        var o = mesh.Skeleton != null ? mesh.Skeleton.Object : mesh.Object;
        // With a field of view of 60 degrees and a scale of 1, the share is 1 / (distance *
        // 0.577), so fine detail is asked for up to about 6.4 units ahead.
        return view.ShareOfHeight(o.Position, o.Scale.Y) > c_LargeOnScreen ? EModelDetail.Lobby : EModelDetail.Match;
    }

    public void DrawShadows() => Draw(m_Casting, EMeshPass.Depth, outlined: false);

    /// <summary>Before the ground, of which they hide much.</summary>
    public void DrawProps() => Draw(m_Props, EMeshPass.Color, outlined: false);

    /// <summary>Outlines first, then the bodies over them.</summary>
    public void Draw()
    {
        // Only faces turned away from the camera are drawn for the outlines. The usual culling
        // must be back before the bodies follow.
        Rlgl.SetCullFace(c_CullFront);
        Draw(m_Seen, EMeshPass.Outline, outlined: true);
        Rlgl.SetCullFace(c_CullBack);
        Draw(m_Seen, EMeshPass.Color, outlined: false);
        if (m_InFront.Count == 0) return;
        // Lets these show through whatever was drawn before; the test must be on again for later
        // draws.
        Rlgl.DisableDepthTest();
        Draw(m_InFront, EMeshPass.Color, outlined: false);
        Rlgl.EnableDepthTest();
    }

    void Add(List<Item> items, MeshRenderer renderer, EModelDetail detail)
    {
        // A finer one may still be in the making: the one for matches is always asked for first.
        var mesh = renderer.MeshAt(detail) ?? renderer.MeshAt(EModelDetail.Match);
        // With no mesh at either detail the renderer is left out this time.
        if (mesh == null) return;
        Add(items, renderer, mesh);
        foreach (var piece in mesh.Pieces) Add(items, renderer, piece);
    }

    void Add(List<Item> items, MeshRenderer renderer, ModelMesh mesh)
    {
        // The first sight of a mesh uploads it, so this needs the thread of the graphics context.
        if (mesh.Indices.Length > 0) items.Add(new(renderer, mesh, m_Meshes.GetValue(mesh, static m => new GpuMesh(m))));
    }

    /// <summary>Parts of one skeleton follow each other, since they enter the scene together.</summary>
    void JoinBodies(List<Item> items)
    {
        // Packs the list in place. Kept never passes i, so no item is overwritten before it is
        // read: three joined parts and a single mesh turn four items into two.
        int kept = 0;
        for (int i = 0; i < items.Count;)
        {
            // Each candidate is compared with the first of the run. A run longer than c_MostParts
            // is split, and the rest starts a new one.
            int end = i + 1;
            while (end < items.Count && end - i < BodyJoiner.c_MostParts && Belong(items[i], items[end])) end++;
            // Until the joined mesh is on the card, the parts stay in the list as they are.
            if (end - i > 1 && BodyOf(items, i, end) is { Gpu: { } gpu } body) items[kept++] = new(body.Parts[0], body.Joining.Result, gpu, body.Parts);
            else
                for (int k = i; k < end; k++) items[kept++] = items[k];
            i = end;
        }
        items.RemoveRange(kept, items.Count - kept);
    }

    /// <summary>Same bones, and nothing that shows on one part only.</summary>
    static bool Belong(in Item a, in Item b) =>
        a.Renderer.Skeleton is { } skeleton && ReferenceEquals(skeleton, b.Renderer.Skeleton) && a.Mesh.Bones.Length > 1 && b.Mesh.Bones.Length > 1
        && a.Renderer.Role == b.Renderer.Role && a.Mesh.Surface == ESurface.Solid && b.Mesh.Surface == ESurface.Solid && a.Renderer.Look.IsLike(b.Renderer.Look);

    /// <summary>
    /// Finds the body made of these very parts, or starts joining one and returns null for now. A
    /// skeleton can have several, since its shadow meshes differ from those for the picture.
    /// </summary>
    Body? BodyOf(List<Item> items, int from, int to)
    {
        var skeleton = items[from].Renderer.Skeleton!;
        if (!m_Bodies.TryGetValue(skeleton, out var bodies)) m_Bodies[skeleton] = bodies = [];
        foreach (var body in bodies)
        {
            if (!IsMadeOf(body, items, from, to)) continue;
            body.LastSeen = World.Clock.Frame;
            // If joining failed, Gpu stays null and the parts go on being drawn one by one.
            if (body.Gpu == null && body.Joining.IsCompletedSuccessfully) body.Gpu = new GpuMesh(body.Joining.Result);
            return body;
        }
        // A copy, because the caller repacks the list while the task still needs the meshes.
        var parts = items.GetRange(from, to - from);
        var meshes = parts.Select(p => p.Mesh).ToArray();
        if (!BodyJoiner.Fits(meshes)) return null;
        bodies.Add(new() { Meshes = meshes, Parts = [.. parts.Select(p => p.Renderer)], Joining = Task.Run(() => BodyJoiner.Join(meshes)), LastSeen = World.Clock.Frame });
        return null;
    }

    /// <summary>
    /// Order counts, and renderers must match as well as meshes, since the tints are read from the
    /// stored renderers.
    /// </summary>
    static bool IsMadeOf(Body body, List<Item> items, int from, int to)
    {
        if (body.Meshes.Length != to - from) return false;
        for (int i = from; i < to; i++)
            if (!ReferenceEquals(body.Meshes[i - from], items[i].Mesh) || !ReferenceEquals(body.Parts[i - from], items[i].Renderer)) return false;
        return true;
    }

    /// <summary>Frees bodies that nobody has worn for a while.</summary>
    public void Clean()
    {
        // Looks only every 600 frames and drops what was unseen for more than 600, so an unused
        // body lasts 601 to 1200 frames.
        if (World.Clock.Frame % c_Seldom != 0) return;
        foreach (var (skeleton, bodies) in m_Bodies.ToArray())
        {
            // Unloads before the removal below, which drops the last hold on these bodies here;
            // both must use the same condition.
            foreach (var old in bodies.FindAll(b => World.Clock.Frame - b.LastSeen > c_Seldom)) old.Gpu?.Unload();
            bodies.RemoveAll(b => World.Clock.Frame - b.LastSeen > c_Seldom);
            if (bodies.Count == 0) m_Bodies.Remove(skeleton);
        }
    }

    void Draw(List<Item> items, EMeshPass pass, bool outlined)
    {
        for (int i = 0; i < items.Count;)
        {
            var item = items[i];
            if (outlined && (item.Renderer.Role != EMeshRole.Actor || item.Renderer.Look.Outline.A <= 0)) { i++; continue; }
            bool leaf = item.Mesh.Surface == ESurface.Leaf;
            if (leaf) Rlgl.DisableBackfaceCulling();
            if (item.Renderer.TryPose(item.Mesh, m_Pose))
            {
                var program = shaders.Use(pass, bent: true, item.Renderer.Role, leaf);
                SetLook(program, item.Renderer.Look);
                // Comes after SetLook, whose single set of tints it replaces with one set for each
                // part.
                if (item.Parts != null) SetTints(program, item.Parts);
                program.Set("bones", Rows(m_Pose.AsSpan(0, item.Mesh.Bones.Length)));
                item.Gpu.Draw(1, outlined ? item.Gpu.FormTriangles : item.Gpu.TriangleCount);
                i++;
            }
            else i += DrawAlike(items, i, pass, leaf);
            if (leaf) Rlgl.EnableBackfaceCulling();
        }
    }

    /// <summary>
    /// Draws the run of like neighbours from first on and returns its length, by which the caller
    /// moves ahead. A run of 150 takes three calls: 64, 64 and 22. Role and look are the same
    /// throughout, so the caller's outline check on the first holds for the others.
    /// </summary>
    int DrawAlike(List<Item> items, int first, EMeshPass pass, bool leaf)
    {
        var (item, count) = (items[first], 0);
        for (int i = first; i < items.Count && count < c_MostCopies; i++)
        {
            var next = items[i];
            if (next.Gpu != item.Gpu || next.Renderer.Role != item.Renderer.Role || next.Renderer.Look != item.Renderer.Look) break;
            Row(next.Renderer.Object.WorldMatrix, count++);
        }
        var program = shaders.Use(pass, bent: false, item.Renderer.Role, leaf);
        SetLook(program, item.Renderer.Look);
        program.Set("places", m_Rows.AsSpan(0, count * 3));
        item.Gpu.Draw(count, pass == EMeshPass.Outline ? item.Gpu.FormTriangles : item.Gpu.TriangleCount);
        return count;
    }

    internal static void SetLook(ShaderProgram program, in Look look)
    {
        // SetTints writes the same five in the same order; change both together.
        program.Set("tints", [Vector3.One, Rgb(look.Team), Rgb(look.Base), Rgb(look.Skin), Rgb(look.Eyes)]);
        program.Set("flash", look.Flash);
        program.Set("emission", Rgb(look.Emission));
        program.Set("rimColour", Rgb(look.Rim));
        // The last component tells whether there is a place: 1 with one, 0 without.
        program.Set("hidden", look.Hidden is { } place ? new(place, 1) : Vector4.Zero);
        program.Set("line", look.Outline);
        program.Set("alpha", look.Alpha);
        program.Set("cutOff", look.CutOff);
        program.Set("moss", look.Moss);
    }

    void SetTints(ShaderProgram program, MeshRenderer[] parts)
    {
        for (int i = 0; i < parts.Length; i++)
        {
            ref readonly var look = ref parts[i].Look;
            int at = i * BodyJoiner.c_Tints;
            (m_Tints[at], m_Tints[at + 1], m_Tints[at + 2], m_Tints[at + 3], m_Tints[at + 4]) = (Vector3.One, Rgb(look.Team), Rgb(look.Base), Rgb(look.Skin), Rgb(look.Eyes));
        }
        program.Set("tints", m_Tints.AsSpan(0, parts.Length * BodyJoiner.c_Tints));
    }

    /// <summary>
    /// The result is a window on m_Rows, so it must be handed to the shader before the next call
    /// fills it anew.
    /// </summary>
    ReadOnlySpan<Vector4> Rows(ReadOnlySpan<Matrix4x4> matrices)
    {
        for (int i = 0; i < matrices.Length; i++) Row(matrices[i], i);
        return m_Rows.AsSpan(0, matrices.Length * 3);
    }

    /// <summary>
    /// Numerics keeps the move in the fourth row, so columns are written as rows and the constant
    /// last column is dropped. A move by (5, 0, 2) becomes (1, 0, 0, 5), (0, 1, 0, 0), (0, 0, 1,
    /// 2).
    /// </summary>
    void Row(in Matrix4x4 m, int at)
    {
        m_Rows[at * 3] = new(m.M11, m.M21, m.M31, m.M41);
        m_Rows[at * 3 + 1] = new(m.M12, m.M22, m.M32, m.M42);
        m_Rows[at * 3 + 2] = new(m.M13, m.M23, m.M33, m.M43);
    }

    static Vector3 Rgb(Color c) => new(c.R, c.G, c.B);
}
