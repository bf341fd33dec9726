/*
 * Runs a whole small program without a display to see that state machines, timers, coroutines and
 * the log work together. An application machine goes from Boot to Lobby to Match, each closing by
 * its own timer, while Lobby and Match run their pages in a sub-machine. A delayed pop-up is
 * pushed on top in between. The story list records time and state at each change and is compared
 * at the end.
 */
using System.Text.RegularExpressions;

namespace PawBrawl.Game.Tests.Framework;

/// <summary>A small program on the framework alone: a boot screen, a lobby with menus, a match with rounds and a pop-up.</summary>
public sealed partial class ProgramTests : IDisposable
{
    readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void A_headless_program_runs_through_its_states_and_every_line_has_the_form()
    {
        TQLog.SetProjectName("TQGame");
        foreach (string channel in new[] { "FSM", "FSMState", "FSMDump", "Singleton" }) TQLog.EnableLogType(channel, true);
        var story = new List<string>();
        // The event is static and hears every machine, so page changes land in the same story as
        // the application's states.
        FSM.OnTopStateChanged += (_, top) => story.Add($"{World.Time:0.0} {top.Reference}");

        var application = new FSM("Application");
        Program.Instance.ComponentContainer.AddExistingTQComponent(application);
        application.RegisterState(new Screen("Boot", 0.5f, () => application.SetState("Lobby")));
        application.RegisterState(new Screen("Lobby", 2, () => application.SetState("Match"), "Main", "Shop", "Mail"));
        application.RegisterState(new Screen("Match", 3, World.Quit, "Start", "Battle"));
        application.RegisterState(new Screen("PopUp", 0.3f, () => { }));
        application.SetState("Boot");
        // Falls in the Lobby's time, 0.5 to 2.5. Pushing covers the Lobby instead of leaving it,
        // so it returns at 1.3.
        CoroutineManager.Delay(1, () => application.SetState("PopUp", FSM.EStack.Push));
        m_Game.Seconds(5);
        application.LogStack();
        m_Game.Until(() => World.Loop.IsQuitting);

        // The pop-up holds the page up, but not the lobby's own time.
        Assert.Equal(["0.0 Boot", "0.5 Lobby", "0.5 Main", "1.0 PopUp", "1.3 Lobby", "1.5 Shop", "2.2 Mail", "2.5 Match", "2.5 Start", "4.0 Battle"], story);
        Assert.All(m_Game.Lines, line => Assert.Matches(Form(), line.Text));
        Assert.InRange(m_Game.Lines.Count, 50, 200);
    }

    [GeneratedRegex(@"^TQGame  \d+\.\d\d - (FSM|FSMState|FSMDump|Singleton) - \S")]
    private static partial Regex Form();

    sealed class Program : TQBehaviourManager<Program>;

    /// <summary>Closes after its time on top, and shows its pages one after the other in a machine of its own.</summary>
    sealed class Screen(string name, float seconds, Action next, params string[] pages) : FSMState(name)
    {
        public override void Enter()
        {
            base.Enter();
            // The next state is requested before this one ends. The pop-up requests none, so
            // ending it just uncovers what lay below.
            AddTQComponent<TQTimer>().OnEnd = () => { next(); EndState(); };
            GetTQComponent<TQTimer>()!.StartTimer(seconds);
            if (pages.Length == 0) return;
            var machine = new FSM($"{name} pages");
            PushSubFsm(machine);
            machine.SetDefaultLogical(FSM.ELogical.Sequential);
            for (int i = 0; i < pages.Length; i++)
            {
                // The last page has no follower, so its timer ends it without a switch.
                string? following = i + 1 < pages.Length ? pages[i + 1] : null;
                // The pages share the time evenly: two pages of a 3 second Match get 1.5 seconds
                // each.
                machine.RegisterState(new Screen(pages[i], seconds / pages.Length, () => { if (following != null) machine.SetState(following); }));
            }
            machine.SetState(pages[0]);
        }

        /// <summary>
        /// Enter adds a timer and a sub-machine each time, so both must go here or they would pile
        /// up on the next entry.
        /// </summary>
        public override void Exit()
        {
            base.Exit();
            ClearTQComponents();
            ClearSubFsms(true);
        }
    }
}
