/*
 * Tests how segments, circles, parallelograms, triangles, boxes and points lie to one another, and
 * finds crossings and nearest places. The segment, circle and parallelogram tests are worked out
 * in a plane; their XY, XZ and YZ forms drop an axis, call the plane form and turn found points
 * back into Vector3. The segment test for space joins two such views. Determinant carries the
 * side, triangle and parallelogram tests, since its sign tells on which side of a direction a
 * point lies. No state is kept, and a crossing point counts only when the result reports a hit.
 */
using System.Numerics;

namespace PawBrawl.Framework.Maths;

public static partial class Matht
{
    /// <summary>
    /// Parallel is narrower than it sounds: it is given for segments that pass the range checks but
    /// have too small a determinant, such as two overlapping on one line. Exactly parallel segments
    /// lying side by side give DontIntersect.
    /// </summary>
    public enum EResult { DontIntersect, Intersect, Parallel }

    /// <param name="p">How nearly parallel counts as parallel.</param>
    public static EResult SegmentsIntersect(Vector2 seg1Start, Vector2 seg1End, Vector2 seg2Start, Vector2 seg2End, float p, out Vector2 intersect)
    {
        // Stays zero for both DontIntersect and Parallel, so the result has to be looked at first.
        intersect = default;
        // b runs backward along the second segment. That turns the meeting of the two into a * t +
        // b * s = -c, which the three determinants below solve.
        var (a, b, c) = (seg1End - seg1Start, seg2Start - seg2End, seg1Start - seg2Start);
        // Rejects segments whose bounding boxes do not touch. It is more than a shortcut: two
        // segments on one line with a gap between them have d = e = 0 and would otherwise pass as
        // Parallel.
        if (Apart(seg1Start.X, seg1End.X, seg2Start.X, seg2End.X) || Apart(seg1Start.Y, seg1End.Y, seg2Start.Y, seg2End.Y)) return EResult.DontIntersect;
        // The common divisor: d / f is the share along the first segment, e / f along the second.
        // For (0,0)-(4,4) and (0,4)-(4,0), f is -32 and d and e are -16, so both shares are 0.5
        // and the crossing is (2,2).
        float f = a.Y * b.X - a.X * b.Y;
        float d = b.Y * c.X - b.X * c.Y;
        float e = a.X * c.Y - a.Y * c.X;
        // Checks that both shares lie in 0 to 1 before anything is divided; the comparisons flip
        // when f is negative. With f = 0, only d = e = 0 gets through, which means one common
        // line. Ends count as touching.
        if (f > 0 ? d < 0 || d > f || e < 0 || e > f : d > 0 || d < f || e > 0 || e < f) return EResult.DontIntersect;
        // Keeps a tiny f away from the division below, so p must be above 0. f grows with the
        // lengths of both segments, so the same p is stricter on angle for long ones.
        if (MathF.Abs(f) < p) return EResult.Parallel;
        intersect = seg1Start + a * (d / f);
        return EResult.Intersect;

        static bool Apart(float a1, float a2, float b1, float b2) => Math.Max(a1, a2) < Math.Min(b1, b2) || Math.Max(b1, b2) < Math.Min(a1, a2);
    }

    public static EResult SegmentsIntersect(float seg1StartX, float seg1StartY, float seg1EndX, float seg1EndY, float seg2StartX, float seg2StartY, float seg2EndX, float seg2EndY, float p, out float x, out float y)
    {
        // The last point names its type because a bare new(...) would fit the Vector3 form as well
        // and leave the call ambiguous.
        var result = SegmentsIntersect(new(seg1StartX, seg1StartY), new(seg1EndX, seg1EndY), new(seg2StartX, seg2StartY), new Vector2(seg2EndX, seg2EndY), p, out var point);
        (x, y) = (point.X, point.Y);
        return result;
    }

    public static EResult SegmentsIntersectXY(Vector3 seg1Start, Vector3 seg1End, Vector3 seg2Start, Vector3 seg2End, float p, out Vector3 intersect)
    {
        var result = SegmentsIntersect(seg1Start.XY(), seg1End.XY(), seg2Start.XY(), seg2End.XY(), p, out var point);
        intersect = point.ToVector3XY();
        return result;
    }

    public static EResult SegmentsIntersectXZ(Vector3 seg1Start, Vector3 seg1End, Vector3 seg2Start, Vector3 seg2End, float p, out Vector3 intersect)
    {
        var result = SegmentsIntersect(seg1Start.XZ(), seg1End.XZ(), seg2Start.XZ(), seg2End.XZ(), p, out var point);
        intersect = point.ToVector3XZ();
        return result;
    }

