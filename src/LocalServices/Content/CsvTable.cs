/*
 * Turns CSV text into rows keyed by column name: Cells splits the text in one pass, and Read takes
 * its first row as the header. Both are iterators, so a missing file or a row of the wrong length
 * throws only while the caller enumerates.
 */
using System.Text;

namespace PawBrawl.LocalServices.Content;

static class CsvTable
{
    /// <summary>The rows below the header, each a map from column name to cell; quoted cells may hold commas and line ends.</summary>
    public static IEnumerable<IReadOnlyDictionary<string, string>> Read(string file)
    {
        string[]? header = null;
        foreach (var cells in Cells(File.ReadAllText(file)))
            if (header == null) header = cells;
            else if (cells.Length == header.Length) yield return header.Zip(cells).ToDictionary(pair => pair.First, pair => pair.Second);
            else throw new FormatException($"{file}: the row '{cells[0]}' has {cells.Length} cells instead of {header.Length}.");
    }

    static IEnumerable<string[]> Cells(string text)
    {
        var row = new List<string>();
        var cell = new StringBuilder();
        var quoted = false;
        for (var i = 0; i < text.Length; i++)
        {
            var c = text[i];
            // Inside quotes, two quotes stand for one: the first is appended and i++ skips the
            // second, so "a ""b""" gives a "b".
            if (c == '"' && quoted && i + 1 < text.Length && text[i + 1] == '"') cell.Append(text[i++]);
            else if (c == '"') quoted = !quoted;
            else if (quoted || c is not (',' or '\r' or '\n')) cell.Append(c);
            else if (c != '\r')
            {
                row.Add(cell.ToString());
                cell.Clear();
                if (c == ',') continue;
                yield return [.. row];
                row.Clear();
            }
        }
        // Yields a last row that has a comma but no line feed after it.
        if (row.Count > 0) yield return [.. row, cell.ToString()];
    }
}
