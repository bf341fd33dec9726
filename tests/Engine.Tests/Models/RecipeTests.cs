/*
 * Checks the way from a recipe's text to a finished mesh. Read feeds RecipeReader from strings
 * instead of files, and ModelBuilder turns the result into triangles for a level of detail. The
 * tests cover the messages for mistakes, recipes that include others, triangle budgets, bones and
 * anchors, and sharp borders between colours.
 */
using System.Numerics;
using PawBrawl.Engine.Models;
using PawBrawl.Engine.Models.Meshing;
using PawBrawl.Engine.Models.Recipes;

namespace PawBrawl.Engine.Tests.Models;

public sealed class RecipeTests
{
    /// <summary>
    /// Has a bit of everything the tests look for: mirrored parts (names with ~), a tip that tapers
    /// to .01, paint, an anchor, and a collar that alone carries the team tint.
    /// </summary>
    const string c_Creature = """
        pal fur FF8A3C  paw 7A2F3E  team FFFFFF
        tris 500
        group skin
        bone body - 0 .3 0
        ball 0 .4 0  .25 .25 .25  fur
        bone ear~ body .15 .6 0
        limb .15 .55 0  .3 1.2 0  .1 .01  fur flat=.5
        box 0 .2 0  .5 .06 .5 .01  paw op=paint
        on body
        eye~ .1 .45 .05 .07 3366FF
        anchor AnchorHead 0 .7 0
        group collar
        hoop 0 .5 0  .26 .04  team tint=team
        """;

    /// <summary>
    /// The text under test is always "Zoo/Fox". For an address that is not among the others,
    /// FirstOrDefault yields an empty tuple whose Text is null, which the reader takes as a missing
    /// recipe.
    /// </summary>
    static ModelRecipe Read(string text, params (string Address, string Text)[] others) =>
        RecipeReader.Read("Zoo/Fox", address => address == "Zoo/Fox" ? text : others.FirstOrDefault(o => o.Address == address).Text);

    /// <summary>
    /// Lines count from 1, and values within a line as well: in "ball 0 0 0 1 1" the missing sixth
    /// value is the radii's z.
    /// </summary>
    [Theory]
    [InlineData("group g\nbal 0 0 0", "Zoo/Fox.model:2: unknown word \"bal\"")]
    [InlineData("ball 0 0 0 1 1 1 FFFFFF", "Zoo/Fox.model:1: a group must come first")]
    [InlineData("group g\nball 0 0 0 1 1 1 FFFFFF", "Zoo/Fox.model:2: a bone must come first")]
    [InlineData("group g\nbone b - 0 0 0\nball 0 0 0 1 x 1 FFFFFF", "Zoo/Fox.model:3: the radii y must be a number, not \"x\"")]
    [InlineData("group g\nbone b - 0 0 0\nball 0 0 0 1 1", "Zoo/Fox.model:3: ball needs the radii z as value 6")]
    [InlineData("group g\nbone b - 0 0 0\nball 0 0 0 1 1 1 blau", "Zoo/Fox.model:3: \"blau\" is neither a colour of the palette nor six hex digits")]
    [InlineData("group g\nbone b - 0 0 0\nball 0 0 0 1 1 1 FFFFFF blend=2", "Zoo/Fox.model:3: ball knows no \"blend=\"")]
    [InlineData("group g\nbone b a 0 0 0", "Zoo/Fox.model:2: there is no bone \"a\"")]
    [InlineData("from Wolf", "Zoo/Fox.model:1: there is no recipe \"Zoo/Wolf\"")]
    [InlineData("from Fox", "Zoo/Fox.model:1: \"Fox\" would include itself")]
    public void Mistakes_name_file_and_line(string text, string message) =>
        Assert.Equal(message, Assert.Throws<RecipeException>(() => Read(text)).Message);

    [Fact]
    public void A_recipe_takes_over_another_with_other_colours_and_without_what_it_drops()
    {
        // The palette entry stands before "from" and wins over the included one, so the fur turns
        // grey. Dropping the collar removes the only part with a team tint.
        var wolf = Read("pal fur 808080\ndrop collar\nfrom Base\ngroup hat\nball 0 .7 0 .1 .1 .1 FF0000", ("Zoo/Base", c_Creature));
        var mesh = ModelBuilder.Build(wolf, EModelDetail.Match);
        Assert.DoesNotContain(mesh.GlowAndTint, v => v.Y == (float)ETint.Team);
        Assert.Contains(Colours(mesh), c => c == (0x80, 0x80, 0x80));
        Assert.Contains(Colours(mesh), c => c == (0xFF, 0, 0));
    }

    /// <summary>
    /// The recipe asks for 500 triangles. Match detail may exceed that somewhat, Lobby gets several
    /// times as many, and Shadow only a fraction.
    /// </summary>
    [Theory]
    [InlineData(EModelDetail.Match, 500, 700)]
    [InlineData(EModelDetail.Lobby, 2000, 3000)]
    [InlineData(EModelDetail.Shadow, 60, 130)]
    public void A_mesh_keeps_its_budget_and_its_thin_tips(EModelDetail detail, int least, int most)
    {
        var mesh = ModelBuilder.Build(Read(c_Creature), detail);
        Assert.InRange(mesh.TriangleCount, least, most);
        Assert.InRange(mesh.Max.Y, 1.15f, 1.25f); // the ears end at 1.21, thinner than a cell of the grid
        // Each ~ becomes a left and a right bone, and an eye brings a lid along. The order
        // matters, as other data refers to bones by index.
        Assert.Equal(["body", "earL", "earR", "eyeL", "lidL", "eyeR", "lidR"], mesh.Bones.Select(b => b.Name));
        // The 0 is the index of "body", chosen by the recipe's line "on body".
        Assert.Equal(new ModelAnchor("AnchorHead", 0, new(0, .7f, 0)), Assert.Single(mesh.Anchors));
        Assert.All(mesh.Indices, i => Assert.InRange(i, 0, mesh.Positions.Length - 1));
    }

    [Fact]
    public void Colours_meet_in_a_clean_line_at_match_detail()
    {
        // The ball reaches from height 0 to 1. The box is centred at 0 and reaches up .5, so it
        // paints the lower half red and leaves the upper half white.
        var mesh = ModelBuilder.Build(Read("group g\nbone b - 0 0 0\nball 0 .5 0 .5 .5 .5 FFFFFF\nbox 0 0 0 1 .5 1 .01 FF0000 op=paint\ntris 300"), EModelDetail.Match);
        var colours = Colours(mesh).ToArray();
        Assert.Equal(2, colours.Distinct().Count()); // no blends in between
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var corners = mesh.Indices.AsSpan(i, 3).ToArray();
            // The three corners of a triangle share one colour, so nothing is blended across its
            // face.
            Assert.Single(corners.Select(c => colours[c]).Distinct());
            // The mean of the corners tells on which side of the border the triangle lies. Those
            // within .03 of it are not judged, as the mesh meets the border only roughly.
            var middle = corners.Aggregate(Vector3.Zero, (sum, c) => sum + mesh.Positions[c]) / 3;
            if (MathF.Abs(middle.Y - .5f) > .03f) Assert.Equal(middle.Y < .5f, colours[corners[0]] == (0xFF, 0, 0));
        }
    }

    /// <summary>
    /// Four bytes belong to each vertex, so the result's index is the vertex's index; the fourth
    /// byte is left out.
    /// </summary>
    static IEnumerable<(byte, byte, byte)> Colours(ModelMesh mesh) =>
        mesh.Colours.Chunk(4).Select(c => (c[0], c[1], c[2]));
}
