using System.Numerics;

namespace PawBrawl.Engine.Models.Meshing;

/// <summary>Corner shade: how much of the sky a point of the surface can see past the model's other parts.</summary>
sealed class Occlusion(ShapeGroup[] groups)
{
    static readonly float[] s_Heights = [.039f, .097f, .193f, .328f];

    public float Open(Vector3 point, Vector3 normal)
    {
        float closed = 0, weight = 1;
        foreach (var height in s_Heights)
        {
            closed += (height - MathF.Min(height, Distance(point + normal * height))) * weight / height;
            weight *= .72f;
        }
        return Math.Clamp(1 - closed * .42f, 0, 1);
    }

    float Distance(Vector3 point)
    {
        var distance = 1e3f;
        foreach (var group in groups)
            if (group.Shapes.Count > 0) distance = MathF.Min(distance, group.Distance(point));
        return distance;
    }
}
