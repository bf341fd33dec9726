/*
 * Offers the active, non-debug matchmaking queues in their set order, and reports a fault when the
 * sheet would leave none to choose from.
 */
namespace PawBrawl.Data.Sheets.Match;

/// <summary>Matchmaking queues that a developer can choose from.</summary>
public sealed class PlayFabQueuesRSD : BaseRSD, ISheet, ISheetRules
{
    static SheetList<PlayFabQueuesRSD>? s_Queues;

    static string ISheet.Sheet => "PlayFabQueues";

    [Key] public string Name { get; set; } = "";
    public bool IsActive { get; set; }
    public bool AllocateServer { get; set; }

    /// <summary>Never offered.</summary>
    public bool IsDebug { get; set; }
    public int OrderInList { get; set; }

    public static IReadOnlyList<PlayFabQueuesRSD> PlayFabQueues => Table.Rows;

    /// <summary>
    /// Filled reads s_Queues only when it runs, after the assignment here. Queues with an equal
    /// OrderInList keep their sheet order, as OrderBy is stable.
    /// </summary>
    static SheetList<PlayFabQueuesRSD> Table => s_Queues ??= new()
    {
        Arrange = static rows => rows.Where(static queue => queue.IsActive && !queue.IsDebug).OrderBy(static queue => queue.OrderInList),
        Filled = static () => TQLog.Info($"Loaded {s_Queues!.Rows.Count} matchmaking queue(s)"),
    };

    public static void Init() => Table.Fetch();

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content)
    {
        // The same condition as in Arrange; change both together, or this check no longer speaks
        // for the offered list.
        if (!content.Rows<PlayFabQueuesRSD>().Exists(static queue => queue is { IsActive: true, IsDebug: false })) yield return "no queue is offered";
    }
}
