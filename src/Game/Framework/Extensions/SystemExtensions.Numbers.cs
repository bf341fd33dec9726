/*
 * Tests ranges, turns fractions into whole numbers and back, and narrows integers. The range tests
 * with exclusive bounds all end in the double version that has a flag for each bound. ToInt and
 * ToFloat share PowerOf10 as their scale, and the narrowing of integers goes through Limit, so
 * that the casts after it lose nothing.
 */
namespace PawBrawl.Framework.Extensions;

public static partial class SystemExtensions
{
    /// <summary>
    /// Both bounds belong to the range; NaN is never inside.
    /// </summary>
    public static bool IsBetween(this float value, float minValue, float maxValue) => value >= minValue && value <= maxValue;
    public static bool IsBetween(this double value, double minValue, double maxValue) => value >= minValue && value <= maxValue;
    public static bool IsBetween(this float value, float minValue, float maxValue, bool Exclusive) => IsBetween((double)value, minValue, maxValue, Exclusive, Exclusive);
    public static bool IsBetween(this double value, double minValue, double maxValue, bool Exclusive) => IsBetween(value, minValue, maxValue, Exclusive, Exclusive);
    /// <summary>
    /// The cast selects the double overload; without it this method would call itself forever.
    /// Widening a float is exact, so the result stays the same.
    /// </summary>
    public static bool IsBetween(this float value, float minValue, float maxValue, bool minExclusive, bool maxExclusive) => IsBetween((double)value, minValue, maxValue, minExclusive, maxExclusive);
    public static bool IsBetween(this double value, double minValue, double maxValue, bool minExclusive, bool maxExclusive) =>
        (minExclusive ? value > minValue : value >= minValue) && (maxExclusive ? value < maxValue : value <= maxValue);

    public static bool MoreOrLessEquals(this float obj, float f, float precision) => Matht.MoreOrLessEquals(obj, f, precision);
    public static bool MoreOrLessEquals(this double obj, double f, double precision) => Matht.MoreOrLessEquals(obj, f, precision);

    /// <summary>As a whole number that counts in so many decimals, 0 to 9: 1.2345 with 2 gives 123.</summary>
    public static int ToInt(this float obj, int decimals) => (int)Math.Round(Math.Round((double)obj, decimals) * PowerOf10(decimals));
    /// <summary>
    /// Undoes ToInt except for the decimals it dropped: 123 with 2 gives 1.23. The cast keeps the
    /// division from being a whole-number one.
    /// </summary>
    public static float ToFloat(this int obj, int decimals) => obj / (float)PowerOf10(decimals);

    /// <summary>Numbers out of range are limited and reported.</summary>
    public static byte ToByte(this int value) => (byte)Limit(value, byte.MinValue, byte.MaxValue, "byte");
    /// <summary>
    /// Widened to reach the limiting overload instead of itself: 300 gives 255 and -5 gives 0.
    /// </summary>
    public static byte ToByte(this short value) => ToByte((int)value);
    public static short ToShort(this int value) => (short)Limit(value, short.MinValue, short.MaxValue, "short");

    public static bool ToBool(this int value) => value != 0;
    public static bool ToBool(this byte value) => value != 0;
    public static int ToInt(this bool value) => value ? 1 : 0;
    public static byte ToByte(this bool value) => value ? (byte)1 : (byte)0;

    /// <summary>
    /// Gives 1 for 0 decimals; 9 is the most whose power fits in an int.
    /// </summary>
    static int PowerOf10(int decimals)
    {
        int power = 1;
        for (int i = 0; i < decimals; i++) power *= 10;
        return power;
    }

    static int Limit(int value, int min, int max, string kind)
    {
        if (value < min) TQLog.Warning($"{kind} underflow - {value}");
        else if (value > max) TQLog.Warning($"{kind} overflow - {value}");
        return Math.Clamp(value, min, max);
    }
}
