using System.Runtime.CompilerServices;

namespace PawBrawl.Framework.Maths;

/// <summary>
/// A grid of cells, column i and row j, or one index row after row. Empty cells are skipped by whatever walks the grid.
/// Wrong arguments change nothing and, if wanted, are logged.
/// </summary>
public partial class TQGrid<T> : TQObject
{
    T?[]? m_TQGrid;
    bool m_LogError;

    /// <summary>The cells themselves; none before <see cref="Setup"/>.</summary>
    public T?[]? TQArrayGrid => m_TQGrid;
    public int Width { get; private set; }
    public int Height { get; private set; }
    public int ArraySize { get; private set; }

    /// <summary>Gives the grid its size, once.</summary>
    /// <returns>True when it failed.</returns>
    public bool Setup(int width, int height, bool logError = false)
    {
        m_LogError = logError;
        bool isWrong = width < 1 || height < 1, isSetUp = m_TQGrid != null;
        if (isWrong) Report("Warning! Wrong size given. Width and Height should be > 0.");
        if (isSetUp) Report("Warning! TQGrid already setup.");
        if (isWrong || isSetUp) return true;
        (Width, Height, ArraySize) = (width, height, width * height);
        m_TQGrid = new T?[ArraySize];
        return false;
    }

    public void Clear()
    {
        if (m_TQGrid != null) Array.Clear(m_TQGrid);
    }

    /// <summary>False for an empty cell as well.</summary>
    public bool GetElement(int i, int j, out T element)
    {
        element = HasCell(i, j) ? m_TQGrid![i + j * Width]! : default!;
        return element != null && Has(i, j);
    }

    public bool GetElement(int idx, out T element)
    {
        element = HasIndex(idx) ? m_TQGrid![idx]! : default!;
        return element != null && (uint)idx < (uint)ArraySize;
    }

    /// <summary>Writes a row into an array of at least the grid's width, made if none is given. Empty cells leave it as it was.</summary>
    public T?[]? GetRow(int j, ref T?[]? row) => HasRow(j) ? Copy(ref row, Width, j * Width, 1) : null;

    public T?[]? GetColumn(int i, ref T?[]? column) => HasColumn(i) ? Copy(ref column, Height, i, Width) : null;

    /// <summary>The cells around one, in a fixed order; those that are empty or outside leave a gap.</summary>
    public bool GetCircle(int i, int j, int radius, out T?[]? circle)
    {
        circle = null;
        if (!HasCell(i, j) || radius < 1) return false;
        circle = new T?[CountDisc(radius)];
        int slot = 0;
        for (int dx = -radius - 1; dx <= radius + 1; dx++)
            for (int dy = -radius - 1; dy <= radius + 1; dy++)
            {
                if (!IsInDisc(dx, dy, radius)) continue;
                if (HasCell(i + dx, j + dy)) circle[slot] = m_TQGrid![i + dx + (j + dy) * Width];
                slot++;
            }
        return true;
    }

    public bool GetCircle(int idx, int radius, out T?[]? circle)
    {
        circle = null;
        return HasIndex(idx) && GetCircle(idx % Width, idx / Width, radius, out circle);
    }

    public bool SetElement(T? element, int i, int j)
    {
        if (HasCell(i, j))
        {
            m_TQGrid![i + j * Width] = element;
            return true;
        }
        if (element == null) Report("Element not valid. element :");
        return false;
    }

    public bool SetElement(T? element, int idx) => HasIndex(idx) && SetElement(element, idx % Width, idx / Width);

    public void SwapElements(int idxA, int idxB)
    {
        if (HasIndex(idxA) && HasIndex(idxB)) (m_TQGrid![idxA], m_TQGrid[idxB]) = (m_TQGrid[idxB], m_TQGrid[idxA]);
    }

    /// <summary>Logs every cell; empty ones as invalid.</summary>
    public virtual void LogGrid()
    {
        for (int idx = 0; idx < ArraySize; idx++)
            if (m_TQGrid![idx].IsValid($"element at x : {idx % Width}; y : {idx / Width}")) TQLog.Info(m_TQGrid[idx]!.ToString()!);
    }

    T?[] Copy(ref T?[]? to, int count, int first, int step)
    {
        to ??= new T?[count];
        for (int k = 0; k < count; k++)
            if (m_TQGrid![first + k * step] is { } element) to[k] = element;
        return to;
    }

    static bool IsInDisc(int dx, int dy, int radius) => dx * dx + dy * dy <= radius * radius + 1;

    static int CountDisc(int radius)
    {
        int count = 0;
        for (int dx = -radius - 1; dx <= radius + 1; dx++)
            for (int dy = -radius - 1; dy <= radius + 1; dy++)
                if (IsInDisc(dx, dy, radius)) count++;
        return count;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    bool Has(int i, int j) => (uint)i < (uint)Width && (uint)j < (uint)Height;

    bool HasCell(int i, int j)
    {
        if (Has(i, j)) return true;
        if (m_LogError) ReportOutside(i, j);
        return false;
    }

    bool HasColumn(int i) => HasCell(i, 0);
    bool HasRow(int j) => HasCell(0, j);

    bool HasIndex(int idx)
    {
        if ((uint)idx < (uint)ArraySize) return true;
        if (m_TQGrid == null) Report("TQGrid array not setup");
        Report($"Index out of array bound. idx :{idx}. Array from 0 to {ArraySize}");
        return false;
    }

    void ReportOutside(int i, int j)
    {
        if (m_TQGrid == null) Report("TQGrid array not setup");
        if ((uint)i >= (uint)Width) Report($"Index i (width) out of bound. i: {i}. Array from 0 to {Width}");
        if ((uint)j >= (uint)Height) Report($"Index j (height) out of bound. j: {j}. Array from 0 to {Height}");
    }

    void Report(string fault)
    {
        if (m_LogError) TQLog.Error(fault);
    }
}
