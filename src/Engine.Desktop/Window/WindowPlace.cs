using System.Globalization;

namespace PawBrawl.Engine.Desktop;

public enum EWindowMode { Window, Maximised, FullScreen }

/// <summary>A window on the displays. While it covers one, the numbers say where it returns to.</summary>
public sealed record WindowPlace(int X, int Y, int Width, int Height, EWindowMode Mode)
{
    /// <summary>None for anything that is no window's place.</summary>
    public static WindowPlace? Parse(string text)
    {
        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (parts.Length != 5 || !Enum.TryParse(parts[4], out EWindowMode mode) || !Enum.IsDefined(mode)) return null;
        var numbers = new int[4];
        for (int i = 0; i < 4; i++)
            if (!int.TryParse(parts[i], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out numbers[i])) return null;
        return numbers[2] >= GameWindow.c_SmallestWidth && numbers[3] >= GameWindow.c_SmallestHeight ? new(numbers[0], numbers[1], numbers[2], numbers[3], mode) : null;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{X} {Y} {Width} {Height} {Mode}");
}
