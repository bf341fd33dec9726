using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Modes.Overworld.Lands;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Desktop.Gallery.Places;

/// <summary>The overworld as the player sees it, with as many lands, of all kinds, and both landmarks.</summary>
public sealed class OverworldExhibit : Exhibit
{
    const int c_Rings = 7;

    public override void Show(string name)
    {
        Copy("Place", Vector3.Zero);
        Copy("Ship/ORBShip", new(0, 0.36f, 0)).Find("Saucer")!.LocalAngles = new(0, 196, 0);
        Stand.Look(new(0, 1.18f, 1.26f), new(0, 0.36f, 0), 54).Near = 0.05f;
        var lands = World.Assets.Load<LandGenerator>("Overworld/LandGenerator")!;
        var middle = HexCell.At(new(43.77, 7.5), 7);
        H3Helper.Reset();
        H3Helper.Init(middle, middle.Center, relocateToOriginLand: false, c_Rings);
        var (cells, map) = (new HexCell[HexCell.DiskSize(c_Rings)], new SceneObject("Lands"));
        foreach (var cell in cells[..middle.Disk(c_Rings, cells)])
        {
            var place = H3Helper.GetLandCoord(cell);
            var land = new LandData(cell.ToString()) { Biome = lands.RandomLandTypeFromNoise(cell.Center, ref place) };
            Services.Helpers.MakeStaticHierarchy(lands.GenerateLand(cell.ToString(), land, place, cell.Center, map)!.Object);
        }
        Copy("Buildings/BrandBuilding", new(H3Helper.c_HexRatio, 0.5f, -1.5f));
        var boss = new Vector3(-1.5f * H3Helper.c_HexRatio, 0.5f, -2.25f);
        Copy("RaidBossFX", boss).LocalScale = new(0.06f);
        World.Assets.Load<SceneObject>("Characters/Direverid/Direverid")!.Copy().Place(boss, Quaternion.CreateFromYawPitchRoll(MathF.PI / 6, 0, 0), new(0.06f));
    }

    static SceneObject Copy(string template, Vector3 at)
    {
        var copy = World.Assets.Load<SceneObject>("Overworld/" + template)!.Copy();
        copy.Position = at;
        return copy;
    }
}
