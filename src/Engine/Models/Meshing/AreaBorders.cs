/*
 * Builds a new surface in which each triangle belongs to one area. Cut asks the group for the area
 * of every point, copies triangles whose corners agree and divides the others, in three when one
 * corner stands alone and in six when all differ. The cuts lie at points that Crossing finds on
 * the edges and remembers for the neighbouring triangle.
 */
using System.Numerics;

namespace PawBrawl.Engine.Models.Meshing;

/// <summary>
/// Cuts triangles along the borders between areas of colour, so that a boot's edge is a clean line at any detail instead
/// of following whatever triangles happen to lie there.
/// </summary>
static class AreaBorders
{
    public static Surface Cut(Surface surface, ShapeGroup group)
    {
        // Covers the old points only; they keep their indices in the result, and points added
        // later have no entry here.
        var areaOf = new int[surface.Points.Count];
        var mixed = false;
        for (var i = 0; i < areaOf.Length; i++)
        {
            areaOf[i] = group.Area(surface.Points[i]);
            mixed |= areaOf[i] != areaOf[0];
        }
        var result = new Surface();
        result.Points.AddRange(surface.Points);
        var crossings = new Dictionary<(int, int), int>();
        for (var i = 0; i < surface.Corners.Count; i += 3)
        {
            int a = surface.Corners[i], b = surface.Corners[i + 1], c = surface.Corners[i + 2];
            if (!mixed || (areaOf[a] == areaOf[b] && areaOf[b] == areaOf[c])) result.Triangle(a, b, c, areaOf[a]);
            else if (areaOf[b] == areaOf[c]) Split(a, b, c);
            else if (areaOf[a] == areaOf[c]) Split(b, c, a);
            else if (areaOf[a] == areaOf[b]) Split(c, a, b);
            else SplitInThree(a, b, c);
        }
        return result;

        // Callers rotate the corners and never swap them, so the new triangles keep the old one's
        // winding.
        void Split(int alone, int b, int c)
        {
            int p = Crossing(alone, b), q = Crossing(alone, c);
            result.Triangle(alone, p, q, areaOf[alone]);
            result.Triangle(p, b, c, areaOf[b]);
            result.Triangle(p, c, q, areaOf[b]);
        }

        void SplitInThree(int a, int b, int c)
        {
            int ab = Crossing(a, b), bc = Crossing(b, c), ca = Crossing(c, a);
            var middle = Add((result.Points[ab] + result.Points[bc] + result.Points[ca]) / 3);
            result.Triangle(a, ab, middle, areaOf[a]);
            result.Triangle(a, middle, ca, areaOf[a]);
            result.Triangle(b, bc, middle, areaOf[b]);
            result.Triangle(b, middle, ab, areaOf[b]);
            result.Triangle(c, ca, middle, areaOf[c]);
            result.Triangle(c, middle, bc, areaOf[c]);
        }

        // The key is sorted, so both triangles at an edge get the same point, whichever way they
        // run along it, and no gap opens between them.
        int Crossing(int a, int b)
        {
            var key = a < b ? (a, b) : (b, a);
            if (crossings.TryGetValue(key, out var known)) return known;
            Vector3 here = result.Points[key.Item1], there = result.Points[key.Item2];
            var area = areaOf[key.Item1];
            // Six halvings leave 1/64 of the edge, and its middle is at most 1/128 from the change
            // found. Anything but the first end's area counts as the far side, also a third area
            // in between.
            for (var i = 0; i < 6; i++)
            {
                var middle = (here + there) / 2;
                if (group.Area(middle) == area) here = middle;
                else there = middle;
            }
            return crossings[key] = Add((here + there) / 2);
        }

        int Add(Vector3 point)
        {
            result.Points.Add(group.Snap(point, 1));
            return result.Points.Count - 1;
        }
    }
}
