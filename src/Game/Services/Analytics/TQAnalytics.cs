namespace PawBrawl.Services.Analytics;

/// <summary>What players do, as lines in the log.</summary>
public sealed class TQAnalytics : TQObject
{
    const string c_Tag = "TQAnalytics";

    public static void Custom(string eventName, string key, string value) => TQLog.Log(c_Tag, $"{eventName}: {key} = {value}");
    public static void LevelStart(string level, string text) => TQLog.Log(c_Tag, $"Level started: {level} {text}");
    public static void LevelQuit(string level, string text) => TQLog.Log(c_Tag, $"Level left: {level} {text}");
}
