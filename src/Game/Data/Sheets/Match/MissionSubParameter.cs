namespace PawBrawl.Data.Sheets.Match;

/// <summary>
/// What one reading of the match means for a mission, written as "/-0.5": a slash turns the reading round, a minus makes it
/// count against the mission, the number is its weight among the others.
/// </summary>
public readonly record struct MissionSubParameter(bool Substract, bool Reverse, float Coefficient)
{
    /// <summary>Nothing for an empty cell.</summary>
    public static MissionSubParameter ConvertStringToSubParameter(string? text)
    {
        if (string.IsNullOrEmpty(text)) return default;
        bool reverse = text[0] == '/', substract = text.AsSpan(reverse ? 1 : 0).StartsWith("-");
        return new(substract, reverse, text[((reverse ? 1 : 0) + (substract ? 1 : 0))..].ParseFloat());
    }
}
