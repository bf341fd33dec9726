/*
 * Checks the geometry, angle, rounding, random number, pair and grid helpers against values worked
 * out by hand. Matht is imported statically, so its functions appear here without a class name.
 * The test game of each test collects the errors that the helpers report, and TakeErrors hands
 * them over for counting. Lehmer keeps its seed and seed stack in static state, so the calls in
 * its test depend on their order. Near compares results that carry float error, and plain Equal
 * those that must match exactly.
 */
using System.Numerics;
using static PawBrawl.Framework.Maths.Matht;

namespace PawBrawl.Game.Tests.Framework;

public sealed class MathsTests : IDisposable
{
    readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    /// <summary>
    /// Overlapping segments on one line count as Parallel, while parallel ones half a unit apart
    /// count as DontIntersect; both leave the point at 0, 0. In the last case y = x / 3 meets x = 3
    /// - t, y = 5t at t = 3/16, which gives 2.8125 and 0.9375.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 2, 2, 0, 2, 2, 0, EResult.Intersect, 1, 1)]
    [InlineData(0, 0, 2, 0, 1, 0, 3, 0, EResult.Parallel, 0, 0)]
    [InlineData(0, 0, 2, 0, 1, 0.5, 3, 0.5, EResult.DontIntersect, 0, 0)]
    [InlineData(0, 0, 1, 1, 5, 5, 6, 7, EResult.DontIntersect, 0, 0)]
    [InlineData(0, 0, 3, 1, 3, 0, 2, 5, EResult.Intersect, 2.8125, 0.9375)]
    public void Segments_meet_where_they_cross(float x1, float y1, float x2, float y2, float x3, float y3, float x4, float y4, EResult result, float x, float y)
    {
        Assert.Equal(result, SegmentsIntersect(x1, y1, x2, y2, x3, y3, x4, y4, 0.0001f, out float atX, out float atY));
        Assert.Equal(new Vector2(x, y), new Vector2(atX, atY));
    }

    [Fact]
    public void Circles_triangles_and_boxes_know_what_is_inside()
    {
        Assert.True(CircleSegmentIntersect(Vector2.Zero, 1, new(-2, 0), new(2, 0), out var a, out var b));
        // The crossing nearer the segment's end comes first.
        Assert.Equal((new Vector2(1, 0), new Vector2(-1, 0)), (a, b));
        Assert.False(CircleSegmentIntersect(0, 0, 1, 5, -1, 5, 1));
        // The answer holds for the endless line through both points: x = 0.5 cuts the unit circle
        // although the points lie at y 5 and 6.
        Assert.True(CircleSegmentIntersect(0, 0, 1, 0.5f, 5, 0.5f, 6));
        // A point on an edge is inside, yet a triangle shrunk to one point does not even contain
        // that point.
        Assert.True(IsInTriangle(new(1, 0), new(0, 0), new(2, 0), new(0, 2)));
        Assert.False(IsInTriangle(new(2, 2), new(0, 0), new(2, 0), new(0, 2)));
        Assert.False(IsInTriangle(Vector2.One, Vector2.One, Vector2.One, Vector2.One));
        Assert.True(ParallelogramContainsPoint(0, 0, 2, 0, 1, 2, 1, 1));
        Assert.False(ParallelogramContainsPoint(0, 0, 2, 0, 1, 2, 0, 1));
        Assert.Equal(new(1, 0.5f), ClipToRect(new(3, 0.5f), new(0, 0, 1, 1)));
        // The point (1, 1, 0) falls on (1, 0, 0), a quarter of the way along a segment of length
        // 4.
        Assert.Equal(1, GetDistance(Vector3.Zero, Vector3.UnitX * 4, new(1, 1, 0), out bool inSeg, out float ratio, out var projection));
        Assert.Equal((true, 0.25f, Vector3.UnitX), (inSeg, ratio, projection));
    }

    [Fact]
    public void Headings_and_turns_agree()
    {
        Near(-MathF.PI / 2, GetRotationRad(new(0, -1)));
        // With neither x nor z there is no direction to measure, and the result is a quarter turn.
        Near(MathF.PI / 2, GetRotationRadXZ(new(0, 5, 0)));
        Near(Vector3.UnitX, RotateRadXZ(Vector3.UnitZ, MathF.PI / 2));
        Near(70, GetRotationDegXZ(70f.ToDegVector3XZ()));
        // The flat form counts within a full circle, so X to Y is 270, while the form with an axis
        // gives a signed -90.
        Near(270, ComputeOrientedAngle(Vector2.UnitX, Vector2.UnitY));
        Near(-90, ComputeOrientedAngle(Vector3.UnitX, Vector3.UnitY, -Vector3.UnitZ));
        // Smoothing takes the short way over the wrap: halfway from 350 to 10 is 0, not 180.
        Near(0, SmoothAngle(350, 10, 0.5f));
        Near(180, SmoothAngle(0, 180, 1));
        float angle = -30;
        LimitAngleRange360(ref angle);
        Near(330, angle);
    }

