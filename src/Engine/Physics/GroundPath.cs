using System.Numerics;

namespace PawBrawl.Engine.Physics;

public enum EPathState { None, Searching, Found, Failed }

/// <summary>A way over the ground. One is kept by each walker and used again for every search.</summary>
public sealed class GroundPath
{
    internal readonly List<Vector3> Points = [];

    /// <summary>While a new way is searched for, the old corners stay.</summary>
    public EPathState State { get; internal set; }

    /// <summary>Both ends stand on the ground, and nothing leads from one to the other.</summary>
    public bool IsCutOff { get; internal set; }

    /// <summary>Places on the ground at which to turn; the last is the goal.</summary>
    public IReadOnlyList<Vector3> Corners => Points;

    internal Vector3 From { get; set; }
    internal Vector3 To { get; set; }
}
