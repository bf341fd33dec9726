using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Match.Fighters;

/// <summary>A player's score as a grade.</summary>
/// <param name="Rank">From S+ down to F.</param>
/// <param name="Allocation">How many shares of the team's crystals it takes.</param>
public sealed record PTScoreRank(int Score, string Rank, int Allocation)
{
    static PTScoreRank[]? s_ScoresRef;

    /// <summary>The least score of each grade, the best first.</summary>
    public static IReadOnlyList<PTScoreRank> GetScoresRef() => s_ScoresRef ??= BattleSettleRSD.Instance is { } sheet ?
    [
        new(sheet.RankS2, "S+", 13), new(sheet.RankS1, "S", 12), new(sheet.RankS0, "S-", 11),
        new(sheet.RankA2, "A+", 10), new(sheet.RankA1, "A", 9), new(sheet.RankA0, "A-", 8),
        new(sheet.RankB2, "B+", 7), new(sheet.RankB1, "B", 6), new(sheet.RankB0, "B-", 5),
        new(sheet.RankC2, "C+", 4), new(sheet.RankC1, "C", 3), new(sheet.RankC0, "C-", 2),
        new(sheet.RankD, "D", 1), new(sheet.RankF, "F", 0),
    ] : throw new InvalidOperationException("The sheet BattleSettle is not loaded.");

    /// <summary>The best grade that the score is enough for; F for less than any takes.</summary>
    public static PTScoreRank GetScore(int score)
    {
        var grades = GetScoresRef();
        return (grades.FirstOrDefault(grade => grade.Score <= score) ?? grades[^1]) with { Score = score };
    }
}
