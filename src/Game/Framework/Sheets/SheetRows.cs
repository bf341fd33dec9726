namespace PawBrawl.Framework.Sheets;

/// <summary>Holds a sheet's rows. They are read on first use; a pull puts new ones in their place.</summary>
public abstract class SheetRows<TRow> where TRow : BaseRSD, ISheet, new()
{
    bool m_IsRead;

    /// <summary>Leaves rows out, sorts or repeats them before they are taken in.</summary>
    public Func<IEnumerable<TRow>, IEnumerable<TRow>>? Arrange { get; init; }

    /// <summary>Called when all rows are there.</summary>
    public Action? Filled { get; init; }

    public void Init()
    {
        if (!m_IsRead) Fetch();
    }

    /// <summary>Reads them now, whether they were read before or not.</summary>
    public void Fetch()
    {
        bool isFirst = !m_IsRead;
        m_IsRead = true;
        IEnumerable<TRow> rows = RSD.GetSheet<TRow>(TRow.Sheet);
        Take(Arrange?.Invoke(rows) ?? rows);
        Filled?.Invoke();
        // Registered last: sheets that this one needed to be read come before it, also when all are read again.
        if (isFirst) RSD.RegisterOnPullSuccess(Fetch, isRsdObject: true);
    }

    protected abstract void Take(IEnumerable<TRow> rows);
}
