namespace PawBrawl.Framework.Sheets;

/// <summary>A sheet's rows by a key, in sheet order. The first row of a key wins.</summary>
/// <param name="keyOf">None leaves the row out.</param>
/// <param name="duplicate">What to report about a key that came before; nothing without it.</param>
public sealed class SheetTable<TKey, TRow>(Func<TRow, TKey?> keyOf, Func<TKey, string>? duplicate = null) : SheetRows<TRow>
    where TKey : notnull where TRow : BaseRSD, ISheet, new()
{
    readonly Dictionary<TKey, TRow> m_Rows = [];

    public IReadOnlyDictionary<TKey, TRow> Rows
    {
        get
        {
            Init();
            return m_Rows;
        }
    }

    /// <summary>Told of keys that came before; the log by default.</summary>
    public Action<string> Report { get; init; } = static text => TQLog.Error(text);

    /// <summary>Called for each row that is taken in.</summary>
    public Action<TRow>? Added { get; init; }

    public TRow? Get(TKey? key) => key != null ? Rows.GetValueOrDefault(key) : null;

    protected override void Take(IEnumerable<TRow> rows)
    {
        m_Rows.Clear();
        foreach (var row in rows)
        {
            if (keyOf(row) is not { } key) continue;
            if (m_Rows.TryAdd(key, row)) Added?.Invoke(row);
            else if (duplicate != null) Report(duplicate(key));
        }
    }
}
