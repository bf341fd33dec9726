using System.Numerics;
using PawBrawl.Engine.Graphics.Pictures;

namespace PawBrawl.Services.Pictures;

/// <summary>Moves the scale of an object into its mesh, a quad in the x-z plane. Waits for its first user.</summary>
public static class MeshScaler
{
    public const float c_DefaultVertexDecal = .5f;

    /// <summary>The quad's vertices in their order; bottom is -z.</summary>
    public enum EVertex { BottomLeft, BottomRight, TopLeft, TopRight }

    /// <summary>It looks the same afterwards, at scale 1.</summary>
    public static void AdaptTransformScaleToMesh(SceneObject transform)
    {
        var scale = transform.LocalScale;
        if (Vector3.DistanceSquared(scale, Vector3.One) < 1e-10f) return;
        transform.LocalScale = Vector3.One;
        ScaleMesh(transform, scale);
    }

    public static void ScaleMesh(SceneObject transform, Vector3 scale)
    {
        if (transform.Get<PictureRenderer>() is { Mesh: var mesh }) ScaleMesh(mesh, scale);
        else TQLog.Error($"MeshScaler :: ScaleMesh -> {transform.Name} has no meshfilter attached");
    }

    /// <summary>An axis whose scale is nearly 1 stays as it is.</summary>
    public static void ScaleMesh(PictureMesh? mesh, Vector3 scale)
    {
        if (!mesh.IsValid("MeshScale.ScaleMesh.mesh") || mesh.Vertices.Length < 4) return;
        var (x, z) = (HalfSide(scale.X), HalfSide(scale.Z));
        for (var vertex = EVertex.BottomLeft; vertex <= EVertex.TopRight; vertex++)
        {
            ref var place = ref mesh.Vertices[(int)vertex];
            if (x != null) place.X = vertex is EVertex.BottomLeft or EVertex.TopLeft ? -x.Value : x.Value;
            if (z != null) place.Z = vertex is EVertex.BottomLeft or EVertex.BottomRight ? -z.Value : z.Value;
        }
        mesh.RecalculateBounds();
    }

    static float? HalfSide(float scale) => Matht.MoreOrLessEquals((scale - 1) * c_DefaultVertexDecal, 0) ? null : scale * c_DefaultVertexDecal;
}
