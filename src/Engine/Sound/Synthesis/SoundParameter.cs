namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>
/// How a parameter acts on an event: a label picks the recipe, a number moves level and pitch.
/// "Velocity:0..20,gain:-8..2,pitch:-5..7" or "Lead:Leading,TeamLeading".
/// </summary>
sealed class SoundParameter
{
    readonly record struct Span(double From, double To)
    {
        public double At(double share) => From + (To - From) * share;
    }

    Span m_Values, m_Gain, m_HalfTones;

    SoundParameter(string name) => Name = name;

    public string Name { get; }

    /// <summary>The labels that pick this recipe; none for a number.</summary>
    public string[] Labels { get; private init; } = [];

    public static SoundParameter Parse(string text)
    {
        var colon = text.IndexOf(':');
        if (colon < 0) throw new FormatException($"'{text}' names no values");

        var name = text[..colon];
        var values = text[(colon + 1)..].Split(',');
        if (!values[0].Contains("..")) return new(name) { Labels = values };

        var parameter = new SoundParameter(name) { m_Values = ReadSpan(values[0]) };
        foreach (var value in values.Skip(1))
        {
            if (value.StartsWith("gain:")) parameter.m_Gain = ReadSpan(value[5..]);
            else if (value.StartsWith("pitch:")) parameter.m_HalfTones = ReadSpan(value[6..]);
            else throw new FormatException($"unknown effect of a parameter: {value}");
        }
        return parameter;
    }

    /// <summary>dB and half tones for a value.</summary>
    public (double Gain, double HalfTones) At(double value)
    {
        var share = Math.Clamp((value - m_Values.From) / (m_Values.To - m_Values.From), 0, 1);
        return (m_Gain.At(share), m_HalfTones.At(share));
    }

    static Span ReadSpan(string text)
    {
        var dots = text.IndexOf("..", StringComparison.Ordinal);
        return new(RecipeText.Number(text[..dots]), RecipeText.Number(text[(dots + 2)..]));
    }
}
