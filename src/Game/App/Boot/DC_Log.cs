namespace PawBrawl.App.Boot;

/// <summary>Which channels of the log are written.</summary>
public sealed class DC_Log : DebugComponent<DC_Log>
{
    public bool ErrorLogEnabled { get; set; } = true;
    public bool WarningLogEnabled { get; set; } = true;
    public bool DebugLogEnabled { get; set; }
    public bool ObjectLogEnabled { get; set; }
    public bool InfoLogEnabled { get; set; }
    public bool DeviceLogEnabled { get; set; }
    public bool ClientLogEnabled { get; set; }
    public bool TimeProfilerLogEnabled { get; set; }
    public bool SingletonLogEnabled { get; set; }
    public bool NetLogEnabled { get; set; }
    public bool MusicLogEnabled { get; set; }
    public bool OverworldLogEnabled { get; set; }
    public bool InternetConnectivityLogEnabled { get; set; }
    public bool FSMLogEnabled { get; set; }
    public bool FSMStateLogEnabled { get; set; }
    public bool FSMDumpLogEnabled { get; set; } = true;
    public bool BatteryLogEnabled { get; set; }
    public bool UninputLogEnabled { get; set; }
    public bool AdsLogEnabled { get; set; }
    public bool AnalyticsLogEnabled { get; set; }
    public bool PlayfabLogEnabled { get; set; }
    public bool GraphQLLogEnabled { get; set; }

    public static void EnableLogs()
    {
        var on = Inst;
        foreach (var (channel, enabled) in (ReadOnlySpan<(string, bool)>)
        [
            ("Error", on.ErrorLogEnabled), ("Errors", on.ErrorLogEnabled), ("Warning", on.WarningLogEnabled), ("Warnings", on.WarningLogEnabled),
            ("Debug", on.DebugLogEnabled), ("Object", on.ObjectLogEnabled), ("Info", on.InfoLogEnabled), ("Device", on.DeviceLogEnabled),
            ("Client", on.ClientLogEnabled), ("TimeProfiler", on.TimeProfilerLogEnabled), ("Singleton", on.SingletonLogEnabled), ("Net", on.NetLogEnabled),
            ("MusicManager", on.MusicLogEnabled), ("Overworld", on.OverworldLogEnabled), ("Connectivity", on.InternetConnectivityLogEnabled),
            ("FSM", on.FSMLogEnabled), ("FSMState", on.FSMStateLogEnabled), ("FSMDump", on.FSMDumpLogEnabled), ("Battery", on.BatteryLogEnabled),
            ("Input", on.UninputLogEnabled), ("TQAnalytics", on.AnalyticsLogEnabled), ("TQAds", on.AdsLogEnabled), ("Playfab", on.PlayfabLogEnabled),
            ("GraphQL", on.GraphQLLogEnabled),
        ]) TQLog.EnableLogType(channel, enabled);
    }
}
