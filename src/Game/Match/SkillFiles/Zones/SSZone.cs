using System.Numerics;

namespace PawBrawl.Match.SkillFiles;

/// <summary>The ground that a spell reaches: everything that lies in one of its shapes.</summary>
[Settings]
public sealed class SSZone
{
    public List<SSShape> Shapes { get; set; } = [];

    public bool IsInside(Vector3 position, Vector3 forward, Vector3 tested)
    {
        foreach (var shape in Shapes)
            if (shape.IsInside(position, forward, tested)) return true;
        return false;
    }

    public bool IsInsideAquisition(Vector3 position, Vector3 tested)
    {
        foreach (var shape in Shapes)
            if (shape.IsInsideAquisition(position, tested)) return true;
        return false;
    }

    /// <summary>0 without a shape.</summary>
    public float GetcircleBoxRadius()
    {
        float largest = 0;
        foreach (var shape in Shapes) largest = Math.Max(largest, shape.GetCircleBoxRadius());
        return largest;
    }
}
