/*
 * Sets up a headless game on a content folder for tests that need assets. Both public constructors
 * end in the private one, which adds the assets to the game loop and makes them the source of
 * scenes. Given files are first written to a temporary folder, which lives until Dispose.
 */
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Programs;

namespace PawBrawl.Game.Tests.Services;

/// <summary>A game with content: that of the repository, or a few files of its own.</summary>
sealed class ContentGame : IDisposable
{
    /// <summary>
    /// Set only for a folder written by this object; null keeps Dispose from deleting the
    /// repository's content.
    /// </summary>
    readonly string? m_Folder;

    public ContentGame() : this(ProgramOptions.FindContent()) { }

    /// <param name="files">Path and text.</param>
    public ContentGame(params (string Path, string Text)[] files) : this(Write(files)) => m_Folder = Folder;

    ContentGame(string folder)
    {
        Folder = folder;
        Game = new TestGame(new GameOptions { Headless = true, ContentFolder = folder, Development = true });
        var assets = Game.Loop.Add(new Assets(folder, new ContentTypes(typeof(World).Assembly, typeof(TQObject).Assembly)));
        Game.Loop.Scenes.Source = assets;
    }

    public TestGame Game { get; }
    public string Folder { get; }

    /// <summary>Steps frames until something that calls back has done so.</summary>
    public T Wait<T>(Action<Action<T>> start)
    {
        // The flag is separate because the answer may itself be the default, such as false for a
        // failed load.
        var (isDone, answer) = (false, default(T)!);
        start(given => (isDone, answer) = (true, given));
        Game.Until(() => isDone);
        return answer;
    }

    public void Dispose()
    {
        // The game ends first, so that it no longer uses the folder being deleted.
        Game.Dispose();
        if (m_Folder != null) Directory.Delete(m_Folder, recursive: true);
    }

    static string Write((string Path, string Text)[] files)
    {
        var folder = Directory.CreateTempSubdirectory("content").FullName;
        foreach (var (path, text) in files)
        {
            var full = Path.Combine(folder, path);
            Directory.CreateDirectory(Path.GetDirectoryName(full)!);
            File.WriteAllText(full, text);
        }
        return folder;
    }
}
