/*
 * Builds islands in the background, keeps their meshes and maps on the card, and draws them sector
 * by sector. Update starts a task for a new island and, at a later call, uploads what the task
 * made. Collect then fills m_Seen with the finished islands that the camera shows, and DrawGround,
 * CopyGround and DrawGrass go through that list, so Collect comes before them in a frame. Clean
 * frees the meshes of destroyed islands but leaves m_Seen alone, so after it Collect must run
 * again before anything is drawn.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Islands;
using PawBrawl.Engine.Models;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>Ground and water of an island. The island is built on other threads when it comes into the scene.</summary>
public sealed unsafe class IslandPainter(SceneShaders shaders)
{
    sealed class Entry
    {
        /// <summary>
        /// Set while the parts are built or wait to be taken over. Null means that the fields below
        /// are filled, which IsBusy and Collect rely on.
        /// </summary>
        public required Task<IslandParts>? Making;
        public uint Map;
        public float Reach, Rim;
        public (GpuMesh Mesh, Vector3 Min, Vector3 Max)[] Ground = [], Water = [], Grass = [];
    }

    /// <summary>Further away blades are thinner than a pixel of most screens.</summary>
    const float c_GrassSeen = 26;

    /// <summary>
    /// The three rows of a matrix that moves nothing, laid out as MeshPainter.Row does it: the
    /// meshes are drawn once, where their vertices already are.
    /// </summary>
    static readonly Vector4[] s_AsItIs = [new(1, 0, 0, 0), new(0, 1, 0, 0), new(0, 0, 1, 0)];

    readonly Dictionary<Island, Entry> m_Islands = [];
    readonly List<Island> m_Gone = [];
    readonly List<(Island Island, Entry Entry)> m_Seen = [];
    readonly ShaderProgram m_GroundShader = new("mesh_vertex", "island_fragment");
    readonly ShaderProgram m_WaterShader = new("mesh_vertex", "water_fragment");
    readonly ShaderProgram m_CopyShader = new("mesh_vertex", "copy_fragment");

    /// <summary>
    /// An island that Update has not yet taken on counts as busy too.
    /// </summary>
    public bool IsBusy(Island island) => !m_Islands.TryGetValue(island, out var entry) || entry.Making != null;

    /// <summary>Has it built when it is new, and takes over what is finished.</summary>
    /// <param name="footprints">What stands on it; asked for once.</param>
    public void Update(Island island, Func<Footprint[]?> footprints)
    {
        if (!m_Islands.TryGetValue(island, out var entry))
        {
            // Without footprints nothing is stored, so the next call asks again.
            if (footprints() is not { } standing) return;
            m_Islands[island] = entry = new Entry { Making = Task.Run(() => new IslandParts(island, standing)) };
        }
        // Leaves both when the task still runs and when its result was taken over before, so the
        // upload below happens once.
        if (entry.Making is not { IsCompleted: true }) return;
        // The task is complete, so this does not wait; if building failed, its exception comes out
        // here. The uploads need the thread that owns the graphics context.
        var parts = entry.Making.GetAwaiter().GetResult();
        (entry.Making, entry.Reach, entry.Rim) = (null, parts.Reach, parts.Rim);
        (entry.Ground, entry.Water, entry.Grass) = (Array.ConvertAll(parts.Ground, Upload), Array.ConvertAll(parts.Water, Upload), Array.ConvertAll(parts.Grass, Upload));
        // The array is pinned only while the card's copy is made. Each texel takes four halves, so
        // the map must hold c_MapSize * c_MapSize * 4 of them.
        fixed (Half* p = parts.Map) entry.Map = Rlgl.LoadTexture(p, IslandParts.c_MapSize, IslandParts.c_MapSize, PixelFormat.UncompressedR16G16B16A16, 1);
        GpuTextures.Smooth(entry.Map);
    }

    /// <summary>Chooses what the other methods draw. False when there is no ground in view.</summary>
    public bool Collect(SceneView view, Visuals visuals)
    {
        m_Seen.Clear();
        foreach (var island in visuals.Islands)
            if (view.Camera.Sees(island.Object.Layer) && m_Islands.TryGetValue(island, out var entry) && entry.Making == null) m_Seen.Add((island, entry));
        return m_Seen.Count > 0;
    }

    /// <summary>Water first, which hides the ground below it.</summary>
    public void DrawGround(SceneView view)
    {
        foreach (var (island, entry) in m_Seen)
        {
            if (entry.Water.Length > 0)
            {
                Prepare(m_WaterShader, entry);
                m_WaterShader.Set("rim", entry.Rim);
                Draw(entry.Water, view);
            }
            Prepare(m_GroundShader, entry);
            m_GroundShader.Set("sandy", island.IsSandy ? 1 : 0);
            m_GroundShader.Set("grass", [Rgb(island.GrassDark), Rgb(island.Grass), Rgb(island.GrassLight)]);
            m_GroundShader.Set("sands", [Rgb(island.Sand), Rgb(island.SandWorn)]);
            // Without water the level lies below any height, so no ground counts as under water.
            m_GroundShader.Set("waterLevel", entry.Water.Length > 0 ? IslandShape.c_WaterLevel : float.MinValue);
            m_GroundShader.Set("heart", new Vector3(0, 0, island.Radius * 0.8f));
            Draw(entry.Ground, view);
        }
    }

    /// <summary>Shows the ground that was drawn aside, where nothing stands before it.</summary>
    public void CopyGround(SceneView view, FinePicture picture)
    {
        shaders.Use(m_CopyShader);
        m_CopyShader.SetTexture("ground", 0, picture.Ground.Color);
        // Scene pixels for each ground pixel, by axis: 1920 x 1080 over 960 x 540 gives (2, 2).
        m_CopyShader.Set("fineness", new Vector2(picture.Scene.Width, picture.Scene.Height) / new Vector2(picture.Ground.Width, picture.Ground.Height));
        m_CopyShader.Set("places", s_AsItIs);
        m_CopyShader.Set("tints", [Vector3.One]);
        foreach (var (_, entry) in m_Seen)
        {
            Draw(entry.Ground, view);
            Draw(entry.Water, view);
        }
    }

    public void DrawGrass(SceneView view)
    {
        foreach (var (_, entry) in m_Seen)
        {
            var leaves = shaders.Use(EMeshPass.Color, bent: false, EMeshRole.Scenery, leaf: true);
            MeshPainter.SetLook(leaves, Look.Plain);
            leaves.Set("places", s_AsItIs);
            Rlgl.DisableBackfaceCulling();
            // Clamping gives the point of the box nearest to the camera, which is the camera
            // itself when it is inside. With a box from x = 10 to 20, a camera level with it at x
            // = -10 is 20 away and sees the grass; at x = -20 it is 30 away and does not.
            foreach (var (mesh, min, max) in entry.Grass)
                if ((Vector3.Clamp(view.Position, min, max) - view.Position).Length() < c_GrassSeen && view.Volume.Touches(min, max)) mesh.Draw();
            // Culling was off so that blades show from both sides; what is drawn later expects it
            // on.
            Rlgl.EnableBackfaceCulling();
        }
    }

    /// <summary>
    /// Sets what the ground and water shaders share. Going through SceneShaders also gives the
    /// shader the values of the current view, once a view.
    /// </summary>
    void Prepare(ShaderProgram shader, Entry entry)
    {
        shaders.Use(shader);
        shader.SetTexture("map", 0, entry.Map);
        shader.Set("reach", entry.Reach);
        shader.Set("places", s_AsItIs);
        shader.Set("tints", [Vector3.One]);
    }

    static void Draw((GpuMesh Mesh, Vector3 Min, Vector3 Max)[] sectors, SceneView view)
    {
        foreach (var (mesh, min, max) in sectors)
            if (view.Volume.Touches(min, max)) mesh.Draw();
    }

    /// <summary>Frees islands that are gone.</summary>
    public void Clean()
    {
        m_Gone.Clear();
        foreach (var (island, _) in m_Islands)
            if (island.IsDestroyed) m_Gone.Add(island);
        foreach (var island in m_Gone)
        {
            var entry = m_Islands[island];
            // An island destroyed while still being built has empty arrays and map 0, so nothing
            // is freed for it.
            foreach (var (mesh, _, _) in entry.Ground.Concat(entry.Water).Concat(entry.Grass)) mesh.Unload();
            if (entry.Map != 0) Rlgl.UnloadTexture(entry.Map);
            m_Islands.Remove(island);
        }
    }

    static (GpuMesh, Vector3, Vector3) Upload(ModelMesh mesh) => (new GpuMesh(mesh), mesh.Min, mesh.Max);
    static Vector3 Rgb(Engine.Color c) => new(c.R, c.G, c.B);
}
