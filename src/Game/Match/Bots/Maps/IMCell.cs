namespace PawBrawl.Match.Bots.Maps;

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

    public override string ToString() => $"{GetValue()} at ({x}; {y})";
}
