using PawBrawl.Data.Saves;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Match.Hud.Buttons;
using PawBrawl.Match.Sparring;
using PawBrawl.Modes.Overworld.Landmarks;
using PawBrawl.Modes.Overworld.Lands;
using PawBrawl.Modes.Overworld.Ship;
using PawBrawl.Services.Platform;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Game.Tests.Modes;

/// <summary>The map with its lands, landmarks and ship. Nobody answers for the lands: a test says what each is.</summary>
public sealed class OverworldTests : IDisposable
{
    const int c_Lands = 169;

    readonly ContentGame m_Content = new();

    public OverworldTests()
    {
        var loaded = SparringMatch.LoadPackages(EBundle.Overworld, EBundle.Bosses);
        Game.Until(() => loaded.IsCompleted);
        new SceneObject("Save").Add<MainSave>();
    }

    public void Dispose() => m_Content.Dispose();

    TestGame Game => m_Content.Game;
    static OverworldManager Map => OverworldManager.Instance!;
    static Land[] Lands => [.. Map.Object.Children.Where(static o => !o.IsDying).Select(static o => o.Get<Land>()!)];

    [Fact]
    public void Lands_look_the_same_whenever_one_comes_and_those_in_sight_are_kept()
    {
        Open();
        Assert.Equal(c_Lands, Lands.Length);
        Tell(_ => ELandBiome.GRASSLAND);
        var before = Lands;
        Map.MoveToCellAtDirection(EHexDirection.I);
        Game.Frames(2);
        Assert.Equal((c_Lands, c_Lands - 15), (Lands.Length, Lands.Intersect(before).Count()));
        var looks = before.ToDictionary(static land => land.H3Index, Look);
        Map.GPS.ForceGPSLocalisation(0, 0);
        Map.GPS.ForceGPSLocalisation(before[0].H3Index.Center.Latitude, before[0].H3Index.Center.Longitude);
        Game.Frames(2);
        Assert.Equal(c_Lands - 15, Lands.Count(land => looks.TryGetValue(land.H3Index, out string? look) && look == Look(land)));
        Assert.True(looks.Values.Distinct().Count() > 20);

        static string Look(Land land) => string.Join(' ', land.Object.GetAll<MeshRenderer>().Select(static part => $"{part.Model} {part.Object.LocalAngles.Y:0.0}"));
    }

    [Fact]
    public void Landmarks_wait_for_the_first_land_and_stand_on_dry_ones_at_every_visit()
    {
        for (int visit = 0; visit < 2; visit++)
        {
            var root = Open();
            if (visit == 0)
            {
                Assert.Empty(RaidBossSpawner.Instance!.Bosses);
                // Flown out of sight of where he came before anything is known.
                Map.GPS.AddGPSOffset((2, 0));
                Game.Frames(2);
            }
            Tell(cell => cell.Index % 3 == 0 ? ELandBiome.WATER : ELandBiome.SANDY);
            Game.Frames(3);
            Assert.Equal((2, 2), (RaidBossSpawner.Instance!.Bosses.Count(), BuildingSpawner.Instance!.Buildings.Count()));
            var halls = Lands.Where(BuildingSpawner.Instance.CheckIsBuildingTile).ToArray();
            Assert.All(halls, static land => Assert.Equal(ELandBiome.SANDY, land.Biome));
            Assert.Equal([true, true], halls.Select(static land => Map.CurrentLocationLandIdx!.Value.DistanceTo(land.H3Index) is >= 2 and <= 7));
            root.Destroy();
            Game.Frames(2);
            Assert.Null(BuildingSpawner.Instance);
        }
    }

    [Fact]
    public void Landmarks_go_with_their_lands_when_the_map_is_laid_out_anew()
    {
        Open();
        Tell(static _ => ELandBiome.GRASSLAND);
        Game.Frames(3);
        var start = Map.CurrentLocationLandIdx!.Value;
        Map.GPS.ForceGPSLocalisation(0, 0);
        Assert.All(BuildingSpawner.Instance!.Buildings, static hall => Assert.False(hall.Object.Active));
        var next = start.Neighbor(EHexDirection.J)!.Value.Center;
        Map.GPS.ForceGPSLocalisation(next.Latitude, next.Longitude);
        var seen = Lands.Where(BuildingSpawner.Instance.CheckIsBuildingTile).Select(static land => land.Object.Position.XZ()).ToHashSet();
        Assert.NotEmpty(seen);
        Assert.Equal(seen, BuildingSpawner.Instance.Buildings.Where(static hall => hall.Object.Active).Select(static hall => hall.Object.Position.XZ()).ToHashSet());
    }

    [Fact]
    public void Who_has_no_position_begins_at_a_pleasant_place_and_goes_on_where_he_was()
    {
        var root = Open();
        Assert.Equal((43.244, 5.888), (Map.GPS.LastLatitude, Map.GPS.LastLongitude));
        Map.GPS.AddGPSOffset((0.5, -0.25));
        root.Destroy();
        Game.Frames(2);
        Open();
        Assert.Equal((43.744, 5.638), (Map.GPS.LastLatitude, Map.GPS.LastLongitude));
    }

    [Fact]
    public void A_device_that_knows_its_place_takes_the_ship_along()
    {
        MainSave.GPS = (10, 20);
        DeviceLocation.IsEnabled = true;
        Open().Destroy();
        Game.Frames(2);
        Assert.Equal((10, 20), MainSave.GPS);
        DeviceLocation.LastReading = (48, 16);
        Open();
        Game.Until(() => GpsController.HasLocationService);
        var heard = new List<(double, double)>();
        Map.GPS.OnGPSChanged += (latitude, longitude) => heard.Add((latitude, longitude));
        Map.GPS.AddGPSOffset((0, 1));
        DeviceLocation.LastReading = (49, 16);
        Game.Frames(3);
        GpsController.DisableGps = true;
        DeviceLocation.LastReading = (50, 16);
        Game.Frames(3);
        Assert.Equal([(48.0, 17.0), (49.0, 17.0)], heard);
        Assert.Equal((49.0, 16.0), MainSave.GPS);
    }

    SceneObject Open()
    {
        new SceneObject("Joystick").Add<Area>().Object.Add<VariableJoystick>();
        var root = World.Assets.Load<SceneObject>("Overworld/Map")!.Copy();
        Game.Frames(2);
        return root;
    }

    /// <summary>What is known of the lands in sight from now on.</summary>
    static void Tell(Func<HexCell, ELandBiome> biomeOf)
    {
        foreach (var land in Lands)
        {
            land.LandData.Biome = biomeOf(land.H3Index);
            land.LandData.FireOnUpdated();
        }
    }
}
