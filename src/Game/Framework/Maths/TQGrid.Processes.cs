namespace PawBrawl.Framework.Maths;

/// <summary>Calls for every occupied cell of a part of the grid.</summary>
public partial class TQGrid<T>
{
    /// <param name="originIdx">The centre; -1 for parts that have none.</param>
    public delegate void ProcessHandler(T element, int idx, int i, int j, int originIdx = -1, int originI = -1, int originJ = -1);

    public void RowProcess2D(int j, ProcessHandler? process)
    {
        if (HasRow(j) && IsProcess(process)) Run(0, j, Width, j + 1, process);
    }

    public void RowProcess1D(int idx, ProcessHandler? process)
    {
        if (HasIndex(idx)) RowProcess2D(idx / Width, process);
    }

    public void ColumnProcess2D(int i, ProcessHandler? process)
    {
        if (HasColumn(i) && IsProcess(process)) Run(i, 0, i + 1, Height, process);
    }

    public void ColumnProcess1D(int idx, ProcessHandler? process)
    {
        if (HasIndex(idx)) ColumnProcess2D(idx % Width, process);
    }

    /// <summary>The row and then the column of a cell, which itself comes twice.</summary>
    public void CrossProcess(int i, int j, ProcessHandler? process)
    {
        if (!HasCell(i, j) || !IsProcess(process)) return;
        Run(0, j, Width, j + 1, process, i, j);
        Run(i, 0, i + 1, Height, process, i, j);
    }

    public void CrossProcess(int idx, ProcessHandler? process)
    {
        if (HasIndex(idx)) CrossProcess(idx % Width, idx / Width, process);
    }

    /// <summary>A square twice as wide as the half, with one cell more before the centre than after it.</summary>
    public void SquareProcess(int i, int j, int halfSide, ProcessHandler? process)
    {
        if (HasCell(i, j) && IsProcess(process) && halfSide >= 1) Run(i - halfSide, j - halfSide, i + halfSide, j + halfSide, process, i, j);
    }

    /// <summary>From one cell up to, but not including, the column and row of another.</summary>
    public void SquareProcess(int i1, int j1, int i2, int j2, ProcessHandler? process)
    {
        if (HasCell(i1, j1) & HasCell(i2, j2) && IsProcess(process)) Run(i1, j1, i2, j2, process);
    }

    public void SquareProcess(int idx1, int idx2, ProcessHandler? process)
    {
        if (HasIndex(idx1) & HasIndex(idx2)) SquareProcess(idx1 % Width, idx1 / Width, idx2 % Width, idx2 / Width, process);
    }

    /// <summary>The cells around one: all 9 for a radius of 1, 21 for 2.</summary>
    public void CircleProcess(int i, int j, int radius, ProcessHandler? process)
    {
        if (!HasCell(i, j) || !IsProcess(process) || radius < 1) return;
        int origin = i + j * Width;
        for (int dx = -radius - 1; dx <= radius + 1; dx++)
            for (int dy = -radius - 1; dy <= radius + 1; dy++)
                if (IsInDisc(dx, dy, radius)) Visit(i + dx, j + dy, process, origin, i, j);
    }

    public void CircleProcess(int idx, int radius, ProcessHandler? process)
    {
        if (HasIndex(idx)) CircleProcess(idx % Width, idx / Width, radius, process);
    }

    void Run(int i1, int j1, int i2, int j2, ProcessHandler process, int originI = -1, int originJ = -1)
    {
        int origin = originI < 0 ? -1 : originI + originJ * Width;
        for (int x = i1; x < i2; x++)
            for (int y = j1; y < j2; y++) Visit(x, y, process, origin, originI, originJ);
    }

    void Visit(int i, int j, ProcessHandler process, int origin, int originI, int originJ)
    {
        if (HasCell(i, j) && m_TQGrid![i + j * Width] is { } element) process(element, i + j * Width, i, j, origin, originI, originJ);
    }

    bool IsProcess([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] ProcessHandler? process)
    {
        if (process == null) Report("Delegate not valid");
        return process != null;
    }
}
