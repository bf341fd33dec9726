/*
 * Reads one entry of a draw pool from text; Parse relies on TryParse and turns its false into a
 * FormatException.
 */
using System.Globalization;
using PawBrawl.Data.Creatures;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>A species and how often it is drawn, such as "Fluffkin 4".</summary>
public readonly record struct RandomBuddy(EBuddy Buddy, int PoolCount) : IParsable<RandomBuddy>
{
    public static RandomBuddy Parse(string s, IFormatProvider? provider) => TryParse(s, provider, out var buddy) ? buddy : throw new FormatException($"'{s}' is no species with a number above 0.");

    public static bool TryParse(string? s, IFormatProvider? provider, out RandomBuddy result)
    {
        result = default;
        // Enum.TryParse also takes numerals, so IsDefined turns away numbers that name no species.
        if (s?.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var name, var number] || !Enum.TryParse(name, out EBuddy buddy) || !Enum.IsDefined(buddy)) return false;
        // NumberStyles.None allows digits only: "+4" and "-4" fail here, and 0 fails as below 1.
        if (!int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out int count) || count < 1) return false;
        result = new(buddy, count);
        return true;
    }
}
