using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Summoning;

/// <summary>Where buddies can come. The player's own program asks the same before he lets go.</summary>
public sealed partial class BuddyInvoker
{
    const int c_Around = 10;
    const float c_AroundRadius = 2, c_HordeRadius = 1, c_BesideGround = 1;

    /// <summary>Units between an avatar and the buddy it calls.</summary>
    public static float InvocationDistanceMax => PBGameplayRSD.Instance.BuddyInvocationDistanceMax;

    /// <summary>Near enough, not on forbidden ground, and with a way between the two: it would never come to its master.</summary>
    public static bool InvocationIsValide(VoduzNetworker voduzMaster, Vector3 point) =>
        Vector3.Distance(voduzMaster.Object.Position, point) <= InvocationDistanceMax && Landing.IsAllowed(point) && HasWay(voduzMaster.Object.Position, point);

    /// <summary>The ground at a place, or close to it where somebody stands there. None where nobody can stand.</summary>
    public static Vector3? DetectObstaclesOnSpawnPosition(Vector3 pos) =>
        GetFreePlaceAt(pos) is { } free && Cast.Down(free.Up(20), 30, AWMask.Invoker, out var ground) ? ground.Point : null;

    static Vector3? GetFreePlaceAt(Vector3 pos)
    {
        if (IsFree(pos)) return pos;
        for (int i = 0; i < c_Around; i++)
            if (OnCircle(pos, c_AroundRadius, i, c_Around) is var beside && IsFree(beside) && HasWay(pos, beside)) return beside;
        return null;
    }

    /// <summary>Not deeper than its feet: ponds have their stones below the ground.</summary>
    static bool IsFree(Vector3 pos) => !Cast.Down(pos.Up(90), 90, AWMask.SpawnObstacles);

    /// <summary>On the ground, wherever in the air somebody jumps or calls.</summary>
    static bool HasWay(Vector3 from, Vector3 to) => WalkableArea.Current.Live() is not { } area || area.AreJoined(Landing.OnGround(from), Landing.OnGround(to), c_BesideGround);

    /// <summary>Several of a kind come in a circle. Who finds no place stays away.</summary>
    static List<Vector3> GetPlaces(Vector3 around, int count)
    {
        var places = new List<Vector3>(count);
        for (int i = 0; i < count; i++)
        {
            var point = count > 1 ? OnCircle(around, c_HordeRadius, i, count) : around;
            if (HasWay(around, point) && DetectObstaclesOnSpawnPosition(point) is { } place) places.Add(place);
        }
        return places;
    }

    static Vector3 OnCircle(Vector3 center, float radius, int index, int count)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau / count * index);
        return center + new Vector3(cos, 0, sin) * radius;
    }
}
