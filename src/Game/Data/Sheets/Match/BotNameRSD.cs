/*
 * Gives out bot names from a shuffled list, going round it with a counter that all callers share.
 * Init comes first; until there are rows, callers get the default name.
 */
namespace PawBrawl.Data.Sheets.Match;

/// <summary>Names for bots, and for players without one. Shuffled when read, then handed out in turn.</summary>
public sealed class BotNameRSD : BaseRSD, ISheet
{
    const string c_DefaultBotName = "T.A.B.";

    static SheetList<BotNameRSD>? s_BotNameDatabase;
    static int s_FetchCount;

    static string ISheet.Sheet => "BotNames";

    [Key] public string Name { get; set; } = "";

    public static void Init() => (s_BotNameDatabase ??= new() { Arrange = Shuffle }).Fetch();

    public static string GetRandomBotName()
    {
        if (s_BotNameDatabase?.Rows is not { Count: > 0 } names)
        {
            TQLog.Warning("Bot name database is empty");
            return c_DefaultBotName;
        }
        // Counts before it reads: three names come as 1, 2, 0, 1. The remainder also keeps the
        // index valid when a newly read list is shorter.
        s_FetchCount = (s_FetchCount + 1) % names.Count;
        return names[s_FetchCount].Name;
    }

    static IEnumerable<BotNameRSD> Shuffle(IEnumerable<BotNameRSD> rows)
    {
        var named = rows.Where(static row => row.Name.Length > 0).ToList();
        named.Randomize();
        return named;
    }
}
