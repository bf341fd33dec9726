using System.Numerics;
using PawBrawl.Data.Sheets.Exploration;

namespace PawBrawl.Match.Walking;

/// <summary>What a place is like: ground or water, how deep, how steep, how much air above, and how much somebody likes it.</summary>
public sealed class AWPosInfo
{
    public const float c_HighOfDetection = 30;
    const float c_Below = 5, c_AirAbove = 10, c_ShallowWater = 0.5f, c_DeepWater = 3, c_BottomlessWater = 100, c_SteepestSlope = 0.2f;

    public bool IsGround { get; private set; }
    public bool IsAerial { get; private set; }
    public bool IsShallowWater { get; private set; }
    public bool IsWater { get; private set; }
    public bool IsDeepWater { get; private set; }

    /// <summary>Too steep to stand on.</summary>
    public bool IsUnreachable { get; private set; }

    /// <summary>Free height above, up to 10.</summary>
    public float AerialHeight { get; private set; }

    /// <summary>Height of what one walks or swims on.</summary>
    public float SurfaceY { get; private set; } = -100;

    /// <summary>The place at that height.</summary>
    public Vector3 Position { get; private set; }
    public float DepthOfWater { get; private set; }

    /// <summary>0 is flat, 1 a wall.</summary>
    public float Slope { get; private set; }

    /// <summary>The last score asked for.</summary>
    public int Affinity { get; set; }

    public static AWPosInfo Detect(float x, float z) => Detect(x, 0, z);
    public static AWPosInfo Detect(float x, float y, float z) => Detect(new Vector3(x, y, z));

    public static AWPosInfo Detect(Vector3 position)
    {
        var info = new AWPosInfo();
        info.DetectEnvironnement(position);
        return info;
    }

    /// <summary>How much a character likes a place; 0 is out of its reach.</summary>
    public static int GetAffinity(Vector3 position, NavConfRSD navConf) => Detect(position).GetAffinityScore(navConf);
    public static bool IsReachable(Vector3 position, NavConfRSD navConf) => GetAffinity(position, navConf) > 0;

    /// <summary>Looks at another place, or again at the same.</summary>
    public void DetectEnvironnement(Vector3 position)
    {
        var above = position.Up(c_HighOfDetection);
        float length = c_HighOfDetection + c_Below;
        bool hasWater = Cast.Down(above, length, AWMask.Swimable, out var water), hasGround = Cast.Down(above, length, AWMask.Ground, out var ground);
        if (hasGround) SurfaceY = ground.Point.Y;
        if (hasWater) SurfaceY = Math.Max(SurfaceY, water.Point.Y);
        Position = position with { Y = SurfaceY };

        float depth = hasGround ? water.Point.Y - ground.Point.Y : c_BottomlessWater;
        IsWater = hasWater && depth > 0;
        IsShallowWater = IsWater && depth < c_ShallowWater;
        IsDeepWater = IsWater && depth > c_DeepWater;
        IsGround = hasGround && !IsWater;
        DepthOfWater = IsWater ? depth : 0;

        AerialHeight = Cast.Ray(position.Up(0.2f), Vector3.UnitY, c_AirAbove, AWMask.Ground, out var ceiling) ? ceiling.Distance : c_AirAbove;
        IsAerial = AerialHeight > 1.5f;
        Slope = IsGround ? 1 - Math.Abs(ground.Normal.Y) : 0;
        IsUnreachable = Slope > c_SteepestSlope;
    }

    public int GetAffinityScore(NavConfRSD navConf)
    {
        if (!navConf.AerialEnable && IsUnreachable) return Affinity = 0;
        int score = 0;
        if (IsAerial) score += navConf.AerialAffinity;
        if (IsWater) score += navConf.WaterAffinity;
        if (IsGround) score += navConf.GroundAffinity;
        if (IsShallowWater) score += navConf.ShallowWaterAffinity;
        if (IsDeepWater) score += navConf.DeepWaterAffinity;
        return Affinity = score;
    }
}