    /// <summary>
    /// Roots come in ascending order even when a is negative. With a = 0 the equation is linear, 2x
    /// - 4 = 0, and its one root fills both outputs. NaN can be expected here because tuples
    /// compare with Equals, which takes NaN as equal to itself.
    /// </summary>
    [Theory]
    [InlineData(1, -3, 2, EQuadraticPolynomialResult.TwoRoots, 1, 2)]
    [InlineData(-1, 3, -2, EQuadraticPolynomialResult.TwoRoots, 1, 2)]
    [InlineData(1, 2, 1, EQuadraticPolynomialResult.OneRoot, -1, -1)]
    [InlineData(0, 2, -4, EQuadraticPolynomialResult.OneRoot, 2, 2)]
    [InlineData(0, 0, 0, EQuadraticPolynomialResult.InfiniteNumberOfRoots, 0, 0)]
    [InlineData(0, 0, 1, EQuadraticPolynomialResult.InvalidPolynomial, float.NaN, float.NaN)]
    [InlineData(1, 0, 1, EQuadraticPolynomialResult.NoRoot, float.NaN, float.NaN)]
    public void Roots_are_found(float a, float b, float c, EQuadraticPolynomialResult result, float x1, float x2) =>
        Assert.Equal((result, x1, x2), (SolveQuadraticPolynomialRoots(a, b, c, out float r1, out float r2), r1, r2));

    [Fact]
    public void Ratings_rounding_and_ways_between_values()
    {
        // The expected score at 200 points ahead is about 0.76, so a win is worth 32 * 0.24 = 7.69
        // and a loss -24.31. Both are rounded down, to 7 and -25.
        Assert.Equal((7, -25, 0), (EloRateAddition(1600, 1400, EEloGameResult.Win, 32), EloRateAddition(1600, 1400, EEloGameResult.Lose, 32), EloRateAddition(1500, 1500, EEloGameResult.Tie, 32)));
        // The two differ on the half: RoundToInt moves 2.5 away from zero, RoundDownToInt gives 2
        // but still turns 2.6 into 3.
        Assert.Equal((3, -3, 2, -2, 3), (RoundToInt(2.5f), RoundToInt(-2.5f), RoundDownToInt(2.5f), RoundDownToInt(-2.5f), RoundDownToInt(2.6f)));
        Assert.Equal((1, 8, 1024), (SupOrEgalPow2(0), SupOrEgalPow2(5), SupOrEgalPow2(1024)));
        // 1 + 4 wraps to 0 in a ring of 5 and -1 wraps to 4; a negative count gives 0.
        Assert.Equal((0, 4, 0), (AdjustIdx(1, 4, 5), AdjustIdx(-1, 0, 5), AdjustIdx(3, 3, -1)));
        // A range without width gives 0 instead of a division by zero.
        Assert.Equal((0.5f, 0), (GetMu(-50, 50, 0), GetMu(5, 5, 3)));
        Near(0.5f, Slerp(0, 1, 0.5f));
        Near(2, Cerp(0, 1, 3, 4, 0.5f));
    }

    [Fact]
    public void Random_numbers_replay_from_their_seeds()
    {
        Lehmer.Seed = 1;
        // Each value is the last one times 48271 modulo 2^31 - 1: 48271 squared is 2330089441,
        // which leaves 182605794.
        Assert.Equal((48271, 182605794, 1291394886), (Lehmer.IntValue, Lehmer.IntValue, Lehmer.IntValue));
        Lehmer.PushSeed();
        int next = Lehmer.Range(0, 1000);
        Lehmer.PopStack();
        Assert.Equal(next, Lehmer.Range(0, 1000));
        // A seed of zero would stay zero under multiplication, and the stack is empty again after
        // the pop above; each reports one error.
        Lehmer.Seed = 0;
        Lehmer.PopStack();
        Assert.Equal(2, m_Game.TakeErrors().Count);
        Rand.SetSeed(521288629, 362436069);
        Near(0.5152366f, Rand.GetRandomNumber());
        Near(0.1418162f, Rand.GetRandomNumber());
    }

