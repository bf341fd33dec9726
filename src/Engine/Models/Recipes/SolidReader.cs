/*
 * Builds the solids of a recipe: cut stones, crystals, leaves, grass, flowers and honeycombs. Read
 * has ReadOne parse the line once, then turns that one solid into as many copies as around= asks
 * for. ReadOne first reads what all words share, the place, the turn, the size and the seed, and
 * then the values of its own word. These are taken in order, so the order of the reads, even
 * inside an object initializer, is the form of the line.
 */
using System.Numerics;
using PawBrawl.Engine.Models.Solids;

namespace PawBrawl.Engine.Models.Recipes;

/// <summary>The lines that cut stone and crystals and grow leaves. They begin with a place and take size= and rot=.</summary>
static class SolidReader
{
    /// <returns>One thing, or with around= as many, evenly spread around the model's middle.</returns>
    public static IEnumerable<Solid> Read(RecipeLine line, string piece, int bone, Func<string, Vector3> colour)
    {
        var solid = ReadOne(line, piece, bone, colour);
        var count = (int)line.Option("around", 1);
        if (count < 1) throw line.Error("around must be 1 or more");
        // The first copy is turned by 0 and stays where the line puts it; "around=4" adds others
        // at 90, 180 and 270 degrees.
        return Enumerable.Range(0, count).Select(i => solid.Turned(i * MathF.Tau / count)).ToList();
    }

    static Solid ReadOne(RecipeLine line, string piece, int bone, Func<string, Vector3> colour)
    {
        var at = line.Vector("the place");
        var turn = line.Option("rot", Vector3.Zero) * (MathF.PI / 180);
        // The matrices apply from left to right: the thing is scaled and squashed along its own
        // axes, then turned, then moved, so size= does not shift its place. With "size=2" at 1 0 0
        // the point .5 0 0 lands on 2 0 0.
        var place = Matrix4x4.CreateScale(line.Option("size", 1)) * Matrix4x4.CreateScale(line.Option("squash", Vector3.One))
            * Matrix4x4.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z) * Matrix4x4.CreateTranslation(at);
        // The default is a fixed number, because the same text has to give the same mesh. Equal
        // lines therefore share a seed until one of them names another.
        var seed = (int)line.Option("seed", 1);
        // Takes the next value from the line, so the order of the calls is the order of the
        // colours.
        Vector3 Tone(string what) => colour(line.Text(what));

        switch (line.Word)
        {
            case "stone":
                // The arguments are worked out before Stone runs, so a word's own numbers come
                // before the two colours that Stone reads.
                return Stone(CutStone.Rock(new(seed), (int)line.Option("cuts", 13)), .05f);
            case "brick":
                var half = line.Vector("half the size");
                return Stone(CutStone.Brick(new(seed), half, line.Option("crooked", .09f)), .05f);
            case "wedge":
                float inner = line.Number("the inner radius"), outer = line.Number("the outer radius");
                // Divided by 360, not 180: the wedge takes half its angle in radians, so 90
                // becomes .785, which is 45 degrees.
                float angle = line.Number("its angle") * MathF.PI / 360, height = line.Number("half the height");
                return Stone(CutStone.Wedge(new(seed), inner, outer, angle, height, line.Option("gap", .03f)), .035f);
            case "prism":
                // Fewer than three sides enclose nothing, so a smaller number is raised without an
                // error.
                var sides = Math.Max(3, (int)line.Number("how many sides"));
                float toSide = line.Number("from the middle to a side"), halfHeight = line.Number("half the height");
                return Stone(CutStone.Prism(sides, toSide, halfHeight), .035f);
            case "crystal" or "gem":
                // C# runs an initializer from top to bottom, so moving Radius, Height or a colour
                // here would change what recipes have to write.
                return new Crystal
                {
                    Piece = piece, Bone = bone, Place = place, Gem = line.Word == "gem",
                    Radius = line.Number("the radius"), Height = line.Number("the height"),
                    Deep = Tone("the deep colour"), Core = Tone("the middle colour"), Light = Tone("the light colour"),
                    Sides = Math.Max(3, (int)line.Option("sides", 6)), Tint = ShapeReader.Tint(line),
                };
            case "leaves":
                var count = (int)line.Number("how many");
                Vector3 dark = Tone("the dark colour"), middle = Tone("the middle colour"), light = Tone("the light colour");
                // The balls take all values that are left, so the number of leaves and the three
                // colours have to be read before them.
                var balls = new List<(Vector3, float)>();
                while (line.HasMore) balls.Add((line.Vector("a ball"), line.Number("its radius")));
                if (balls.Count == 0) throw line.Error("leaves need a ball to grow on");
                return new Foliage
                {
                    Piece = piece, Bone = bone, Place = place, Balls = [.. balls], Leaves = count, Seed = seed,
                    Dark = dark, Middle = middle, Light = light, Length = line.Option("length", .26f),
                };
            case "blades":
                // The number of blades is read before the height; swapping the two would exchange
                // their meaning in recipes.
                return new Grass
                {
                    Piece = piece, Bone = bone, Place = place, Seed = seed, Blades = (int)line.Number("how many"), Height = line.Number("the height"),
                    Root = Tone("the root's colour"), Tip = Tone("the tip's colour"),
                };
            case "flower":
                return new Flower
                {
                    Piece = piece, Bone = bone, Place = place, Radius = line.Number("the radius"),
                    Petal = Tone("the petals' colour"), Heart = Tone("the heart's colour"), Petals = (int)line.Option("petals", 5),
                };
            case "comb":
                // Values outside 0 to 4 are pulled to the nearer end, so "splits=9" gives 4.
                return new Honeycomb
                {
                    Piece = piece, Bone = bone, Place = place, Radius = line.Number("the radius"),
                    Panel = Tone("the panels' colour"), Edge = Tone("the edges' colour"), Splits = Math.Clamp((int)line.Option("splits", 2), 0, 4),
                };
            default: throw line.Error($"unknown word \"{line.Word}\"");
        }

        // Shared by the four stone words. The bevel passed in is only the word's default, and
        // bevel= on the line overrides it.
        CutStone Stone((Vector3, float)[] planes, float bevel) => new()
        {
            Piece = piece, Bone = bone, Place = place, Planes = planes, Top = Tone("the colour of its top"), Side = Tone("the colour of its sides"),
            Bevel = line.Option("bevel", bevel), Edge = line.Option("edge", .12f), Gloss = line.Option("gloss", 0),
        };
    }
}
