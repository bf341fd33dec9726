/*
 * Writes a screen of a few elements into a content folder, lets LayoutCheck go over it and looks
 * at the faults it reports. Every case has a folder of its own, because xUnit makes a new instance
 * for each, and Dispose deletes it.
 */
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface.Checks;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests.Interface;

public sealed class LayoutCheckTests : IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory("layout").FullName;

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    /// <summary>
    /// An empty fault means that the screen must pass. Texts in one place overlap, unless an image
    /// of the style sheet lies between them.
    /// </summary>
    [Theory]
    [InlineData("<Text name='A' text='Crystals' at='top-left' pos='20,20'/>", "")]
    [InlineData("<Text name='A' text='Crystals' at='top-left' pos='1230,20'/>", "out of the screen")]
    [InlineData("<Text name='A' text='Crystals' at='top-left' size='90,20' pos='20,20'/>", "cut off")]
    [InlineData("<Text name='A' text='12,480,000' at='top-left' size='110,20' pos='20,20'/>", "")]
    [InlineData("<Text text='One' at='top-left'/><Text name='A' text='Two' at='top-left' pos='20,0'/>", "overlaps")]
    [InlineData("<Text text='One' at='top-left'/><Image style='sheet' at='fill'><Text name='A' text='Two' at='top-left' pos='20,0'/></Image>", "")]
    [InlineData("<Button name='A' at='center' size='200,30'/>", "too small")]
    [InlineData("<Button name='A' at='left' size='200,60' pos='-100,0'/>", "outside")]
    public void Screens_that_nobody_can_read_or_hit_are_found(string content, string fault)
    {
        Directory.CreateDirectory(Path.Combine(m_Folder, "UI"));
        File.WriteAllText(Path.Combine(m_Folder, "UI", "Screen.xml"), $"<Area at='fill'>\n{content}</Area>");
        using var game = new TestGame(new GameOptions { Headless = true, ContentFolder = m_Folder });
        var assets = game.Loop.Add(new Assets(m_Folder, new ContentTypes(typeof(World).Assembly)));
        var faults = new List<ContentError>();
        new LayoutCheck().Check(assets, faults.Add);
        // Other faults may come along; one must have the expected text and point at the element A.
        if (fault.Length == 0) Assert.Empty(faults);
        else Assert.Contains(faults, f => f.Text.Contains(fault) && f.Where.EndsWith("/A") && f.Line == 2);
    }
}
