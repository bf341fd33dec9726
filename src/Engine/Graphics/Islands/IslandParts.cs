/*
 * Turns the settings of one island into a data map and the meshes of its ground, water and grass.
 * The constructor does all the work: the shape comes first, since the later steps ask it for
 * distances, heights or sizes. Ground and water are cut like a cake into sectors that share one
 * disc builder, while grass is planted in square patches. Map rows, ground sectors and patches are
 * spread over threads, each writing only to its own cells or draft.
 */
using System.Numerics;
using PawBrawl.Engine.Models;
using PawBrawl.Engine.Models.Meshing;

namespace PawBrawl.Engine.Graphics.Islands;

/// <summary>A thing that stands on the ground and darkens it around its foot.</summary>
public readonly record struct Footprint(Vector2 At, float Radius);

/// <summary>Everything that is drawn of an island. Built on any thread.</summary>
public sealed class IslandParts
{
    /// <summary>Places across the map.</summary>
    public const int c_MapSize = 1024;

    const int c_Sectors = 10, c_StepsInSector = 14;
    const float c_Patch = 8, c_FarPath = 1.3f, c_FarShore = 3;

    readonly IslandShape m_Shape;
    readonly Island m_Island;
    readonly Footprint[] m_Footprints;

    public IslandParts(Island island, Footprint[] footprints)
    {
        (m_Island, m_Shape, m_Footprints) = (island, new IslandShape(island), footprints);
        Map = DrawMap();
        Ground = [.. Enumerable.Range(0, c_Sectors).AsParallel().AsOrdered().Select(GroundSector)];
        Water = island.Sea > 0 || island.Ponds.Count > 0 ? [.. Enumerable.Range(0, c_Sectors).Select(WaterSector)] : [];
        Grass = PlantGrass();
    }

    /// <summary>Four numbers for each place: distance to the trails, tone, openness, distance to the shore. Far away they are all the same.</summary>
    public Half[] Map { get; }

    public float Reach => m_Shape.Reach;
    public float Rim => m_Shape.Rim;
    public ModelMesh[] Ground { get; }
    public ModelMesh[] Water { get; }

    /// <summary>In patches, so that only those in view are drawn.</summary>
    public ModelMesh[] Grass { get; }

    Half[] DrawMap()
    {
        var map = new Half[c_MapSize * c_MapSize * 4];
        // With an island's default sizes reach is 33 + 4 + 0 + 3 = 40, so one place is 80 / 1024 =
        // 0.078 wide.
        float reach = m_Shape.Reach, texel = reach * 2 / c_MapSize;
        var open = Openness(texel);
        Parallel.For(0, c_MapSize, row =>
        {
            float z = (row + 0.5f) * texel - reach;
            for (int column = 0; column < c_MapSize; column++)
            {
                float x = (column + 0.5f) * texel - reach;
                int i = row * c_MapSize + column;
                // Places outside the circle of reach skip the noise and take fixed values; for
                // path and shore these are limits of the clamps.
                bool isFar = x * x + z * z > reach * reach;
                map[i * 4] = (Half)(isFar ? -c_FarPath : Math.Clamp(m_Shape.Path(x, z), -c_FarPath, c_FarPath));
                map[i * 4 + 1] = (Half)(isFar ? 0 : m_Shape.Tone(x, z));
                map[i * 4 + 2] = (Half)(isFar ? 1 : open[i]);
                map[i * 4 + 3] = (Half)(isFar ? c_FarShore : Math.Clamp(m_Shape.Shore(x, z), -c_FarShore, c_FarShore));
            }
        });
        return map;
    }

    /// <summary>1 in the open, less around what stands there.</summary>
    float[] Openness(float texel)
    {
        var open = new float[c_MapSize * c_MapSize];
        Array.Fill(open, 1);
        // Factors multiply, so overlapping footprints darken a place together. They may touch the
        // same cells, so this loop cannot simply be spread over threads.
        foreach (var foot in m_Footprints)
        {
            float wide = foot.Radius * 1.4f;
            int x0 = Cell(foot.At.X - wide), x1 = Cell(foot.At.X + wide), z0 = Cell(foot.At.Y - wide), z1 = Cell(foot.At.Y + wide);
            for (int z = z0; z <= z1; z++)
                for (int x = x0; x <= x1; x++)
                {
                    var p = new Vector2((x + 0.5f) * texel - m_Shape.Reach, (z + 0.5f) * texel - m_Shape.Reach);
                    open[z * c_MapSize + x] *= 1 - 0.38f * (1 - Ramp.At(0.5f, 1.4f, (p - foot.At).Length() / foot.Radius));
                }
        }
        return open;

        int Cell(float at) => Math.Clamp((int)((at + m_Shape.Reach) / texel), 0, c_MapSize - 1);
    }

