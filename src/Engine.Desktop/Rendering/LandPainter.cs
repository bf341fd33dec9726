/*
 * Builds lands in the background, uploads their meshes when they are done, and draws ground, water
 * and grass of those the camera shows. PartsOf drives it: the first call with footprints starts
 * the task, and a later one uploads the meshes and hands out the parts. Draw takes only lands that
 * went through that upload, so PartsOf must be called again after the task is done. It also frees
 * destroyed lands first.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Lands;
using PawBrawl.Engine.Models;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>Ground and water of a land. The land is built on other threads when it comes into the scene.</summary>
public sealed class LandPainter(SceneShaders shaders, GpuTextures textures)
{
    sealed class Entry
    {
        /// <summary>
        /// Kept after the upload, since Draw reads map, reach and rim from its result and Clean
        /// releases the map through it.
        /// </summary>
        public required Task<LandParts> Making;
        public (GpuMesh Mesh, Vector3 Centre, float Radius)[] Ground = [], Water = [], Grass = [];
    }

    static readonly Vector4[] s_AsItIs = [new(1, 0, 0, 0), new(0, 1, 0, 0), new(0, 0, 1, 0)];

    readonly Dictionary<Land, Entry> m_Lands = [];
    readonly ShaderProgram m_GroundShader = new("mesh_vertex", "land_fragment");
    readonly ShaderProgram m_WaterShader = new("mesh_vertex", "water_fragment");

    /// <summary>
    /// Filled ground is the mark of a finished upload, here and in Draw, so a land needs at least
    /// one ground mesh to be shown.
    /// </summary>
    public bool IsBusy(Land land) => !m_Lands.TryGetValue(land, out var entry) || entry.Ground.Length == 0;

    /// <summary>The finished land, or none as long as it is being made.</summary>
    /// <param name="footprints">What stands on it; asked for once.</param>
    public LandParts? PartsOf(Land land, Func<Footprint[]?> footprints)
    {
        if (!m_Lands.TryGetValue(land, out var entry))
        {
            // Nothing is stored without footprints, so the next call asks again.
            if (footprints() is not { } standing) return null;
            m_Lands[land] = entry = new Entry { Making = Task.Run(() => new LandParts(land, standing)) };
        }
        if (!entry.Making.IsCompleted) return null;
        var parts = entry.Making.GetAwaiter().GetResult();
        // Later calls find the ground filled and skip the upload.
        if (entry.Ground.Length == 0) (entry.Ground, entry.Water, entry.Grass) = (Array.ConvertAll(parts.Ground, Upload), Array.ConvertAll(parts.Water, Upload), Array.ConvertAll(parts.Grass, Upload));
        return parts;
    }

    public void Draw(SceneView view, Visuals visuals)
    {
        Clean();
        foreach (var land in visuals.Lands)
        {
            if (!view.Camera.Sees(land.Object.Layer) || !m_Lands.TryGetValue(land, out var entry) || entry.Ground.Length == 0) continue;
            // Does not wait: the ground is filled only after the task has completed.
            var parts = entry.Making.Result;
            Prepare(m_GroundShader, parts);
            m_GroundShader.Set("sandy", land.IsSandy ? 1 : 0);
            m_GroundShader.Set("grass", [Rgb(land.GrassDark), Rgb(land.Grass), Rgb(land.GrassLight)]);
            m_GroundShader.Set("sands", [Rgb(land.Sand), Rgb(land.SandWorn)]);
            m_GroundShader.Set("heart", new Vector3(0, 0, land.Radius * 0.8f));
            Draw(entry.Ground, view);
            // The rim is a value of the water shader alone, so it is set here and not in Prepare.
            if (entry.Water.Length > 0)
            {
                Prepare(m_WaterShader, parts);
                m_WaterShader.Set("rim", parts.Rim);
                Draw(entry.Water, view);
            }
            var leaves = shaders.Use(EMeshPass.Color, bent: false, EMeshRole.Scenery, leaf: true);
            MeshPainter.SetLook(leaves, Look.Plain);
            leaves.Set("places", s_AsItIs);
            Rlgl.DisableBackfaceCulling();
            Draw(entry.Grass, view);
            Rlgl.EnableBackfaceCulling();
        }
    }

    void Prepare(ShaderProgram shader, LandParts parts)
    {
        shaders.Use(shader);
        shader.SetTexture("map", 0, textures.IdOf(parts.Map));
        shader.Set("reach", parts.Reach);
        shader.Set("places", s_AsItIs);
        shader.Set("tints", [Vector3.One]);
    }

    /// <summary>
    /// Sectors are tested as balls, not boxes, against what the camera sees.
    /// </summary>
    static void Draw((GpuMesh Mesh, Vector3 Centre, float Radius)[] sectors, SceneView view)
    {
        foreach (var (mesh, centre, radius) in sectors)
            if (view.Volume.Touches(centre, radius)) mesh.Draw();
    }

    void Clean()
    {
        // Works on a copy, as entries are removed on the way.
        foreach (var (land, entry) in m_Lands.Where(l => l.Key.IsDestroyed).ToArray())
        {
            foreach (var (mesh, _, _) in entry.Ground.Concat(entry.Water).Concat(entry.Grass)) mesh.Unload();
            // Asking for the result of a running task would wait for it, and that of a failed one
            // would throw.
            if (entry.Making.IsCompletedSuccessfully) entry.Making.Result.Map.Release();
            m_Lands.Remove(land);
        }
    }

    /// <summary>
    /// The ball around the box: its middle, and half its diagonal as radius. A box from (0, 0, 0)
    /// to (6, 2, 3) has a diagonal of 7, so the radius is 3.5 around (3, 1, 1.5).
    /// </summary>
    static (GpuMesh, Vector3, float) Upload(ModelMesh mesh) => (new GpuMesh(mesh), (mesh.Min + mesh.Max) / 2, (mesh.Max - mesh.Min).Length() / 2);
    static Vector3 Rgb(Engine.Color c) => new(c.R, c.G, c.B);
}
