/*
 * Parse splits CSV text into a header and rows of raw strings, and Read turns those rows into
 * objects by matching column names to the settings of a row class. Read resolves the columns
 * through SettingsOf, then lets Fill convert the cells of each row. Broken quoting or a missing
 * header throws and yields no sheet, while an unknown column or a faulty cell goes to the report
 * callback and reading goes on. SheetReader hooks Parse up to the asset system for .csv files.
 */
using System.Text;
using PawBrawl.Engine.Content;

namespace PawBrawl.Framework.Sheets;

/// <summary>A table of texts: a CSV file with names of columns in its first line.</summary>
public sealed class Sheet
{
    /// <param name="Line">Where it begins in the file.</param>
    public readonly record struct Row(int Line, string[] Cells);

    Sheet(string file, string[] columns, List<Row> rows) => (File, Columns, Rows) = (file, columns, rows);

    /// <summary>As shown in messages, beginning with the package.</summary>
    public string File { get; }
    public IReadOnlyList<string> Columns { get; }
    public IReadOnlyList<Row> Rows { get; }

    /// <summary>The rows as objects. One with a faulty cell is reported and left out.</summary>
    public List<T> Read<T>(Action<ContentError> report) where T : BaseRSD, new() => [.. Read(typeof(T), report).Select(static row => (T)row.Item)];

    /// <summary>The same with the row that each object came from.</summary>
    public List<(object Item, Row Row)> Read(Type type, Action<ContentError> report)
    {
        // Resolved once for the whole sheet, so an unknown column is reported once and not again
        // for each row.
        var settings = SettingsOf(type, report);
        var read = new List<(object, Row)>(Rows.Count);
        foreach (var row in Rows)
        {
            var item = Activator.CreateInstance(type)!;
            if (Fill(item, row, settings, report)) read.Add((item, row));
        }
        return read;
    }

    /// <summary>Cells are parted by commas. Quotes hold what contains commas, quotes (doubled) or line ends. Rows without a word are left out.</summary>
    public static Sheet Parse(string file, string text)
    {
        var rows = new List<Row>();
        var cells = new List<string>();
        var cell = new StringBuilder();
        bool isQuoted = false;
        int line = 1, begin = 1, opened = 0;
        for (int i = 0; i < text.Length; i++)
        {
            char c = text[i];
            // Inside quotes a doubled quote gives one, and i++ skips its twin: "a ""b""" becomes a
            // "b".
            if (c == '"' && isQuoted && i + 1 < text.Length && text[i + 1] == '"') cell.Append(text[i++]);
            else if (c == '"') (isQuoted, opened) = (!isQuoted, line);
            else if (c == ',' && !isQuoted) EndCell();
            else if (c == '\n' && !isQuoted) EndRow();
            else if (c != '\r') cell.Append(c);
            if (c == '\n') line++;
        }
        if (isQuoted) throw new ContentException(opened, "a quote is opened and never closed");
        // Ends a last row that has no line break. After a final break it makes just one blank
        // cell, which EndRow drops.
        EndRow();
        if (rows.Count == 0) throw new ContentException(1, "the names of the columns are missing");
        var columns = rows[0].Cells;
        rows.RemoveAt(0);
        return new Sheet(file, columns, rows);

        void EndCell()
        {
            cells.Add(cell.ToString());
            cell.Clear();
        }

        void EndRow()
        {
            EndCell();
            if (cells.Exists(static cell => !string.IsNullOrWhiteSpace(cell))) rows.Add(new Row(begin, [.. cells]));
            cells.Clear();
            begin = line + 1;
        }
    }

    Setting?[] SettingsOf(Type type, Action<ContentError> report)
    {
        var known = Setting.Of(type);
        var settings = new Setting?[Columns.Count];
        for (int i = 0; i < settings.Length; i++)
        {
            string column = Columns[i];
            // The array runs parallel to Columns; a column without a match stays null and Fill
            // passes over it.
            settings[i] = Array.Find(known, s => s.Name.Equals(column, StringComparison.OrdinalIgnoreCase));
            if (settings[i] != null) continue;
            var near = known.MinBy(s => Spelling.Distance(s.Name, column))!.Name;
            report(new ContentError(File, 1, column, $"{type.Name} has no such column{(Spelling.Distance(near, column) <= 3 ? $"; {near}?" : "")}"));
        }
        return settings;
    }

    bool Fill(object item, Row row, Setting?[] settings, Action<ContentError> report)
    {
        string where = $"row '{row.Cells[0]}'";
        // Cells find their settings by position, so a row with a missing or extra comma is
        // rejected before anything is set.
        if (row.Cells.Length != Columns.Count)
        {
            report(new ContentError(File, row.Line, where, $"{row.Cells.Length} cells for {Columns.Count} columns"));
            return false;
        }
        bool isWhole = true;
        for (int i = 0; i < settings.Length; i++)
        {
            string cell = row.Cells[i].Trim();
            if (settings[i] is not { } setting || cell.Length == 0) continue;
            if (TextValue.TryParse(setting.Type, cell, out var value)) setting.Set(item, value);
            else
            {
                report(new ContentError(File, row.Line, $"{where}, {Columns[i]}", $"'{cell}' is not {TextValue.Describe(setting.Type, cell)}"));
                // The loop goes on, so one pass reports all faulty cells of the row; the
                // half-filled item is then dropped by Read.
                isWhole = false;
            }
        }
        return isWhole;
    }
}

public sealed class SheetReader : IAssetReader
{
    public string Extension => ".csv";
    public Type AssetType => typeof(Sheet);
    public object Read(AssetFile file) => Sheet.Parse(file.Name, file.ReadText());
}
