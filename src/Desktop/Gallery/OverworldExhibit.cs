using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery;

/// <summary>The overworld as its scene has it, with lands of all kinds, what grows on them, and both landmarks.</summary>
public sealed class OverworldExhibit : Exhibit
{
    const float c_Neighbour = 0.8660254f, c_Reach = 6;

    static readonly (string[] Lands, string[] Centres, string[] Corners)[] s_Biomes =
    [
        (["Water", "Water2"], [], ["Wave"]), (["Sandy", "Sandy2"], ["Cactus", "Crystals", "Shell"], ["Dune", "Boulder"]),
        (["Grassland", "Grassland2", "Grassland3"], ["RoundTree", "Grove", "Mill", "Blossom", "Hamlet"], ["Bush", "Tree", "Boulder"]),
        (["Rocky", "Rocky2"], ["Peak", "Columns"], ["Boulder"]), (["Snowy", "Snowy2"], ["Fir", "Cabin"], ["Fir"]),
    ];

    public override void Show(string name)
    {
        Copy("Place", Vector3.Zero);
        Copy("Ship/ORBShip", new(0, 0.36f, 0)).Find("Saucer")!.LocalAngles = new(0, 196, 0);
        Stand.Look(new(0, 1.18f, 1.26f), new(0, 0.36f, 0), 54).Near = 0.05f;
        var random = new Random(6);
        for (int row = -8; row <= 8; row++)
            for (int column = -8; column <= 8; column++)
            {
                var at = new Vector3((column + (row & 1) * 0.5f) * c_Neighbour, 0, row * c_Neighbour * c_Neighbour);
                if (at.Length() > c_Reach) continue;
                float height = MathF.Sin(at.X * 2.1f + 1) + MathF.Cos(at.Z * 1.7f) + (random.NextSingle() - 0.5f);
                var (lands, centres, corners) = s_Biomes[height switch { < -0.7f => 0, < -0.2f => 1, < 0.8f => 2, < 1.3f => 3, _ => 4 }];
                string land = Any(lands);
                Copy("Lands/" + land, at);
                // The second and third of a kind bring their own centre.
                if (land == lands[0] && centres.Length > 0 && at != Vector3.Zero && random.NextSingle() < 0.6f) Copy("Addons/" + Any(centres), at);
                for (int i = 0; i < 6; i++)
                    if (random.NextSingle() < 0.25f) Copy($"Corners/{Any(corners)}Corner", at).LocalAngles = new(0, i * 60, 0);
            }
        Copy("Buildings/BrandBuilding", new(c_Neighbour, 0.5f, -1.5f));
        var boss = new Vector3(-1.5f * c_Neighbour, 0.5f, -2.25f);
        Copy("RaidBossFX", boss).LocalScale = new(0.06f);
        var body = World.Assets.Load<SceneObject>("Characters/Direverid/Direverid")!.Copy();
        body.Place(boss, Quaternion.CreateFromYawPitchRoll(MathF.PI / 6, 0, 0), new(0.06f));

        string Any(string[] names) => names[random.Next(names.Length)];
    }

    static SceneObject Copy(string template, Vector3 at)
    {
        var copy = World.Assets.Load<SceneObject>("Overworld/" + template)!.Copy();
        copy.Position = at;
        return copy;
    }
}
