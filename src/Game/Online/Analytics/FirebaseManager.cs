/*
 * Keeps a short trail of the screens and scenes entered, and the id of the player who logged in.
 * Static events feed both from OnCreate until OnDestroyed. Report writes an error's type and stack
 * together with them to the ReportLog. It can be called directly, and OnCrash calls it for errors
 * that nobody caught.
 */
using System.Diagnostics;
using PawBrawl.Backend.Hosted;
using PawBrawl.Online.Session;

namespace PawBrawl.Online.Analytics;

/// <summary>Remembers where the player has been lately. An error that reaches him is told to the <see cref="ReportLog"/> together with that.</summary>
public sealed class FirebaseManager : TQBehaviourPersistantSingleton<FirebaseManager>
{
    const string c_Service = "crashes";
    /// <summary>
    /// Entries, counting screens and scenes together.
    /// </summary>
    const int c_LongestTrail = 40;

    /// <summary>The machines whose states are the game's screens.</summary>
    readonly string[] m_FsmReferences =
    [
        "StandaloneGameManager", "Game", "PBExpeditionAppState", "PBGardenPlayState_MenuState", "PBShelterAppState_MenuState", "AvatarCreationMenuStateFSM", "RootLoginMenuStateFSM",
        "PBMainLobbyPlayAppStateFSM", "PBPlaySubStateFSM",
    ];

    /// <summary>
    /// Oldest first. Report copies it to an array, because the log writes in the background while
    /// the trail goes on changing.
    /// </summary>
    readonly Queue<string> m_Trail = [];
    /// <summary>
    /// Empty until the first login succeeds; errors before that are reported without an id.
    /// </summary>
    string m_UserId = "";

    /// <param name="done">Called whether it could start or not.</param>
    public void InitializeFirebase(Action done)
    {
        TQLog.Info($"Errors are kept on this device, {World.Clock.RealTime:0.00} s after the start.");
        done();
    }

    /// <summary>Never the error's own words, which may hold anything.</summary>
    public void Report(Exception error) => ReportLog.Current?.Write(c_Service, "Error", new Dictionary<string, object?>
    {
        ["user_id"] = m_UserId,
        ["error"] = error.GetType().Name,
        ["at"] = new StackTrace(error, fNeedFileInfo: false).ToString().Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries),
        ["trail"] = m_Trail.ToArray(),
    });

    protected override void OnCreate()
    {
        base.OnCreate();
        ClientPlayFabManager.LoginSuccess += OnLoginSuccess;
        FSM.OnEnterState += OnEnterState;
        World.Scenes.ActiveChanged += OnSceneChanged;
        // Raised for errors that no code caught, on whichever thread they occurred.
        AppDomain.CurrentDomain.UnhandledException += OnCrash;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Each subscription of OnCreate needs its counterpart here, or the event would go on
        // holding and calling this object.
        ClientPlayFabManager.LoginSuccess -= OnLoginSuccess;
        FSM.OnEnterState -= OnEnterState;
        World.Scenes.ActiveChanged -= OnSceneChanged;
        AppDomain.CurrentDomain.UnhandledException -= OnCrash;
    }

    void OnLoginSuccess(LoginResult result) => m_UserId = result.PlayFabId;

    void OnEnterState(FSMState state)
    {
        // Only the listed machines count as screens; others would push useful entries out of the
        // trail. A state without a machine gives null, which is not in the list.
        if (Array.IndexOf(m_FsmReferences, state.Fsm?.Reference.ToString()) >= 0) AddToTrail($"Entering state : \"{state}\"");
    }

    void OnSceneChanged(Scene before, Scene now) => AddToTrail($"Entering scene : \"{now.Name}\"");

    void AddToTrail(string line)
    {
        // Makes room before adding, so the trail never exceeds its limit: the 41st entry drives
        // out the first.
        if (m_Trail.Count == c_LongestTrail) m_Trail.Dequeue();
        m_Trail.Enqueue(line);
    }

    void OnCrash(object sender, UnhandledExceptionEventArgs crash)
    {
        // The runtime hands over a plain object, since something other than an Exception can be
        // thrown.
        if (crash.ExceptionObject is Exception error) Report(error);
        // Lines are written by a background task that would die with the process, so this waits
        // for it, for a limited time.
        ReportLog.Current?.Flush();
    }
}
