using System.Numerics;
using System.Runtime.InteropServices;
using Jitter2.Collision.Shapes;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace PawBrawl.Engine.Physics;

/// <summary>
/// Ground or scenery of triangles. It stands still and is solid from the front only, where its corners run counter-clockwise.
/// Boxes cost half as much.
/// </summary>
public sealed class MeshCollider : Collider
{
    List<Vector3> m_Points = [];
    List<int> m_Triangles = [];

    public List<Vector3> Points
    {
        get => m_Points;
        set
        {
            m_Points = value;
            Rebuild();
        }
    }

    /// <summary>Three indices of points for each.</summary>
    public List<int> Triangles
    {
        get => m_Triangles;
        set
        {
            m_Triangles = value;
            Rebuild();
        }
    }

    internal override void AddShapes(JitterBody body, Vector3 scale)
    {
        if (m_Triangles.Count < 3 || m_Points.Count < 3) return;
        var points = m_Points.ConvertAll(p => (p * scale).ToJitter());
        var mesh = new TriangleMesh(CollectionsMarshal.AsSpan(points), CollectionsMarshal.AsSpan(m_Triangles), ignoreDegenerated: true);
        foreach (var triangle in TriangleShape.CreateAllShapes(mesh)) AddShape(body, triangle);
    }
}
