/*
 * Turns one sculpting line into shapes that RecipeReader then hangs on bones, mirrors and adds to
 * the current group. Values are taken in order, so the order of the reads is the order in which a
 * recipe must write them, while options may stand anywhere. Look takes the colour and the options
 * common to these words, and Dress puts its blend on the finished shape. Limb, curve and path all
 * end in Tube, which joins neighbouring points with limbs.
 */
using System.Numerics;
using PawBrawl.Engine.Models.Shapes;

namespace PawBrawl.Engine.Models.Recipes;

/// <summary>The lines that sculpt. A bent line becomes several limbs.</summary>
static class ShapeReader
{
    /// <summary>
    /// The list is never empty; the caller relies on that when it looks at the first shape.
    /// </summary>
    public static List<Shape> Read(RecipeLine line, Func<string, Vector3> colour)
    {
        switch (line.Word)
        {
            case "ball":
            {
                var (centre, radii) = (line.Vector("the centre"), line.Vector("the radii"));
                // Look takes the colour as the next value, so it has to be made after the numbers
                // above.
                var look = new Look(line, colour);
                return [look.Dress(new Ball(centre, radii, Turn(line)) { Use = look.Use, Soft = look.Soft, Coat = look.Coat })];
            }
            case "box":
            {
                var (centre, half) = (line.Vector("the centre"), line.Vector("half the size"));
                var round = line.Number("the rounding");
                var look = new Look(line, colour);
                return [look.Dress(new Block(centre, half, round, Turn(line)) { Use = look.Use, Soft = look.Soft, Coat = look.Coat })];
            }
            case "hoop":
            {
                var centre = line.Vector("the centre");
                float radius = line.Number("the radius"), tube = line.Number("the tube's radius");
                var look = new Look(line, colour);
                var hoop = new Hoop(centre, radius, tube, line.Option("tall", 1), Turn(line)) { Use = look.Use, Soft = look.Soft, Coat = look.Coat };
                return [look.Dress(hoop)];
            }
            case "limb":
            {
                Vector3[] points = [line.Vector("one end"), line.Vector("the other end")];
                float[] radii = [line.Number("its radius there"), line.Number("its radius there")];
                return Tube(line, new(line, colour), points, radii);
            }
            case "curve":
            {
                Vector3[] bend = [line.Vector("one end"), line.Vector("the bend"), line.Vector("the other end")];
                float[] thick = [line.Number("a radius"), line.Number("a radius"), line.Number("a radius")];
                var look = new Look(line, colour);
                // n counts the limbs, so there is one point more. The curve is a quadratic Bézier:
                // it is drawn towards the bend without reaching it. With n=2 the middle weighs the
                // three by .25, .5 and .25, so radii .1, .3, .1 give .2 there.
                var steps = (int)line.Option("n", 5);
                // With 0 steps t would be 0/0 and no limb would come out.
                if (steps < 1) throw line.Error("n must be 1 or more");
                var points = new Vector3[steps + 1];
                var radii = new float[steps + 1];
                for (var i = 0; i <= steps; i++)
                {
                    var t = i / (float)steps;
                    float a = (1 - t) * (1 - t), b = 2 * t * (1 - t), c = t * t;
                    points[i] = a * bend[0] + b * bend[1] + c * bend[2];
                    radii[i] = a * thick[0] + b * thick[1] + c * thick[2];
                }
                return Tube(line, look, points, radii);
            }
            case "path":
            {
                // The colour stands before the points here, since the loop takes every value that
                // is left.
                var look = new Look(line, colour);
                var points = new List<Vector4>();
                while (line.HasMore) points.Add(new(line.Vector("a point"), line.Number("its radius")));
                if (points.Count < 2) throw line.Error("a path needs two points or more");
                // The radius travels as the fourth coordinate, so it is smoothed along with the
                // place. An n below 1 is raised to 1, not refused as in a curve.
                var smooth = SmoothPath.Through(points, Math.Max(1, (int)line.Option("n", 3)));
                return Tube(line, look, smooth.ConvertAll(p => new Vector3(p.X, p.Y, p.Z)).ToArray(), smooth.ConvertAll(p => p.W).ToArray());
            }
            // RecipeReader sends all words it does not know to this method, so a mistyped first
            // word ends here, provided a group is current.
            default: throw line.Error($"unknown word \"{line.Word}\"");
        }
    }

    public static Coat Coat(RecipeLine line, Func<string, Vector3> colour)
    {
        var tone = colour(line.Text("a colour"));
        return new(tone, line.Option("glow", 0), line.Option("gloss", 0), Tint(line));
    }

    public static ETint Tint(RecipeLine line, string option = "tint")
    {
        if (line.Option(option) is not { } word) return ETint.None;
        // Enum.TryParse also takes numbers, so without the digit test "tint=99" would pass as a
        // tint nobody defined. An empty word fails before its first letter is looked at.
        return Enum.TryParse<ETint>(word, true, out var tint) && !char.IsDigit(word[0]) ? tint : throw line.Error($"unknown tint \"{word}\"");
    }

    static Quaternion Turn(RecipeLine line)
    {
        var degrees = line.Option("rot", Vector3.Zero) * (MathF.PI / 180);
        // rot is written x,y,z, but this call wants yaw (y), pitch (x) and roll (z). The angles
        // are in radians by now, despite the variable's name.
        return Quaternion.CreateFromYawPitchRoll(degrees.Y, degrees.X, degrees.Z);
    }

    static List<Shape> Tube(RecipeLine line, Look look, Vector3[] points, float[] radii)
    {
        var flat = line.Option("flat", 1);
        if (flat is <= 0 or > 1) throw line.Error("flat must lie above 0 and not above 1");
        var axis = Vector3.Normalize(line.Option("axis", Vector3.UnitZ));
        var limbs = new List<Shape>();
        for (var i = 0; i + 1 < points.Length; i++)
        {
            var limb = new Limb(points[i], points[i + 1], radii[i], radii[i + 1], flat, axis) { Use = look.Use, Soft = look.Soft, Coat = look.Coat };
            look.Dress(limb);
            // Where two distances are equal, ShapeGroup.Distance pushes the surface out by a
            // quarter of the blend: .015 at the default .06, but .00075 at .003. The first limb
            // keeps its full blend and still melts into the form before it.
            if (i > 0) limb.Blend = MathF.Min(limb.Blend, .003f); // or the tube gets lumps
            limbs.Add(limb);
        }
        return limbs;
    }

    /// <summary>What the options of every sculpting line say.</summary>
    readonly struct Look
    {
        public EShapeUse Use { get; }
        public float Soft { get; }
        public Coat Coat { get; }
        readonly float m_Blend;

        public Look(RecipeLine line, Func<string, Vector3> colour)
        {
            Coat = ShapeReader.Coat(line, colour);
            Soft = line.Option("soft", 0);
            // ShapeGroup.Distance divides by the blend, so "k=0" becomes a tiny value instead of
            // zero.
            m_Blend = MathF.Max(line.Option("k", .06f), .0005f);
            Use = line.Option("op") switch
            {
                null => EShapeUse.Add,
                "cut" => EShapeUse.Cut,
                "paint" => EShapeUse.Paint,
                var other => throw line.Error($"op is cut or paint, not \"{other}\""),
            };
        }

        public Shape Dress(Shape shape)
        {
            shape.Blend = m_Blend;
            return shape;
        }
    }
}
