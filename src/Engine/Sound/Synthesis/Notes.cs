using System.Globalization;

namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>Notes by name ("F#4"), by number (A4 = 69) and by frequency.</summary>
static class Notes
{
    const string c_Steps = "C D EF G A B";

    public static int Number(string name)
    {
        var step = name.Length > 1 ? c_Steps.IndexOf(name[0]) : -1;
        if (step < 0 || name[0] == ' ') throw new FormatException($"'{name}' is no note");

        var at = 1;
        for (; at < name.Length && name[at] is '#' or 'b'; at++) step += name[at] == '#' ? 1 : -1;
        return step + 12 * (int.Parse(name.AsSpan(at), CultureInfo.InvariantCulture) + 1);
    }

    public static double Hertz(double number) => 440 * Ratio(number - 69);

    /// <summary>What a frequency is multiplied by to move it by so many half tones.</summary>
    public static double Ratio(double halfTones) => Math.Pow(2, halfTones / 12);
}
