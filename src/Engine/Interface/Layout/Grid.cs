using System.Numerics;

namespace PawBrawl.Engine.Interface.Layout;

/// <summary>Children of one size in rows, from the upper left.</summary>
public sealed class Grid : Stack
{
    public Vector2 Cell { get; set { field = Vector2.Max(value, Vector2.One); Changed(); } } = new(100);

    /// <summary>0 takes as many as fit.</summary>
    public int Columns { get; set { field = value; Changed(); } }

    /// <summary>Widens the cells until a row is filled.</summary>
    public bool Fills { get; set { field = value; Changed(); } }

    /// <summary>Side by side in its present width.</summary>
    public int Across => ColumnsIn(Get<Area>()!.Width - Sides);

    internal override Vector2 NaturalSize(float width)
    {
        Collect();
        int columns = ColumnsIn(width - Sides), rows = (Items.Count + columns - 1) / columns;
        int across = Math.Min(columns, Math.Max(1, Items.Count));
        return new(across * (Cell.X + Gap) - Gap + Sides, Math.Max(0, rows * (Cell.Y + Gap) - Gap) + Ends);
    }

    internal override void Arrange(Area area)
    {
        Collect();
        float room = area.Width - Sides;
        int columns = ColumnsIn(room);
        var cell = Fills ? Cell with { X = (room - (columns - 1) * Gap) / columns } : Cell;
        int across = Math.Min(columns, Math.Max(1, Items.Count));
        float left = Padding.X + (room - across * (cell.X + Gap) + Gap) * Align.X;
        for (int i = 0; i < Items.Count; i++)
        {
            var corner = new Vector2(left + i % columns * (cell.X + Gap), area.Height - Padding.Y - i / columns * (cell.Y + Gap) - cell.Y);
            Items[i].PutAt(corner, cell);
        }
    }

    int ColumnsIn(float room) => Columns > 0 ? Columns : float.IsFinite(room) ? Math.Max(1, (int)((room + Gap + 0.01f) / (Cell.X + Gap))) : Math.Max(1, Items.Count);
}