    public static EResult SegmentsIntersectYZ(Vector3 seg1Start, Vector3 seg1End, Vector3 seg2Start, Vector3 seg2End, float p, out Vector3 intersect)
    {
        var result = SegmentsIntersect(seg1Start.YZ(), seg1End.YZ(), seg2Start.YZ(), seg2End.YZ(), p, out var point);
        intersect = point.ToVector3YZ();
        return result;
    }

    /// <summary>Looks from the front and from above, and takes what either sees.</summary>
    public static EResult SegmentsIntersect(Vector3 seg1Start, Vector3 seg1End, Vector3 seg2Start, Vector3 seg2End, float p, out Vector3 intersect)
    {
        // Each view drops one axis, so a hit means that the segments cross in that view, not that
        // they meet in space.
        var front = SegmentsIntersectXY(seg1Start, seg1End, seg2Start, seg2End, p, out intersect);
        var above = SegmentsIntersectXZ(seg1Start, seg1End, seg2Start, seg2End, p, out var fromAbove);
        if (front == EResult.Intersect)
        {
            // The front view knows nothing of depth, so Z is taken from above when that view has a
            // crossing too.
            if (above == EResult.Intersect) intersect.Z = fromAbove.Z;
            return front;
        }
        // A clear miss in front outweighs Parallel from above. In the remaining cases the view
        // from above decides: two segments at the same height fall on one line in front, and only
        // from above can their crossing be seen.
        if (front == EResult.DontIntersect && above == EResult.Parallel) return front;
        intersect = fromAbove;
        return above;
    }

    /// <summary>Whether a circle touches the whole line through two points, with the steps of the calculation.</summary>
    /// <param name="dr">The squared distance of the two points.</param>
    public static bool CircleSegmentIntersect(float cx, float cy, float r, float x1, float y1, float x2, float y2, out float dx, out float dy, out float dr, out float d, out float delta)
    {
        (dx, dy) = (x2 - x1, y2 - y1);
        dr = dx * dx + dy * dy;
        // Determinant of the two points as seen from the centre. Its size divided by the distance
        // of the points is how far the centre lies from the line.
        d = (x1 - cx) * (y2 - cy) - (y1 - cy) * (x2 - cx);
        // Compares the squared distance from centre to line with the squared radius, multiplied by
        // dr to avoid dividing. With the centre at 0, r = 5 and the points (-1,3) and (1,3): dr =
        // 4, d = -6, delta = 100 - 36 = 64, a hit. Zero is a line that just touches.
        delta = r * r * dr - d * d;
        return delta >= 0;
    }

    public static bool CircleSegmentIntersect(float cx, float cy, float r, float x1, float y1, float x2, float y2) =>
        CircleSegmentIntersect(cx, cy, r, x1, y1, x2, y2, out _, out _, out _, out _, out _);

    public static bool CircleSegmentIntersect(Vector2 center, float radius, Vector2 segStart, Vector2 segEnd) =>
        CircleSegmentIntersect(center.X, center.Y, radius, segStart.X, segStart.Y, segEnd.X, segEnd.Y);

    /// <summary>
    /// The points found lie on the endless line and may be beyond the segment's ends. The two given
    /// points must differ, since their squared distance is divided by.
    /// </summary>
    public static bool CircleSegmentIntersect(float cx, float cy, float r, float x1, float y1, float x2, float y2, out float i1x, out float i1y, out float i2x, out float i2y)
    {
        // A miss leaves these zeros in place.
        i1x = i1y = i2x = i2y = 0;
        if (!CircleSegmentIntersect(cx, cy, r, x1, y1, x2, y2, out float dx, out float dy, out float dr, out float d, out float delta)) return false;
        // Flipping dx together with taking the size of dy keeps the pair on the line and puts the
        // point with the greater y first. In the example of radius 5 above, s is 8 and the points
        // are (4,3) and (-4,3). A line that just touches gives the same point twice.
        float s = MathF.Sqrt(delta), sideways = (dy < 0 ? -dx : dx) * s, along = MathF.Abs(dy) * s;
        (i1x, i1y) = (cx + (d * dy + sideways) / dr, cy + (-d * dx + along) / dr);
        (i2x, i2y) = (cx + (d * dy - sideways) / dr, cy + (-d * dx - along) / dr);
        return true;
    }

    public static bool CircleSegmentIntersect(Vector2 center, float radius, Vector2 segStart, Vector2 segEnd, out Vector2 inter1, out Vector2 inter2)
    {
        bool touches = CircleSegmentIntersect(center.X, center.Y, radius, segStart.X, segStart.Y, segEnd.X, segEnd.Y, out float x1, out float y1, out float x2, out float y2);
        (inter1, inter2) = (new(x1, y1), new(x2, y2));
        return touches;
    }

