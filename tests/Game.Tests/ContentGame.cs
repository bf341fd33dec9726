using System.Reflection;
using PawBrawl.Engine.Content;

namespace PawBrawl.Game.Tests;

/// <summary>A bare game with content and data folders of its own, both gone afterwards.</summary>
public sealed class ContentGame : IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory("game").FullName;

    public ContentGame(params ReadOnlySpan<(string Name, string Text)> files)
    {
        foreach (var (name, text) in files) Write(name, text);
        var options = new GameOptions { Headless = true, Development = true, ContentFolder = Path.Combine(m_Folder, "content"), DataFolder = Path.Combine(m_Folder, "data") };
        Game = new TestGame(options);
        World.Loop.Add(new Assets(options.ContentFolder, new ContentTypes(Assembly.Load("PawBrawl.Game"))));
    }

    public TestGame Game { get; }

    public void Write(string name, string text)
    {
        string path = Path.Combine(m_Folder, "content", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    public void Dispose()
    {
        try { Game.Dispose(); }
        finally { Directory.Delete(m_Folder, recursive: true); }
    }
}
