namespace PawBrawl.Data.Sheets.General;

public sealed class TimeRSD : SingleRowRSD<TimeRSD>, ISheet
{
    static string ISheet.Sheet => "Time";

    /// <summary>How far the game's time scale moves to its target in a frame of 1/60 s.</summary>
    [Within(0, 1)] public float SmoothValue { get; set; }
    public float TimePressureStrength { get; set; }
    public float GameEndTime_Lose { get; set; }
    public float GameEndTime_Win { get; set; }
}
