/*
 * Writes general events such as levels, adverts and the tutorial as text lines to one channel of
 * the log. The public methods are static and end in Tell, which puts the line together; those for
 * levels go through TellLevel, which may add a second, shorter event. Initialize takes effect once
 * for the whole program and logs revision and market. Events sent before it are still logged,
 * apart from that second event.
 */
using PawBrawl.Online.Boot;
using PawBrawl.Services.Input;

namespace PawBrawl.Online.Analytics;

/// <summary>The framework's own events, which any game has: lines of the log's channel "TQAnalytics". What the game reports goes through <see cref="AmplitudeAnalytics"/>.</summary>
public sealed class TQAnalytics : TQObject
{
    const string c_Tag = "TQAnalytics";

    /// <summary>
    /// Shared by all instances, so a second object is caught too. Nothing in this class sets it
    /// back.
    /// </summary>
    static bool s_IsInitialized;

    /// <summary>Where the game was bought.</summary>
    public static string Market { get; set; } = "";

    public override void Initialize()
    {
        base.Initialize();
        // The base has already been initialised by now; only the two opening events are left out
        // for a second object.
        if (s_IsInitialized)
        {
            TQLog.Error("TQAnalytics is already initialized, do not create more than one TQAds class");
            return;
        }
        s_IsInitialized = true;
        Custom("Revision", "Revision", $"Git{Revision.c_RevisionNumber}");
        // Market is read here, so it has to be set before Initialize for this line to show it.
        Custom("Market", "Market", Market);
    }

    public static void Custom(string eventName) => Tell(eventName);
    public static void Custom(string eventName, string key, string value) => Tell(eventName, key, value);
    public static void TutorialStart() => Tell("TutorialStart");
    public static void TutorialComplete() => Tell("TutorialComplete");

    public static void LevelStart(string levelName, string gameMode) => TellLevel("Start", levelName, gameMode);
    /// <summary>
    /// Index and skin become one value: 3 and "Fox" in mode "Duel" give "LevelStart: 3 Fox, Duel".
    /// </summary>
    public static void LevelStart(int levelIndex, string skin, string gameMode) => TellLevel("Start", $"{levelIndex} {skin}", gameMode);
    public static void LevelComplete(string levelName, string gameMode) => TellLevel("Complete", levelName, gameMode);
    public static void LevelComplete(int levelIndex, string gameMode) => TellLevel("Complete", levelIndex, gameMode);
    public static void LevelFail(string levelName, string gameMode) => TellLevel("Fail", levelName, gameMode);
    public static void LevelFail(int levelIndex, string gameMode) => TellLevel("Fail", levelIndex, gameMode);
    public static void LevelQuit(string levelName, string gameMode) => TellLevel("Quit", levelName, gameMode);
    public static void LevelQuit(int levelIndex, string gameMode) => TellLevel("Quit", levelIndex, gameMode);

    public static void SkinUpgrade(string skin, int levelIndex) => Tell("SkinUpgrade", skin, levelIndex);
    public static void BaughtPremiumSkin(string skin) => Tell("BaughtPremiumSkin", skin);
    public static void CheatActivated() => Tell("CheatActivated");
    public static void OnNoThanks() => Tell("OnNoThanks");

    /// <param name="context">Where in the game it is shown.</param>
    public static void AdStart(bool rewarded, string context, string network) => Tell("AdStart", rewarded, context, network);
    public static void AdSkip(bool rewarded, string context, string network) => Tell("AdSkip", rewarded, context, network);
    public static void AdComplete(bool rewarded, string context, string network) => Tell("AdComplete", rewarded, context, network);

    /// <summary>
    /// Takes the level as an object so that names and indexes share one path.
    /// </summary>
    static void TellLevel(string what, object level, string gameMode)
    {
        Tell("Level" + what, level, gameMode);
        // The second event joins step and mode in its name: "Start" and "Duel" give "Start_Duel",
        // without the level. It is left out when there is no mode, before Initialize, and while
        // cheats are on; the first line is logged in all these cases.
        if (gameMode.Length > 0 && s_IsInitialized && !CheatActivator.CheatEnabled) Custom($"{what}_{gameMode}");
    }

    static void Tell(string eventName, params ReadOnlySpan<object> values)
    {
        // Asks the channel first, so that no text is built when it is off. Without values the line
        // is the bare name, with no colon.
        if (TQLog.CanLog(c_Tag)) TQLog.Log(c_Tag, eventName + (values.IsEmpty ? "" : ": " + string.Join(", ", values!)));
    }
}
