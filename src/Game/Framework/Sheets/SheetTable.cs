namespace PawBrawl.Framework.Sheets;

/// <summary>
/// A sheet's rows by a key, in sheet order. Read on first use; a pull puts new rows in their place. The first row of a key
/// wins.
/// </summary>
/// <param name="keyOf">None leaves the row out.</param>
/// <param name="duplicate">What to report about a key that came before.</param>
public sealed class SheetTable<TKey, TRow>(Func<TRow, TKey?> keyOf, Func<TKey, string> duplicate) where TKey : notnull where TRow : BaseRSD, ISheet, new()
{
    readonly Dictionary<TKey, TRow> m_Rows = [];
    bool m_IsRead;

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

    /// <summary>Called when all rows are there.</summary>
    public Action? Filled { get; init; }

    public TRow? Get(TKey? key) => key != null ? Rows.GetValueOrDefault(key) : null;

    public void Init()
    {
        if (m_IsRead) return;
        m_IsRead = true;
        Fetch();
        RSD.RegisterOnPullSuccess(Fetch, isRsdObject: true);
    }

    void Fetch()
    {
        m_Rows.Clear();
        foreach (var row in RSD.GetSheet<TRow>(TRow.Sheet))
        {
            if (keyOf(row) is not { } key) continue;
            if (m_Rows.TryAdd(key, row)) Added?.Invoke(row);
            else Report(duplicate(key));
        }
        Filled?.Invoke();
    }
}
