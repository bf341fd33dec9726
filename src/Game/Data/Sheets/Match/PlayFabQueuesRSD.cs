namespace PawBrawl.Data.Sheets.Match;

/// <summary>Matchmaking queues that a developer can choose from.</summary>
public sealed class PlayFabQueuesRSD : BaseRSD, ISheet, ISheetRules
{
    static List<PlayFabQueuesRSD>? s_Queues;
    static bool s_Registered;

    static string ISheet.Sheet => "PlayFabQueues";

    [Key] public string Name { get; set; } = "";
    public bool IsActive { get; set; }
    public bool AllocateServer { get; set; }

    /// <summary>Never offered.</summary>
    public bool IsDebug { get; set; }
    public int OrderInList { get; set; }

    public static List<PlayFabQueuesRSD> PlayFabQueues
    {
        get
        {
            if (s_Queues == null) Init();
            return s_Queues!;
        }
    }

    public static void Init()
    {
        FetchLines();
        if (s_Registered) return;
        s_Registered = true;
        RSD.RegisterOnPullSuccess(FetchLines, isRsdObject: true);
    }

    static void FetchLines()
    {
        s_Queues = [.. RSD.GetSheet<PlayFabQueuesRSD>("PlayFabQueues").Where(queue => queue.IsActive && !queue.IsDebug).OrderBy(queue => queue.OrderInList)];
        TQLog.Log("Infos", $"Loaded {s_Queues.Count} matchmaking queue(s)");
    }

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content)
    {
        if (!content.Rows<PlayFabQueuesRSD>().Exists(static queue => queue is { IsActive: true, IsDebug: false })) yield return "no queue is offered";
    }
}
