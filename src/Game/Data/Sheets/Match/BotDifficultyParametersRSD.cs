namespace PawBrawl.Data.Sheets.Match;

/// <summary>
/// How much gentle bots hold back. A chance of p is a draw between 0 and p that must stay below 1 - difficulty; a bot's
/// waits are half to all of what stands here, times 1 - difficulty.
/// </summary>
public sealed class BotDifficultyParametersRSD : SingleRowRSD<BotDifficultyParametersRSD>, ISheet
{
    static string ISheet.Sheet => "BotDifficultyParameters";

    /// <summary>For helping itself beside its mission; drawn in every frame. The wait comes on top of the weapon's.</summary>
    [Within(0.01, 100)] public float ParallelActionProba { get; set; }
    [Within(0, 60)] public float ParallelActionCoolDown { get; set; }

    /// <summary>For calling a buddy; the waits are those between two calls, and before the first of a mission.</summary>
    [Within(0.01, 100)] public float SpawnBuddiesProba { get; set; }
    [Within(0, 60)] public float SpawnBuddiesCoolDown { get; set; }
    [Within(0, 60)] public float SpawnBuddyMissionDelay { get; set; }

    /// <summary>How much better another mission must look before a gentle bot gives up its own.</summary>
    [Within(0, 1)] public float Stubbornness { get; set; }
}
