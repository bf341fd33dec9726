/*
 * Checks random nicknames from the built-in lists and names invented from lists given to a
 * NameGenerator component. Invented names continue their beginning with letters that follow the
 * same few letters in the lists.
 */
using PawBrawl.Services.Names;

namespace PawBrawl.Game.Tests.Services;

public sealed class NameGeneratorTests : IDisposable
{
    readonly ContentGame m_Content = new();

    public void Dispose() => m_Content.Dispose();

    [Fact]
    public void Nicknames_come_from_the_built_in_lists()
    {
        var names = Enumerable.Range(0, 200).Select(_ => NameGenerator.GenerateName()).ToHashSet();
        Assert.Equal(3, NameGenerator.AllNameTemplates.Count);
        Assert.All(names, name => Assert.Contains(NameGenerator.AllNameTemplates, list => list.Contains(name)));
        // Chance may repeat names, so this asks for variety and not for 200 different ones.
        Assert.True(names.Count > 50);
        Assert.DoesNotContain("Sang", names);
    }

    [Fact]
    public void Lists_are_read_one_a_frame_and_names_invented_in_their_manner()
    {
        new SceneObject("Names").Add<NameGenerator>(names => names.NameTemplatesData = [new("", "Ann, Bo,, Carl"), new("", "Annabel, Annika, Belinda, Melinda, DeLuca")]);
        Assert.False(NameGenerator.IsAllNameImported);
        // Two lists at one a frame are done within three frames.
        m_Content.Game.Frames(3);
        Assert.True(NameGenerator.IsAllNameImported);
        Assert.Equal(["Ann", "Sang", "Carl"], NameGenerator.AllNameTemplates[0]);

        for (var i = 0; i < 100; i++) Assert.InRange(NameGenerator.GenerateName(1, 9, 5, 2).Replace(" ", "").Length, 5, 9);
        // After "lin" the lists know only "d", then "a", then the end, so chance has no say. "yz"
        // occurs nowhere, so "xyz" stays as it is.
        Assert.Equal("Belinda", NameGenerator.GeneratedName("Belin", 3, 0));
        Assert.Equal("xyz", NameGenerator.GeneratedName("xyz", 2, 0));
    }
}
