namespace PawBrawl.Data.Sheets.Match;

/// <summary>Names for bots, and for players without one. Shuffled when read, then handed out in turn.</summary>
public sealed class BotNameRSD : BaseRSD, ISheet
{
    const string c_DefaultBotName = "T.A.B.";

    static readonly List<string> s_BotNameDatabase = [];
    static int s_FetchCount;
    static bool s_Registered;

    static string ISheet.Sheet => "BotNames";

    [Key] public string Name { get; set; } = "";

    public static void Init()
    {
        FetchLines();
        if (s_Registered) return;
        s_Registered = true;
        RSD.RegisterOnPullSuccess(FetchLines, isRsdObject: true);
    }

    public static string GetRandomBotName()
    {
        if (s_BotNameDatabase.Count == 0)
        {
            TQLog.Warning("Bot name database is empty");
            return c_DefaultBotName;
        }
        s_FetchCount = (s_FetchCount + 1) % s_BotNameDatabase.Count;
        return s_BotNameDatabase[s_FetchCount];
    }

    static void FetchLines()
    {
        s_BotNameDatabase.Clear();
        s_BotNameDatabase.AddRange(RSD.GetSheet<BotNameRSD>("BotNames").Select(row => row.Name).Where(name => name.Length > 0));
        s_BotNameDatabase.Randomize();
    }
}
