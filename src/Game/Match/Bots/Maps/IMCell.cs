namespace PawBrawl.Match.Bots.Maps;

public enum EIMCellCardinal { None = -1, North, South, East, West, Count }

/// <summary>One cell of an influence map. The numbers themselves lie in the map.</summary>
public readonly struct IMCell(InfluenceMap map, int x, int y)
{
    public (int X, int Y) Coordinate => (x, y);

    /// <summary>Above 0 where the map's team is the stronger one.</summary>
    public float GetValue() => map.History(x, y, 0);
    public void SetValue(float value) => map.SetCellValue(x, y, value);

    /// <summary>The last values, oldest first.</summary>
    public float[] GetBuffer()
    {
        var values = new float[InfluenceMap.c_BufferSize];
        for (int age = 0; age < values.Length; age++) values[^(age + 1)] = map.History(x, y, age);
        return values;
    }

    /// <summary>None towards the outermost cells. Waits for its first user: whole circles are summed row by row.</summary>
    public IMCell? GetNeightbor(EIMCellCardinal side) => side switch
    {
        EIMCellCardinal.North when y + 1 < map.Height - 1 => new IMCell(map, x, y + 1),
        EIMCellCardinal.South when y - 1 > 0 => new IMCell(map, x, y - 1),
        EIMCellCardinal.East when x + 1 < map.Width - 1 => new IMCell(map, x + 1, y),
        EIMCellCardinal.West when x - 1 > 0 => new IMCell(map, x - 1, y),
        _ => null,
    };

    public override string ToString() => $"{GetValue()} at ({x}; {y})";
}
