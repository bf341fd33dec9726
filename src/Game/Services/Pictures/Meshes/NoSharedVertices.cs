using System.Numerics;
using PawBrawl.Engine.Graphics.Pictures;

namespace PawBrawl.Services.Pictures;

/// <summary>
/// Gives every triangle of its object's mesh vertices of its own, once, so that light falls flat on each. Waits for its first
/// user.
/// </summary>
public class NoSharedVertices : TQBehaviour
{
    /// <summary>Without it all of the mesh has its mean normal.</summary>
    [Setting] bool m_PerFaceNormals = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        NoShared();
        Enabled = false;
    }

    public void NoShared()
    {
        if (Get<PictureRenderer>() is not { Mesh: { } mesh })
        {
            TQLog.Info("No mesh on the selected object");
            return;
        }
        var old = mesh.Triangles;
        Vector3[] vertices = [.. old.Select(index => mesh.Vertices[index])];
        (mesh.Vertices, mesh.Triangles) = (vertices, [.. Enumerable.Range(0, old.Length)]);
        (mesh.Uv, mesh.Uv2, mesh.Colors, mesh.Normals, mesh.Tangents) = (Spread(mesh.Uv, old), Spread(mesh.Uv2, old), Spread(mesh.Colors, old), Spread(mesh.Normals, old), Spread(mesh.Tangents, old));
        AdjustNormals(mesh, vertices);
        AdjustUV(mesh, vertices);
        mesh.RecalculateBounds();
    }

    protected virtual void AdjustNormals(PictureMesh mesh, Vector3[] vertices)
    {
        if (m_PerFaceNormals)
        {
            mesh.RecalculateNormals();
            return;
        }
        var sum = mesh.Normals.Aggregate(Vector3.Zero, Vector3.Add);
        Array.Fill(mesh.Normals, sum.Length() > 1e-5f ? Vector3.Normalize(sum) : Vector3.Zero);
    }

    /// <summary>For those who lay the picture anew. It lies as before otherwise.</summary>
    protected virtual void AdjustUV(PictureMesh mesh, Vector3[] vertices) { }

    static T[] Spread<T>(T[] values, int[] triangles) => values.Length == 0 ? values : [.. triangles.Select(index => values[index])];
}