    ModelMesh GroundSector(int sector)
    {
        float r = m_Island.Radius;
        // Fine steps only where the shore bends.
        float[] rings = [0, r * 0.5f, r - 2, r - 0.6f, r - 0.1f, r + 0.3f, r + 0.7f, r + 1.1f, r + 1.6f, r + 2.2f, r + 3, m_Shape.Rim + 0.4f];
        // A pond's shore can lie anywhere, so the rings are evenly fine. A rim of 37 gives 52
        // rings from 0 to 35.7 and a last one at 37.4.
        if (m_Island.Ponds.Count > 0) rings = [.. Enumerable.Range(0, (int)(m_Shape.Rim / 0.7f)).Select(i => i * 0.7f), m_Shape.Rim + 0.4f];
        return Disc($"Ground {sector}", sector, rings, (x, z) => m_Shape.Height(x, z), bent: true);
    }

    ModelMesh WaterSector(int sector)
    {
        float r = m_Island.Radius, rim = m_Shape.Rim;
        // Without ponds the water starts just inside the shore, as the lawn covers the rest.
        float[] rings = m_Island.Ponds.Count > 0 ? [0, r / 2, r - 1, rim - 0.3f, rim + 0.2f, rim + 0.7f] : [r - 1, r + 1, rim - 0.3f, rim + 0.2f, rim + 0.7f];
        // It runs over the rim and falls into the sky.
        return Disc($"Water {sector}", sector, rings, (x, z) => IslandShape.c_WaterLevel - 0.35f * Ramp.At(rim, rim + 0.7f, MathF.Sqrt(x * x + z * z)), bent: false);
    }

    ModelMesh Disc(string name, int sector, float[] rings, Func<float, float, float> height, bool bent)
    {
        var draft = new MeshDraft();
        for (int ring = 0; ring < rings.Length; ring++)
            for (int step = 0; step <= c_StepsInSector; step++)
            {
                // The last step falls on the first one of the next sector, so neighbours meet
                // without a gap.
                var (sin, cos) = MathF.SinCos((sector + step / (float)c_StepsInSector) * MathF.Tau / c_Sectors);
                // The half towards positive z moves out by Front, and the quads beside the x axis
                // stretch to bridge it. The small threshold keeps points on that axis in place
                // although the sine of half a turn is not exactly 0.
                float x = cos * rings[ring], z = sin * rings[ring] + (sin > 0.001f ? m_Island.Front : 0);
                const float c_Step = 0.05f;
                // Slope comes from the height function, not from the triangles, so sectors get
                // equal normals along a shared edge. Ground rising by 0.5 per unit of x gives
                // (-0.05, 0.1, 0), which leans away from the rise.
                var normal = !bent ? Vector3.UnitY : Vector3.Normalize(new(
                    height(x - c_Step, z) - height(x + c_Step, z), 2 * c_Step, height(x, z - c_Step) - height(x, z + c_Step)));
                int here = draft.Add(new(x, height(x, z), z), normal, Vector3.One);
                if (ring == 0 || step == 0) continue;
                // Each ring holds 15 corners, so the same step one ring further in lies 15 back.
                // This relies on corners being added in unbroken order.
                int before = here - c_StepsInSector - 1;
                draft.Triangle(before - 1, before, here - 1);
                draft.Triangle(before, here, here - 1);
            }
        return draft.Finish(name);
    }

    ModelMesh[] PlantGrass()
    {
        // A radius of 33 without Front gives 66 / 8 = 8.25, rounded up to 9 patches a side, from
        // -36 to 36.
        int across = (int)MathF.Ceiling((m_Island.Radius + m_Island.Front) * 2 / c_Patch);
        return [.. Enumerable.Range(0, across * across).AsParallel().AsOrdered()
            .Select(i => Patch(new Vector2(i % across, i / across) * c_Patch - new Vector2(across * c_Patch / 2)))
            .Where(patch => patch.TriangleCount > 0).Select(patch => patch.Finish("Grass", ESurface.Leaf))];
    }

    MeshDraft Patch(Vector2 corner)
    {
        var draft = new MeshDraft();
        // Seeded by place, so a patch grows the same grass whichever thread plants it. Meadow
        // draws from the same generator: one more or one fewer draw changes all that follows in
        // the patch.
        var random = new Random((int)corner.X * 7919 + (int)corner.Y * 104729 + m_Island.Seed);
        var meadow = new Meadow(draft, random, m_Island);
        for (int i = 0; i < m_Island.Tufts * c_Patch * c_Patch; i++)
        {
            var at = corner + new Vector2(random.NextSingle(), random.NextSingle()) * c_Patch;
            // Both are now positive where grass may grow: at least 0.7 inland, and off the trails,
            // or on them if the island is sandy.
            float shore = -m_Shape.Shore(at.X, at.Y) - 0.7f, path = m_Shape.Path(at.X, at.Y) * (m_Island.IsSandy ? -1 : 1);
            if (shore < 0 || path < 0.1f || Array.Exists(m_Footprints, f => (f.At - at).LengthSquared() < f.Radius * f.Radius * 0.5f)) continue;
            // Thick along edges and in drifts, thin on the open lawn.
            float drift = ValueNoise.At(at.X * 0.33f + 20, at.Y * 0.33f);
            // With a drift of 0.6, half of the inner tufts stay; below 0.35 none do, and from 0.85
            // on all do.
            if (MathF.Min(path, shore) > 0.45f && drift < 0.35f + 0.5f * random.NextSingle()) continue;
            meadow.Tuft(at, drift);
        }
        return draft;
    }
}
