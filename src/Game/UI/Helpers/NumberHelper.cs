namespace PawBrawl.UI.Helpers;

/// <summary>Waits for its first user.</summary>
public static class NumberHelper
{
    static readonly (float Size, string Sign)[] s_Units = [(1e9f, "B"), (1e6f, "M"), (1e3f, "K")];

    /// <summary>1500 as 1K: whole units, rounded down.</summary>
    public static string AbbreviateBigNumbers(int number)
    {
        foreach (var (size, sign) in s_Units)
            if (number >= (int)size) return MathF.Floor(number / size) + sign;
        return number.ToString();
    }
}
