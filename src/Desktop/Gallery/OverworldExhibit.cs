using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery;

/// <summary>Cells of the overworld as neighbours, with what grows on them.</summary>
public sealed class OverworldExhibit : Exhibit
{
    const float c_Scale = 3, c_Neighbour = 0.8660254f;

    static readonly (string Land, string[] Centres, string[] Corners)[] s_Biomes =
    [
        ("Grassland", ["RoundTree", "Grove"], ["Bush", "Boulder"]), ("Grassland2", ["Grove", "RoundTree"], ["Bush"]),
        ("Sandy", ["Cactus", "Crystals"], ["Dune", "Boulder"]), ("Rocky", ["Peak", "Crystals"], ["Boulder"]),
        ("Snowy", ["Fir", "Peak"], ["Boulder"]), ("Water", [], ["Wave"]), ("Mist", [], []),
    ];

    public override void Show(string name)
    {
        Stand.Look(new(0, 9.5f, 11), new(0, 0, 0.3f), 34);
        var sun = new SceneObject("Directional Light");
        sun.LookAt(new(0.66f, -0.80f, -0.30f));
        sun.Add<Light>();
        var random = new Random(6);
        for (int row = -3; row <= 3; row++)
            for (int column = -4; column <= 4; column++)
            {
                float x = (column + (row & 1) * 0.5f) * c_Neighbour, z = row * c_Neighbour * c_Neighbour;
                if (new Vector2(x, z).Length() > 3.2f) continue;
                float height = MathF.Sin(x * 2.1f + 1) + MathF.Cos(z * 1.7f) + (random.NextSingle() - 0.5f);
                var (land, centres, corners) = s_Biomes[height switch { < -0.7f => 5, < -0.2f => 2, < 0.5f => random.Next(2), < 1.1f => 3, _ => 4 }];
                var cell = Copy("Lands/" + land, new Vector3(x, 0, z) * c_Scale, c_Scale);
                if (centres.Length > 0 && random.NextSingle() < 0.75f) Copy("Addons/" + centres[random.Next(centres.Length)], cell.Position, c_Scale);
                for (int i = 0; i < 6 && corners.Length > 0; i++)
                {
                    if (random.NextSingle() > 0.4f) continue;
                    var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 6);
                    Copy("Addons/" + corners[random.Next(corners.Length)], cell.Position + new Vector3(cos, 0, sin) * (0.33f * c_Scale), c_Scale);
                }
            }
    }

    static SceneObject Copy(string template, Vector3 at, float scale)
    {
        var copy = World.Get<Assets>().Load<SceneObject>("Overworld/" + template)!.Copy();
        copy.Place(at, Quaternion.Identity, new(scale));
        return copy;
    }
}
