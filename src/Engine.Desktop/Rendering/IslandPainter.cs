using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Islands;
using PawBrawl.Engine.Models;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>Ground and water of an island. The island is built on other threads when it comes into the scene.</summary>
public sealed class IslandPainter(SceneShaders shaders, GpuTextures textures)
{
    sealed class Entry
    {
        public required Task<IslandParts> Making;
        public (GpuMesh Mesh, Vector3 Min, Vector3 Max)[] Ground = [], Water = [], Grass = [];
    }

    /// <summary>Further away blades are thinner than a pixel of most screens.</summary>
    const float c_GrassSeen = 26;

    static readonly Vector4[] s_AsItIs = [new(1, 0, 0, 0), new(0, 1, 0, 0), new(0, 0, 1, 0)];

    readonly Dictionary<Island, Entry> m_Islands = [];
    readonly List<Island> m_Gone = [];
    readonly ShaderProgram m_GroundShader = new("mesh_vertex", "island_fragment");
    readonly ShaderProgram m_WaterShader = new("mesh_vertex", "water_fragment");

    public bool IsBusy(Island island) => !m_Islands.TryGetValue(island, out var entry) || entry.Ground.Length == 0;

    /// <summary>The finished island, or none as long as it is being made.</summary>
    /// <param name="footprints">What stands on it; asked for once.</param>
    public IslandParts? PartsOf(Island island, Func<Footprint[]?> footprints)
    {
        if (!m_Islands.TryGetValue(island, out var entry))
        {
            if (footprints() is not { } standing) return null;
            m_Islands[island] = entry = new Entry { Making = Task.Run(() => new IslandParts(island, standing)) };
        }
        if (!entry.Making.IsCompleted) return null;
        var parts = entry.Making.GetAwaiter().GetResult();
        if (entry.Ground.Length == 0) (entry.Ground, entry.Water, entry.Grass) = (Array.ConvertAll(parts.Ground, Upload), Array.ConvertAll(parts.Water, Upload), Array.ConvertAll(parts.Grass, Upload));
        return parts;
    }

    public void Draw(SceneView view, Visuals visuals)
    {
        Clean();
        foreach (var island in visuals.Islands)
        {
            if (!view.Camera.Sees(island.Object.Layer) || !m_Islands.TryGetValue(island, out var entry) || entry.Ground.Length == 0) continue;
            var parts = entry.Making.Result;
            Prepare(m_GroundShader, parts);
            m_GroundShader.Set("sandy", island.IsSandy ? 1 : 0);
            m_GroundShader.Set("grass", [Rgb(island.GrassDark), Rgb(island.Grass), Rgb(island.GrassLight)]);
            m_GroundShader.Set("sands", [Rgb(island.Sand), Rgb(island.SandWorn)]);
            m_GroundShader.Set("heart", new Vector3(0, 0, island.Radius * 0.8f));
            Draw(entry.Ground, view);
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
            foreach (var (mesh, min, max) in entry.Grass)
                if ((Vector3.Clamp(view.Position, min, max) - view.Position).Length() < c_GrassSeen && view.Volume.Touches(min, max)) mesh.Draw();
            Rlgl.EnableBackfaceCulling();
        }
    }

    void Prepare(ShaderProgram shader, IslandParts parts)
    {
        shaders.Use(shader);
        shader.SetTexture("map", 0, textures.IdOf(parts.Map));
        shader.Set("reach", parts.Reach);
        shader.Set("places", s_AsItIs);
        shader.Set("tints", [Vector3.One]);
    }

    static void Draw((GpuMesh Mesh, Vector3 Min, Vector3 Max)[] sectors, SceneView view)
    {
        foreach (var (mesh, min, max) in sectors)
            if (view.Volume.Touches(min, max)) mesh.Draw();
    }

    void Clean()
    {
        m_Gone.Clear();
        foreach (var (island, _) in m_Islands)
            if (island.IsDestroyed) m_Gone.Add(island);
        foreach (var island in m_Gone)
        {
            var entry = m_Islands[island];
            foreach (var (mesh, _, _) in entry.Ground.Concat(entry.Water).Concat(entry.Grass)) mesh.Unload();
            if (entry.Making.IsCompletedSuccessfully) entry.Making.Result.Map.Release();
            m_Islands.Remove(island);
        }
    }

    static (GpuMesh, Vector3, Vector3) Upload(ModelMesh mesh) => (new GpuMesh(mesh), mesh.Min, mesh.Max);
    static Vector3 Rgb(Engine.Color c) => new(c.R, c.G, c.B);
}
