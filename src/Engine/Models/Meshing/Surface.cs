using System.Numerics;

namespace PawBrawl.Engine.Models.Meshing;

/// <summary>A closed surface of triangles, each belonging to one area of colour.</summary>
sealed class Surface
{
    public List<Vector3> Points { get; } = [];
    public List<int> Corners { get; } = [];

    /// <summary>One entry a triangle.</summary>
    public List<int> Areas { get; } = [];

    public int TriangleCount => Corners.Count / 3;

    public void Triangle(int a, int b, int c, int area = 0)
    {
        Corners.Add(a);
        Corners.Add(b);
        Corners.Add(c);
        Areas.Add(area);
    }
}
