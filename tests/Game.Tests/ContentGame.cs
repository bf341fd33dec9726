using PawBrawl.Engine.Content;
using PawBrawl.Engine.Programs;
using PawBrawl.Match.Sparring;

namespace PawBrawl.Game.Tests;

/// <summary>A bare game with content: a few files of its own, or without any the content of the repository. What it stores is gone afterwards.</summary>
public sealed class ContentGame : IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory("game").FullName;

    public ContentGame(params ReadOnlySpan<(string Name, string Text)> files)
    {
        foreach (var (name, text) in files) Write(name, text);
        Folder = files.IsEmpty ? ProgramOptions.FindContent() : Path.Combine(m_Folder, "content");
        Game = new TestGame(new GameOptions { Headless = true, Development = true, ReadsChanges = !files.IsEmpty, ContentFolder = Folder, DataFolder = Path.Combine(m_Folder, "data") });
        if (files.IsEmpty) RSD.SetRSDPath(SparringMatch.c_Sheets);
        Game.Loop.Scenes.Source = Game.Loop.Add(new Assets(Folder, new ContentTypes(typeof(World).Assembly, typeof(TQObject).Assembly)));
    }

    public TestGame Game { get; }

    /// <summary>The content's.</summary>
    public string Folder { get; }

    /// <summary>One of its own files.</summary>
    public void Write(string name, string text)
    {
        string path = Path.Combine(m_Folder, "content", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>Steps frames until something that calls back has done so.</summary>
    public T Wait<T>(Action<Action<T>> start)
    {
        var (isDone, answer) = (false, default(T)!);
        start(given => (isDone, answer) = (true, given));
        Game.Until(() => isDone);
        return answer;
    }

    public void Dispose()
    {
        try { Game.Dispose(); }
        finally { TestFolder.Delete(m_Folder); }
    }
}
