using System.Numerics;
using System.Runtime.CompilerServices;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>
/// Draws the mesh renderers of a view. Stiff ones of the same mesh and look go together in one call; each character takes
/// one call a pass.
/// </summary>
public sealed class MeshPainter(SceneShaders shaders)
{
    const int c_MostCopies = 64;
    const float c_LargeOnScreen = 0.3f;
    const int c_CullFront = 0, c_CullBack = 1;

    readonly record struct Item(MeshRenderer Renderer, ModelMesh Mesh, GpuMesh Gpu, bool IsBent);

    readonly ConditionalWeakTable<ModelMesh, GpuMesh> m_Meshes = [];
    readonly List<Item> m_Seen = [], m_Casting = [];
    readonly Matrix4x4[] m_Pose = new Matrix4x4[ModelMesh.c_MaxBones];
    readonly Vector4[] m_Rows = new Vector4[c_MostCopies * 3];

    /// <summary>Finds out what the camera and the sun see.</summary>
    public void Collect(SceneView view, Visuals visuals, in ViewVolume sunVolume)
    {
        m_Seen.Clear();
        m_Casting.Clear();
        foreach (var renderer in visuals.Renderers)
        {
            if (renderer is not MeshRenderer mesh || !view.Camera.Sees(renderer.Object.Layer)) continue;
            var (centre, radius) = mesh.Bounds;
            if (view.Volume.Touches(centre, radius))
                Add(m_Seen, mesh, view.ShareOfHeight(centre, radius) > c_LargeOnScreen ? EModelDetail.Lobby : EModelDetail.Match);
            if (mesh.CastsShadow && mesh.Look.Alpha >= 0.5f && sunVolume.Touches(centre, radius)) Add(m_Casting, mesh, EModelDetail.Shadow);
        }
        m_Seen.Sort(static (a, b) => RuntimeHelpers.GetHashCode(a.Mesh).CompareTo(RuntimeHelpers.GetHashCode(b.Mesh)));
        m_Casting.Sort(static (a, b) => RuntimeHelpers.GetHashCode(a.Mesh).CompareTo(RuntimeHelpers.GetHashCode(b.Mesh)));
    }

    public void DrawShadows() => Draw(m_Casting, EMeshPass.Depth, outlined: false);

    /// <summary>Outlines first, then the bodies over them.</summary>
    public void Draw()
    {
        Rlgl.SetCullFace(c_CullFront);
        Draw(m_Seen, EMeshPass.Outline, outlined: true);
        Rlgl.SetCullFace(c_CullBack);
        Draw(m_Seen, EMeshPass.Color, outlined: false);
    }

    void Add(List<Item> items, MeshRenderer renderer, EModelDetail detail)
    {
        // A finer one may still be in the making: the one for matches is always asked for first.
        var mesh = renderer.MeshAt(detail) ?? renderer.MeshAt(EModelDetail.Match);
        if (mesh == null) return;
        Add(items, renderer, mesh);
        foreach (var piece in mesh.Pieces) Add(items, renderer, piece);
    }

    void Add(List<Item> items, MeshRenderer renderer, ModelMesh mesh)
    {
        if (mesh.Indices.Length > 0) items.Add(new(renderer, mesh, m_Meshes.GetValue(mesh, static m => new GpuMesh(m)), mesh.Bones.Length > 1));
    }

    void Draw(List<Item> items, EMeshPass pass, bool outlined)
    {
        for (int i = 0; i < items.Count;)
        {
            var item = items[i];
            if (outlined && (item.Renderer.Role != EMeshRole.Actor || item.Renderer.Look.Outline.A <= 0)) { i++; continue; }
            bool leaf = item.Mesh.Surface == ESurface.Leaf;
            if (leaf) Rlgl.DisableBackfaceCulling();
            if (item.IsBent && item.Renderer.TryPose(item.Mesh, m_Pose))
            {
                var program = shaders.Use(pass, bent: true, item.Renderer.Role, leaf);
                SetLook(program, item.Renderer.Look);
                program.Set("bones", Rows(m_Pose.AsSpan(0, item.Mesh.Bones.Length)));
                item.Gpu.Draw();
                i++;
            }
            else i += DrawAlike(items, i, pass, leaf);
            if (leaf) Rlgl.EnableBackfaceCulling();
        }
    }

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
        item.Gpu.Draw(count);
        return count;
    }

    internal static void SetLook(ShaderProgram program, in Look look)
    {
        program.Set("tints", [Rgb(Color.White), Rgb(look.Team), Rgb(look.Base), Rgb(look.Skin), Rgb(look.Eyes)]);
        program.Set("flash", look.Flash);
        program.Set("emission", Rgb(look.Emission));
        program.Set("line", look.Outline);
        program.Set("alpha", look.Alpha);
        program.Set("cutOff", look.CutOff);
        program.Set("moss", look.Moss);
    }

    ReadOnlySpan<Vector4> Rows(ReadOnlySpan<Matrix4x4> matrices)
    {
        for (int i = 0; i < matrices.Length; i++) Row(matrices[i], i);
        return m_Rows.AsSpan(0, matrices.Length * 3);
    }

    void Row(in Matrix4x4 m, int at)
    {
        m_Rows[at * 3] = new(m.M11, m.M21, m.M31, m.M41);
        m_Rows[at * 3 + 1] = new(m.M12, m.M22, m.M32, m.M42);
        m_Rows[at * 3 + 2] = new(m.M13, m.M23, m.M33, m.M43);
    }

    static Vector3 Rgb(Color c) => new(c.R, c.G, c.B);
}