    public static bool CircleSegmentIntersectXY(Vector3 center, float radius, Vector3 segStart, Vector3 segEnd) => CircleSegmentIntersect(center.XY(), radius, segStart.XY(), segEnd.XY());
    public static bool CircleSegmentIntersectXZ(Vector3 center, float radius, Vector3 segStart, Vector3 segEnd) => CircleSegmentIntersect(center.XZ(), radius, segStart.XZ(), segEnd.XZ());

    public static bool CircleSegmentIntersectXY(Vector3 center, float radius, Vector3 segStart, Vector3 segEnd, out Vector3 inter1, out Vector3 inter2)
    {
        bool touches = CircleSegmentIntersect(center.XY(), radius, segStart.XY(), segEnd.XY(), out var a, out var b);
        (inter1, inter2) = (a.ToVector3XY(), b.ToVector3XY());
        return touches;
    }

    public static bool CircleSegmentIntersectXZ(Vector3 center, float radius, Vector3 segStart, Vector3 segEnd, out Vector3 inter1, out Vector3 inter2)
    {
        bool touches = CircleSegmentIntersect(center.XZ(), radius, segStart.XZ(), segEnd.XZ(), out var a, out var b);
        (inter1, inter2) = (a.ToVector3XZ(), b.ToVector3XZ());
        return touches;
    }

    /// <summary>Whether a point lies between the corner P and the edges from it to Q and R, borders included.</summary>
    public static bool ParallelogramContainsPoint(Vector2 P, Vector2 Q, Vector2 R, Vector2 A)
    {
        var (q, r, a) = (Q - P, R - P, A - P);
        // Dividing by the signed determinant makes the order of Q and R irrelevant. With P, Q and
        // R on one line it is infinite, the shares become infinite or NaN, and the answer is
        // false.
        float inv = 1 / Determinant(q, r);
        // u is the share of the way toward R and v toward Q. For P (0,0), Q (4,0), R (0,2) and A
        // (1,1) the determinant is 8, so u = 4 / 8 and v = 2 / 8: inside.
        float u = inv * Determinant(q, a), v = inv * Determinant(a, r);
        return u is >= 0 and <= 1 && v is >= 0 and <= 1;
    }

    public static bool ParallelogramContainsPoint(float Px, float Py, float Qx, float Qy, float Rx, float Ry, float x, float y) =>
        ParallelogramContainsPoint(new(Px, Py), new(Qx, Qy), new(Rx, Ry), new(x, y));

    public static bool ParallelogramContainsPointXY(Vector3 P, Vector3 Q, Vector3 R, Vector3 A) => ParallelogramContainsPoint(P.XY(), Q.XY(), R.XY(), A.XY());
    public static bool ParallelogramContainsPointXZ(Vector3 P, Vector3 Q, Vector3 R, Vector3 A) => ParallelogramContainsPoint(P.XZ(), Q.XZ(), R.XZ(), A.XZ());

    /// <summary>Edges count as inside; a triangle without any size contains nothing.</summary>
    public static bool IsInTriangle(Vector2 point, Vector2 vertexA, Vector2 vertexB, Vector2 vertexC)
    {
        float a = Sides(vertexA, vertexB, vertexC), b = Sides(vertexC, vertexA, vertexB), c = Sides(vertexC, vertexB, vertexA);
        // Each product is negative when the point and the opposite corner lie on different sides
        // of an edge, so either winding works. All three are zero only for corners on one line, as
        // no point lies on all three edges of a real triangle.
        return (a != 0 || b != 0 || c != 0) && a >= 0 && b >= 0 && c >= 0;

        float Sides(Vector2 from, Vector2 to, Vector2 opposite) => Determinant(to - from, point - from) * Determinant(to - from, opposite - from);
    }

    /// <summary>Positive when p lies left of the way from a to b, with y pointing up.</summary>
    public static float IsInLeftSide(Vector2 a, Vector2 b, Vector2 p) => Determinant(b - a, p - a);

    /// <summary>
    /// Positive when the second direction is counterclockwise from the first with y pointing up,
    /// zero when they are parallel; (1,0) and (0,1) give 1.
    /// </summary>
    public static float Determinant(float x1, float y1, float x2, float y2) => x1 * y2 - y1 * x2;
    public static float Determinant(Vector2 a, Vector2 b) => Determinant(a.X, a.Y, b.X, b.Y);

    /// <summary>
    /// Zero counts as positive: 0 and 5 agree, 0 and -1 do not.
    /// </summary>
    public static bool IsSameSign(float a, float b) => a >= 0 == b >= 0;

