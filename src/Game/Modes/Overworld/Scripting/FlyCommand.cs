using System.Globalization;
using System.Numerics;
using PawBrawl.Engine.Scripting;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Modes.Overworld.Landmarks;
using PawBrawl.Modes.Overworld.Lands;

namespace PawBrawl.Modes.Overworld.Scripting;

/// <summary>
/// On the map: begins at another place, or flies on from here as with the stick held, but faster: to the south of the nearest
/// boss, so that it stands before the camera, or over so many lands. A pentagon on the way is told with a star.
/// </summary>
sealed class FlyCommand : ScriptCommand
{
    const double c_Patience = 120;
    const float c_Step = 0.12f, c_BeforeBoss = 1.6f;

    readonly List<HexCell> m_Way = [];
    Func<Vector2?>? m_Next;
    double m_Latest;

    public override string Usage => "fly to LATITUDE LONGITUDE|boss|HEADING LANDS";

    static OverworldManager Map => OverworldManager.Instance.Live() ?? throw new InvalidOperationException("The map is not open.");
    static Vector2 Here => H3Helper.GPSToOverworldPos(Map.GPS.LastLatitude, Map.GPS.LastLongitude).XZ();

    public override void Begin(string[] args)
    {
        m_Latest = World.Clock.RealTime + c_Patience;
        m_Way.Clear();
        m_Next = null;
        if (args[0] == "to") Map.GPS.ForceGPSLocalisation(double.Parse(args[1], CultureInfo.InvariantCulture), double.Parse(args[2], CultureInfo.InvariantCulture));
        else if (args[0] == "boss")
        {
            OverworldRaidBoss? boss = null;
            m_Next = () =>
            {
                // They come when the lands are known.
                if (boss == null) boss = (RaidBossSpawner.Instance.Live()?.Bosses ?? []).Where(IsFreeBefore).MinBy(static boss => Vector2.Distance(boss.Object.Position.XZ(), Here));
                return boss == null ? null : Shorten(Before(boss) - Here);
            };
        }
        else
        {
            var (direction, lands) = (H3Helper.CompasToOverworldDir(Number(args[0])).XZ() * c_Step, Number(args[1]));
            m_Next = () => m_Way.Count <= lands ? direction : Vector2.Zero;
        }
    }

    public override bool IsDone()
    {
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException("The ship did not arrive.");
        var map = Map;
        if (m_Way.Count == 0 || m_Way[^1] != map.CurrentLocationLandIdx) m_Way.Add(map.CurrentLocationLandIdx!.Value);
        if ((m_Next == null ? Vector2.Zero : m_Next()) is not { } step) return false;
        if (step.Length() > 0.001f)
        {
            map.GPS.AddGPSOffset(H3Helper.SceneDirToGeoDir(step, map.GPS.LastLatitude, map.GPS.LastLongitude));
            return false;
        }
        Console.WriteLine($"Flown over {string.Join(' ', m_Way.Select(static cell => cell + (cell.IsPentagon ? "*" : "")))} to {map.GPS.LastLatitude:0.00} {map.GPS.LastLongitude:0.00}");
        return true;
    }

    static Vector2 Before(OverworldRaidBoss boss) => boss.Object.Position.XZ() - H3Helper.CompasToOverworldUp().XZ() * c_BeforeBoss;

    /// <summary>Where the ship would stop over another boss, keys would mean that one.</summary>
    static bool IsFreeBefore(OverworldRaidBoss boss) => !RaidBossSpawner.Instance!.Bosses.Any(other => other != null && Vector2.Distance(other.Object.Position.XZ(), Before(boss)) < c_BeforeBoss / 2);

    static Vector2 Shorten(Vector2 way) => way.Length() > c_Step ? way * (c_Step / way.Length()) : way;
}
