using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Match.Bots.Parallel;

/// <summary>Only its mission; the next one can begin.</summary>
public sealed class NoParallelActionState(VoduzBotApp bot) : ParallelActionState(bot, EBotParallelAction.NoParallelAction);