    /// <summary>Whether v less p lies in the box with the corners c1 and c2.</summary>
    public static bool IsBetween(Vector3 v, Vector3 c1, Vector3 c2, float p)
    {
        v -= new Vector3(p);
        // The var patterns always match and only name the sorted corners, so c1 and c2 may come in
        // any order. Clamping leaves v unchanged just when it is inside, borders included.
        return Vector3.Min(c1, c2) is var low && Vector3.Max(c1, c2) is var high && Vector3.Clamp(v, low, high) == v;
    }

    /// <summary>Moves a point that lies outside toward the middle, onto the border.</summary>
    public static Vector2 ClipToRect(Vector2 point, Engine.Interface.Rect area)
    {
        var center = new Vector2(area.X + area.Width / 2, area.Y + area.Height / 2);
        // The point slides along its line to the centre until it meets the upper or lower border.
        // In a 10 by 10 area at 0, (25,15) becomes (15,10).
        if (point.Y < area.Y || point.Y > area.Y + area.Height)
        {
            float side = point.Y >= area.Y ? 1 : -1;
            point = new(center.X + area.Height / 2 * ((point.X - center.X) / (point.Y - center.Y)) * side, side < 0 ? area.Y : area.Y + area.Height);
        }
        // Works on the result of the first step, which may still be too far sideways: (15,10) goes
        // on to (10,7.5). This moves it nearer the centre, so the height stays within the borders.
        if (point.X < area.X || point.X > area.X + area.Width)
        {
            float side = point.X >= area.X ? 1 : -1;
            point = new(side < 0 ? area.X : area.X + area.Width, center.Y + area.Width / 2 * ((point.Y - center.Y) / (point.X - center.X)) * side);
        }
        return point;
    }

    /// <summary>Of the line through two points: y = a x + b.</summary>
    public static void GetLineEquationCoef(Vector2 pointA, Vector2 pointB, out float a, out float b)
    {
        // The points need different X, as an upright line has no such equation. (1,3) and (3,7)
        // give a = 2 and b = 1.
        a = (pointB.Y - pointA.Y) / (pointB.X - pointA.X);
        b = pointA.Y - pointA.X * a;
    }

    /// <summary>Squared distance from a point to a segment.</summary>
    /// <param name="inSeg">The nearest place is no end of the segment.</param>
    /// <param name="ratio">Where it lies, 0 to 1.</param>
    public static float GetSqrDistance(Vector3 segStart, Vector3 segEnd, Vector3 point, out bool inSeg, out float ratio, out Vector3 projection)
    {
        var along = segEnd - segStart;
        float length = along.LengthSquared();
        // A segment without length gets -1, which makes inSeg false and, after the clamp, the
        // start the nearest place.
        ratio = length < float.Epsilon ? -1 : Vector3.Dot(along, point - segStart) / length;
        // Has to come before the clamp, after which everything would count as inside. A ratio of
        // exactly 0 or 1 still counts. For (0,0,0)-(10,0,0) and the point (12,3,0) it is 1.2, so
        // inSeg is false, the projection is the end and the result 4 + 9 = 13.
        inSeg = ratio is >= 0 and <= 1;
        ratio = Math.Clamp(ratio, 0, 1);
        // Takes the end itself at 1, free of rounding from the sum.
        projection = ratio == 1 ? segEnd : segStart + along * ratio;
        return Vector3.DistanceSquared(point, projection);
    }

    public static float GetDistance(Vector3 segStart, Vector3 segEnd, Vector3 point, out bool inSeg, out float ratio, out Vector3 projection) =>
        MathF.Sqrt(GetSqrDistance(segStart, segEnd, point, out inSeg, out ratio, out projection));

    public static float SquareDist(float x1, float y1, float x2, float y2) => (x2 - x1) * (x2 - x1) + (y2 - y1) * (y2 - y1);
    public static float SquareDistXY(Vector3 from, Vector3 to) => SquareDist(from.X, from.Y, to.X, to.Y);
    public static float SquareDistXZ(Vector3 from, Vector3 to) => SquareDist(from.X, from.Z, to.X, to.Z);
    /// <summary>
    /// The limit is a squared distance and is itself excluded: for nearer than 3, pass 9.
    /// MoreOrLessEquals takes a plain distance instead and includes it.
    /// </summary>
    public static bool AreNearXY(Vector3 a, Vector3 b, float minSqrDist) => SquareDistXY(a, b) < minSqrDist;
    public static bool AreNearXZ(Vector3 a, Vector3 b, float minSqrDist) => SquareDistXZ(a, b) < minSqrDist;

    /// <summary>Whether two places are no further apart than that.</summary>
    public static bool MoreOrLessEquals(Vector3 u, Vector3 v, double delta = c_Tolerance) => Vector3.DistanceSquared(u, v) <= delta * delta;
}