    [Fact]
    public void A_bag_gives_each_value_as_often_as_it_was_put_in()
    {
        var bag = new IntBufferedRandom();
        bag.AddGaussianValueRange(0, 5);
        // SourceCount is 202, the sum of the weights, so these draws empty the bag exactly once
        // and the counts are certain despite the random order.
        var drawn = Enumerable.Range(0, bag.SourceCount).Select(_ => bag.DrawValue()).GroupBy(v => v).OrderBy(g => g.Key);
        Assert.Equal([1, 50, 100, 50, 1], drawn.Select(g => g.Count()));
        bag.Clear(clearSourceValues: true);
        Assert.Equal(0, bag.DrawValue());
        Assert.Single(m_Game.TakeErrors());
    }

    [Fact]
    public void Pairs_are_compared_by_what_they_hold()
    {
        // The hash codes are pinned as numbers, so a change of formula shows up here.
        Assert.Equal((131071, 224005), (new Pair<int, int>(1, 2).GetHashCode(), new Triple<int, int, int>(5, 7, 0).GetHashCode()));
        Assert.True(new IntPair(1, 2) == new Pair<int, int>(1, 2) && new Pair<int, int>(1, 2) == new IntPair(1, 2) && new Pair<float, int>(float.NaN, 1) == new Pair<float, int>(float.NaN, 1));
        Assert.Equal("(11, 22)", (new IntPair(1, 2) + new IntPair(10, 20)).ToString());
        // 2.5 becomes 2 here, unlike in RoundToInt, which gives 3.
        Assert.Equal(new IntPair(2, -4), new Vector2(2.5f, -3.5f).ToIntPair());
    }

    [Fact]
    public void A_grid_walks_its_parts_in_order()
    {
        var grid = new TQGrid<string>();
        // Setup returns true for a width of 0 and false for the 4 by 3 that the rest of the test
        // uses.
        Assert.True(grid.Setup(0, 5));
        Assert.False(grid.Setup(4, 3, logError: true));
        // Each cell holds its column and row as text: index 9 is column 1, row 2, so "12".
        for (int i = 0; i < 12; i++) grid.SetElement($"{i % 4}{i / 4}", i);
        Assert.Equal("11 12 21 22", Walk(p => grid.SquareProcess(2, 2, 1, p))[..11]);
        // The row is walked first and then the column, so the crossing cell 12 comes up twice.
        Assert.Equal("02 12 22 32 10 11 12", Walk(p => grid.CrossProcess(1, 2, p)));
        Assert.Equal("00 01 10 11", Walk(p => grid.CircleProcess(0, 1, p), 6));
        Assert.Equal("00 01 10 11 20 21", Walk(p => grid.SquareProcess(0, 0, 3, 2, p)));
        Assert.True(grid.GetCircle(9, 1, out var circle));
        // The array keeps all nine places although row 3 lies outside the grid.
        Assert.Equal(9, circle!.Length);
        Assert.False(grid.GetElement(4, 0, out _));
        Assert.True(grid.SetElement(null, 1, 1));
        // The empty cell at 1, 1 leaves what the given array held there, "b".
        string?[]? row = ["a", "b", "c", "d"];
        Assert.Equal(["01", "b", "21", "31"], grid.GetRow(1, ref row)!);
        Assert.EndsWith("Index i (width) out of bound. i: 4. Array from 0 to 4", m_Game.TakeErrors()[^1]);

        // Joins the visited cells in order and checks index against column and row. With errors at
        // 0 nothing is counted, and reported errors stay for a later TakeErrors.
        string Walk(Action<TQGrid<string>.ProcessHandler> walk, int errors = 0)
        {
            var cells = new List<string>();
            walk((element, idx, i, j, _, _, _) => { Assert.Equal(idx, i + j * 4); cells.Add(element); });
            Assert.Equal(errors, errors == 0 ? 0 : m_Game.TakeErrors().Count);
            return string.Join(' ', cells);
        }
    }

    [Fact]
    public void A_moving_value_reads_as_it_was_last_written()
    {
        var value = new MovingValue<int>(0);
        // Both properties work on one value, so a write through either is seen by the other.
        value.CurrentValue = 1;
        value.UnsafeCurrentValue = 2;
        Assert.Equal((2, 2), (value.CurrentValue, value.UnsafeCurrentValue));
    }

    static void Near(float expected, float actual) => Assert.Equal(expected, actual, 0.0005f);
    static void Near(Vector3 expected, Vector3 actual) => Assert.True((expected - actual).Length() < 0.0005f, $"{expected} but was {actual}");
}
