using System.Globalization;

namespace PawBrawl.LocalServices.Storage;

/// <summary>
/// The tables, as numbered steps from version to version. Players' files have taken the older ones already: whoever needs other
/// tables adds a file, and changes none.
/// </summary>
static class Steps
{
    static readonly (int Version, string Script)[] s_All =
        [.. typeof(Steps).Assembly.GetManifestResourceNames().Where(name => name.EndsWith(".sql")).Select(name => (VersionOf(name), name)).Order()];

    /// <summary>Brings the tables up to date. To be called in a transaction: an error half-way leaves them as they were.</summary>
    /// <returns>False for a database that had no tables before.</returns>
    /// <exception cref="InvalidOperationException">A newer program has written it.</exception>
    public static bool Take(Database data, string file)
    {
        var version = data.Count("PRAGMA user_version");
        if (version > s_All[^1].Version) throw new InvalidOperationException($"The services' data ({file}) was written by a newer version of the game.");
        foreach (var (next, script) in s_All.Where(step => step.Version > version))
        {
            using var text = new StreamReader(typeof(Steps).Assembly.GetManifestResourceStream(script)!);
            data.RunScript($"{text.ReadToEnd()}\nPRAGMA user_version = {next};");
        }
        return version > 0;
    }

    static int VersionOf(string name) => int.Parse(name.AsSpan(0, name.IndexOf(' ')), CultureInfo.InvariantCulture);
}
