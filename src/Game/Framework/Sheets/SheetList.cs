/*
 * Reading Rows fetches the sheet on first use, and each fetch swaps in a new list, leaving earlier
 * ones unchanged.
 */
namespace PawBrawl.Framework.Sheets;

/// <summary>A sheet's rows in their order.</summary>
public sealed class SheetList<TRow> : SheetRows<TRow> where TRow : BaseRSD, ISheet, new()
{
    List<TRow> m_Rows = [];

    public IReadOnlyList<TRow> Rows
    {
        get
        {
            Init();
            return m_Rows;
        }
    }

    protected override void Take(IEnumerable<TRow> rows) => m_Rows = [.. rows];
}
