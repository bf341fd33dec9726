using System.Numerics;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Modes.Overworld.Lands;

namespace PawBrawl.Game.Tests.Modes;

/// <summary>The earth laid flat around a ship that flies over it.</summary>
public sealed class LandPlacesTests : IDisposable
{
    const int c_Rings = 8, c_Lands = 5, c_Resolution = 7;
    const float c_Step = 0.1f;

    public LandPlacesTests() => H3Helper.Reset();

    public void Dispose() => H3Helper.Reset();

    [Theory]
    [InlineData(90, 0)]          // a pole
    [InlineData(-90, 0)]
    [InlineData(-16.5, 180)]     // the date line
    [InlineData(48.2, 16.37)]
    [InlineData(39.1, 122.3)]    // a cell with five sides
    public void A_ship_flies_straight_over_a_place_from_wherever_it_comes(double latitude, double longitude)
    {
        var target = HexCell.At(new(latitude, longitude), c_Resolution);
        var around = new HexCell[HexCell.DiskSize(c_Lands)];
        int count = target.Disk(c_Lands, around);
        foreach (var start in around[(count - (target.IsPentagon ? 5 : 6) * c_Lands)..count])
        {
            H3Helper.Reset();
            Enter(start, start.Center);
            var way = H3Helper.GetLandCoord(target).XZ();
            var (place, passed) = (start.Center, new HashSet<HexCell>());
            var step = way * (c_Step / way.Length());
            for (float flown = 0; flown < 2 * way.Length(); flown += c_Step)
            {
                var before = H3Helper.GPSToOverworldPos(place.Latitude, place.Longitude).XZ();
                var (north, east) = H3Helper.SceneDirToGeoDir(step, place.Latitude, place.Longitude);
                place = new(place.Latitude + north, place.Longitude + east);
                var cell = HexCell.At(place, c_Resolution);
                if (cell != H3Helper.OriginIndex) Enter(cell, place);
                passed.Add(cell);
                var now = H3Helper.GPSToOverworldPos(place.Latitude, place.Longitude).XZ();
                Assert.True(Vector2.Distance(now, before + step) < 0.01f, $"From {start} at {place} the ship jumps from {before} to {now}.");
                Assert.True(Vector2.Distance(now, H3Helper.GetLandCoord(cell).XZ()) < 0.7f, $"At {place} the ship is beside its land.");
            }
            Assert.Contains(target, passed);
            Assert.InRange(passed.Count, 2 * c_Lands - 1, 4 * c_Lands);
        }
    }

    /// <summary>No two lands in the same place, and those next to each other on the earth side by side but for the gap behind a pentagon.</summary>
    [Fact]
    public void Around_a_pentagon_all_lands_find_a_place()
    {
        foreach (var pentagon in HexCell.Pentagons(c_Resolution))
        {
            var around = new HexCell[HexCell.DiskSize(4)];
            foreach (var origin in around[..pentagon.Disk(4, around)])
            {
                H3Helper.Reset();
                Enter(origin, origin.Center);
            }
        }
    }

    static void Enter(HexCell cell, GeoCoord player)
    {
        H3Helper.Init(cell, player, relocateToOriginLand: false, c_Rings);
        var disk = new HexCell[HexCell.DiskSize(c_Rings)];
        int count = cell.Disk(c_Rings, disk);
        Assert.Equal(count, disk[..count].Select(H3Helper.GetLandCoord).Distinct().Count());
        foreach (var neighbor in disk[1..(cell.IsPentagon ? 6 : 7)]) Assert.Equal(H3Helper.c_HexRatio, Vector3.Distance(H3Helper.GetLandCoord(cell), H3Helper.GetLandCoord(neighbor)), 0.001f);
    }
}
