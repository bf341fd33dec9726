using System.Collections.Concurrent;

namespace PawBrawl.Engine.Interface.Drawing;

/// <summary>
/// One picture with the distance fields of all letters and icons in use. They are made on other threads when first
/// needed and kept on disk, so that the next start finds them ready.
/// </summary>
public sealed class FieldAtlas
{
    public const int c_Width = 4096, c_Height = 4096;
    const int c_Gap = 1;

    readonly ConcurrentQueue<(FieldCell Cell, FieldPicture Picture)> m_Made = new();
    readonly FieldStore m_Store;
    readonly List<FieldCell> m_Cells = [];
    int m_X = c_Gap, m_Y = c_Gap, m_Row;
    int m_ChangedFrom = int.MaxValue;
    bool m_IsFull, m_IsNew = true;

    /// <param name="file">Keeps the fields from one start to the next; none when empty.</param>
    internal FieldAtlas(string file) => m_Store = new FieldStore(file);

    /// <summary>Rows from the top, one byte a texel. Made when first asked for: programs without a window never do.</summary>
    public byte[] Pixels => field ??= new byte[c_Width * c_Height];

    /// <summary>Grows whenever something new can be drawn.</summary>
    public int Version { get; private set; }

    /// <summary>Rows in use.</summary>
    public int Height => Math.Min(c_Height, m_Y + m_Row + c_Gap);

    /// <summary>Fields asked for that are not here yet.</summary>
    public int Waiting { get; private set; }

    /// <summary>Rows that changed since the last call.</summary>
    public (int First, int Count) TakeChanges()
    {
        int first = Math.Min(m_ChangedFrom, Height);
        m_ChangedFrom = int.MaxValue;
        return (first, Height - first);
    }

    /// <summary>Has them made on another thread, unless they are on disk.</summary>
    internal void Ask(FieldCell[] cells, ulong[] keys, Func<FieldPicture[]> make)
    {
        foreach (var cell in cells) cell.State = EFieldState.Asked;
        Waiting += cells.Length;
        Task.Run(() =>
        {
            var pictures = m_Store.GetOrMake(keys, make);
            for (int i = 0; i < cells.Length; i++) m_Made.Enqueue((cells[i], pictures[i]));
        });
    }

    /// <summary>Takes in what the other threads have made.</summary>
    internal void Collect()
    {
        while (m_Made.TryDequeue(out var made))
        {
            Waiting--;
            Put(made.Cell, made.Picture);
            Version++;
        }
        if (Waiting > 0) return;
        m_IsNew &= m_IsFull;
        m_Store.SaveSoon();
    }

    /// <summary>After a change of language most letters in it are of no more use. What is still shown is asked for again.</summary>
    /// <returns>Whether everything has to be painted again.</returns>
    internal bool StartAgainWhenFull()
    {
        // What does not even fit when nothing old is left would only go round in a circle.
        if (!m_IsFull || m_IsNew || Waiting > 0) return false;
        foreach (var cell in m_Cells) (cell.State, cell.Width) = (EFieldState.New, 0);
        m_Cells.Clear();
        Array.Clear(Pixels);
        (m_X, m_Y, m_Row, m_ChangedFrom, m_IsFull, m_IsNew) = (c_Gap, c_Gap, 0, 0, false, true);
        return true;
    }

    internal void Stop() => m_Store.Save();

    void Put(FieldCell cell, FieldPicture picture)
    {
        cell.State = EFieldState.Ready;
        m_Cells.Add(cell);
        if (picture.Width == 0) return;
        if (m_X + picture.Width + c_Gap > c_Width) (m_X, m_Y, m_Row) = (c_Gap, m_Y + m_Row + c_Gap, 0);
        if (m_Y + picture.Height + c_Gap > c_Height)
        {
            if (!m_IsFull && m_IsNew) Log.Error("The atlas of letters and icons is full; new ones stay invisible.");
            m_IsFull = true;
            return;
        }
        for (int y = 0; y < picture.Height; y++)
            Array.Copy(picture.Pixels, y * picture.Width, Pixels, (m_Y + y) * c_Width + m_X, picture.Width);
        (cell.U, cell.V, cell.Width, cell.Height, cell.X, cell.Y) = (m_X, m_Y, picture.Width, picture.Height, picture.X, picture.Y);
        m_ChangedFrom = Math.Min(m_ChangedFrom, m_Y);
        m_Row = Math.Max(m_Row, picture.Height);
        m_X += picture.Width + c_Gap;
    }
}
