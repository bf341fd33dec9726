/*
 * Binds a point to one or two bones by comparing its distances to their added shapes, with a soft
 * change from one bone to the other where they are about equally near.
 */
using System.Numerics;
using PawBrawl.Engine.Models.Shapes;

namespace PawBrawl.Engine.Models.Meshing;

static class BoneWeights
{
    const float c_Soft = .03f;

    /// <summary>The two bones whose shapes are nearest, and the first one's weight. W is left for the gloss.</summary>
    public static Vector4 At(ShapeGroup group, Vector3 point, int bones)
    {
        // A bone without added shapes stays at 9, too far to pull on a point near another bone.
        Span<float> distances = stackalloc float[bones];
        distances.Fill(9);
        foreach (var shape in group.Shapes)
            if (shape.Use == EShapeUse.Add) distances[shape.Bone] = MathF.Min(distances[shape.Bone], shape.Distance(point));
        int first = 0, second = -1;
        for (var i = 1; i < bones; i++) if (distances[i] < distances[first]) first = i;
        for (var i = 0; i < bones; i++)
            if (i != first && (second < 0 || distances[i] < distances[second])) second = i;
        if (second < 0) return new(first, first, 1, 0);
        // Equal distances give .5, a lead of .03 gives about .73. From a lead of about .10 the
        // weight passes .97 and the second bone is dropped.
        var weight = 1 / (1 + MathF.Exp((distances[first] - distances[second]) / c_Soft));
        return weight > .97f ? new(first, first, 1, 0) : new(first, second, weight, 0);
    }
}
