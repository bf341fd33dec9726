/*
 * Copies the Catalog and Services content into a folder under the caller's data and writes a
 * shorter match time into the copied titledata.json, so the source content stays as it was.
 */
using System.Text.RegularExpressions;
using PawBrawl.Engine.Programs;

namespace PawBrawl.EndToEnd;

/// <summary>The services' content, but matches end after some seconds: match servers live in real time.</summary>
public static partial class ShortMatches
{
    public const int c_Seconds = 8;

    /// <returns>The folder to give to the services.</returns>
    public static string MakeContent(string data, int seconds = c_Seconds)
    {
        string content = Path.Combine(data, "Content");
        foreach (string part in (ReadOnlySpan<string>)["Catalog", "Services"])
            foreach (string file in Directory.GetFiles(Path.Combine(ProgramOptions.FindContent(), part), "*", SearchOption.AllDirectories))
            {
                string copy = Path.Combine(content, Path.GetRelativePath(ProgramOptions.FindContent(), file));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                // Throws when the copy exists already, so each call needs a fresh data folder.
                File.Copy(file, copy);
            }
        string titleData = Path.Combine(content, "Services", "titledata.json");
        // With 8 seconds, "TimeMax": 180 becomes "TimeMax": 8. Without the space, $1 and 8 would
        // read as group 18.
        File.WriteAllText(titleData, MatchTime().Replace(File.ReadAllText(titleData), $"$1 {seconds}"));
        return content;
    }

    [GeneratedRegex("(\"(?:MatchDuration|TimeMax)\":) 180")] private static partial Regex MatchTime();
}
