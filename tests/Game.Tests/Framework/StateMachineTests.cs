/*
 * Checks the order in which FSM asks, enters, updates and leaves its states, and how it copes with
 * bad requests and crashing states. A Driver object carries m_Fsm, so each frame of m_Game updates
 * it; requests made with SetState are carried out in such an update. Step states and the static
 * events of FSM write every call into m_Heard, in order, and the tests compare that record through
 * Take. Errors are read from the game's log.
 */
namespace PawBrawl.Game.Tests.Framework;

public sealed class StateMachineTests : IDisposable
{
    readonly TestGame m_Game = new();
    readonly List<string> m_Heard = [];
    readonly FSM m_Fsm = new("Main");

    public StateMachineTests()
    {
        var driver = new SceneObject("Driver").Add<Driver>();
        // Without this the frames of m_Game would not reach the machine; the DynamicFSM test,
        // which skips it, has to call Update itself.
        driver.ComponentContainer.AddExistingTQComponent(m_Fsm);
        // These events are static, so they report the changes of sub machines too, not just those
        // of m_Fsm.
        FSM.OnEnterState += s => m_Heard.Add($"entered {s.Reference}");
        FSM.OnExitState += s => m_Heard.Add($"exited {s.Reference}");
        FSM.OnTopStateChanged += (was, now) => m_Heard.Add($"top {was?.Reference ?? "none"}>{now.Reference}");
    }

    public void Dispose() => m_Game.Dispose();

    /// <summary>
    /// Names must be unique within a machine's states, as SetState finds them by name. Without an
    /// fsm the state goes to m_Fsm.
    /// </summary>
    Step Register(string name, FSM? fsm = null)
    {
        var state = new Step(name, m_Heard);
        (fsm ?? m_Fsm).RegisterState(state);
        return state;
    }

    /// <summary>
    /// Empties the record, so that the next comparison holds only what was heard since this call.
    /// </summary>
    string[] Take()
    {
        string[] taken = [.. m_Heard];
        m_Heard.Clear();
        return taken;
    }

    [Fact]
    public void A_change_moves_in_one_frame_later_on_top_of_the_old_state_which_leaves_when_it_is_ready()
    {
        var a = Register("A");
        var b = Register("B");
        m_Fsm.SetState("A");
        m_Game.Frames();
        Assert.Equal(["A enter", "A entered A", "entered A", "A top A", "top none>A", "A front"], Take());

        // The request comes from a routine in the middle of a frame. What that frame records is
        // thrown away, and the next one has to begin with the question to A and carry the whole
        // change.
        World.Routines.After(0.001, () => m_Fsm.SetState("B", FSM.EStack.Replace));
        m_Game.Frames();
        Take();
        m_Game.Frames();
        // A is asked first, B enters and becomes top, and only then do the updates run, top state
        // first. Despite Replace, A is still on the stack below B, which is why it hears "behind".
        Assert.Equal([
            "A asked B", "A may B", "A will enter B", "B enter", "B entered B", "A entered B", "entered B",
            "A back", "B top B", "A top B", "top A>B", "B front", "A behind"], Take());

        // Both calls are passed on at once to A, the state under the top, before any frame runs;
        // that puts their entries ahead of B's exit.
        m_Fsm.FrontToBackPostFadeIn();
        m_Fsm.BackToFrontPreFadeOut();
        b.EndState();
        m_Game.Frames();
        // "A may " ends in a space because CanMoveTo is asked with null here: A is about to
        // return, and no next state is waiting.
        Assert.Equal([
            "A back faded", "A before front", "A will exit B", "B exit", "A exited B", "exited B",
            "A may ", "A return", "A top A", "top B>A", "A front"], Take());
        Assert.True(a.Active && !b.Active && b.StackIndex == -1);
    }

    [Fact]
    public void Requests_of_one_frame_wait_their_turn_and_a_clearing_one_drops_them()
    {
        foreach (string name in new[] { "A", "B", "C", "D" }) Register(name);
        // With Pool the requests queue up and one is carried out per frame. That is why only A is
        // on the stack after the first frame and three frames are needed for all.
        m_Fsm.SetDefaultLogical(FSM.ELogical.Pool);
        m_Fsm.SetState("A");
        m_Fsm.SetState("B");
        m_Fsm.SetState("C", pushOnTop: false);
        m_Game.Frames();
        Assert.Equal("A", m_Fsm.TopStateReference);
        m_Game.Frames();
        m_Game.Frames();
        // GetStates runs from the top down. B was put on A, while C went to the bottom because of
        // pushOnTop: false.
        Assert.Equal(["B", "A", "C"], m_Fsm.GetStates().Select(s => s.Reference));

        m_Fsm.SetState("D");
        m_Fsm.RemoveState("D");
        // RemoveState withdraws a request that is still waiting, so D never enters here.
        Assert.Equal(0, m_Fsm.NextStatesCount);
        foreach (var state in m_Fsm.GetStates()) state.EndState();
        m_Fsm.SetState("B");
        // Clear drops the waiting request for B. Within one frame the three ended states leave and
        // D enters, which leaves D alone.
        m_Fsm.SetState("D", FSM.EQueue.Clear);
        m_Game.Frames();
        Assert.Equal(["D"], m_Fsm.GetStates().Select(s => s.Reference));
    }

    [Fact]
    public void Sub_machines_follow_their_owner_to_the_back_and_end_with_it()
    {
        var owner = Register("Owner");
        Register("Popup");
        var still = new FSM("Still");
        // The only difference between the two sub machines: busy goes on updating its states while
        // the owner is in the back, still does not.
        var busy = new FSM("Busy") { ExecuteBackgroundUpdates = true };
        owner.PushSubFsm(still);
        owner.PushSubFsm(busy);
        var asleep = Register("S", still);
        Register("W", busy);
        m_Fsm.SetState("Owner");
        still.SetState("S");
        busy.SetState("W");
        m_Game.Frames();
        Assert.Equal(["Owner front", "S front", "W front"], Take().Where(h => h.EndsWith("front")));

        m_Fsm.SetState("Popup", FSM.EStack.Push);
        m_Game.Frames(2);
        var heard = Take();
        // The leading space keeps out other words that end in "back".
        Assert.Equal(["Owner back", "S back", "W back"], heard.Where(h => h.EndsWith(" back")));
        // The last four entries are the updates of the final frame. "W behind" is there, but
        // nothing from S, whose machine rests while Owner is covered.
        Assert.Equal(["Popup front", "Owner behind", "W may ", "W behind"], heard[^4..]);

        m_Fsm.Shutdown();
        // Shutting down the main machine also ends the states of sub machines and detaches these
        // from their owner.
        Assert.True(m_Fsm.IsOver && owner.SubFsmsList.Count == 0 && !asleep.Active);
    }

    [Fact]
    public void A_state_that_crashes_is_reported_taken_off_and_can_be_entered_again()
    {
        var bad = Register("Bad");
        var thrown = new List<string>();
        FSM.ExceptionThown = e => thrown.Add(e.Message);
        // The first round throws in Enter, the second in Exit. After either one the state must be
        // off the stack and inactive, or the next SetState could not enter it again.
        foreach (string where in new[] { "enter", "exit" })
        {
            bad.CrashesAt = where;
            m_Fsm.SetState("Bad");
            m_Game.Frames();
            // In the first round the state has already failed in Enter; ending it again adds no
            // further error, as the two log entries at the end show.
            bad.EndState();
            m_Game.Frames();
            Assert.True(m_Fsm.IsOver && !bad.Active);
        }
        bad.CrashesAt = "";
        m_Fsm.SetState("Bad");
        m_Game.Frames();
        Assert.True(bad.Active);
        Assert.Equal(["enter", "exit"], thrown);
        Assert.Collection(m_Game.TakeErrors(), e => Assert.Contains("Bad has crashed on Enter()", e), e => Assert.Contains("Bad has crashed on Exit()", e));
    }

    [Fact]
    public void An_error_in_a_question_does_not_lock_the_machine()
    {
        var a = Register("A");
        Register("B");
        m_Fsm.SetState("A");
        m_Game.Frames();
        // Makes A throw from CanMoveTo when asked about B, that is, in the middle of a change.
        a.CrashesAt = "may B";
        m_Fsm.SetState("B", FSM.EStack.Replace);
        m_Game.Frames(2);
        a.CrashesAt = "";
        m_Game.Frames();
        // SetState is not called again after the crash, so the request itself has to survive the
        // error and go through once A answers.
        Assert.Equal("B", m_Fsm.TopStateReference);
        Assert.NotEmpty(m_Game.TakeErrors());
    }

    [Fact]
    public void A_state_leaves_once_even_if_others_fail_to_bear_the_news()
    {
        var a = Register("A");
        var b = Register("B");
        m_Fsm.SetState("A");
        m_Game.Frames();
        m_Fsm.SetState("B", FSM.EStack.Push);
        m_Game.Frames(2);
        // A throws while being told that B is about to leave. B must exit all the same.
        a.CrashesAt = "will exit B";
        b.EndState();
        // The second frame would reveal a repeated exit or a repeated error; both are expected
        // just once.
        m_Game.Frames(2);
        Assert.Single(Take(), h => h == "B exit");
        Assert.True(!b.Active && m_Fsm.TopState == a);
        Assert.Single(m_Game.TakeErrors());
    }

    [Fact]
    public void Wrong_requests_are_reported_and_change_nothing()
    {
        var a = Register("A");
        // Runs inside Enter, where changing the stack is forbidden. It causes the fifth error,
        // while A still enters normally.
        a.OnEnter = () => m_Fsm.ProceedStateChanges(true, true);
        m_Fsm.SetState("Nobody");
        m_Fsm.RegisterState(a);
        m_Fsm.RegisterState(null!);
        new FSM("Other").RegisterState(a);
        m_Fsm.SetState("A");
        m_Game.Frames();
        m_Fsm.SetState("A", FSM.EStack.Push);
        m_Game.Frames(2);
        Assert.Single(m_Fsm.StateStack);
        // The errors stand in the order of the calls above. The last two come from the frames: one
        // from A's Enter, one from pushing A while it is already at stack index 0.
        Assert.Collection(m_Game.TakeErrors(),
            e => Assert.EndsWith("AdvancedFSM.SetState() failed - unknown state: Nobody", e),
            e => Assert.Contains("State is already referenced, this is prohibited! - ", e),
            e => Assert.EndsWith("State is null, this is prohibited! - ", e),
            e => Assert.Contains("State is referenced on several FSM, this is prohibited! - ", e),
            e => Assert.Contains("You're trying to change the state at a forbidden time", e),
            e => Assert.EndsWith("AdvancedFSM.PushStateToStack failed (Main) - A is already active in stack(0)!", e));
    }

    [Fact]
    public void A_dynamic_machine_ends_everything_for_its_next_state()
    {
        var fsm = new DynamicFSM("Quick");
        fsm.SetDefaultLogical(FSM.ELogical.Pool);
        foreach (string name in new[] { "A", "B", "C" }) Register(name, fsm);
        fsm.SetState("A");
        fsm.Update();
        fsm.SetState("B");
        // Carries out the waiting change at once, without Update, so B lies on A and the count is
        // 2.
        fsm.ProceedStateChanges(true, true);
        Assert.Equal(2, fsm.StateStackCount);
        // Unlike SetState, this ends A and B as well, so a single Update leaves C alone on the
        // stack.
        fsm.ChangeState("C");
        fsm.Update();
        Assert.Equal(("C", 1, "C"), (fsm.TopStateReference, fsm.StateStackCount, fsm.CurrentStateRef));
    }

    [Fact]
    public void The_exchange_table_hands_values_over_and_reports_other_types()
    {
        FSMState.WriteValue("Map", "Isle");
        FSMState.WriteValue("Nothing", null);
        Assert.Equal("Isle", FSMState.ReadValue("Map", ""));
        Assert.Equal(5, FSMState.ReadValue("Map", 5));
        // A stored null counts as a value: it reads as the type's default, 0, and not as the
        // fallback 5.
        Assert.Equal(0, FSMState.ReadValue("Nothing", 5));
        Assert.Equal(3, FSMState.ReadValue("Players", 3));
        // The first read of an unknown key leaves its fallback in the table, so the second gets 3
        // instead of its own 6.
        Assert.Equal(3, FSMState.ReadValue("Players", 6));
        Assert.EndsWith("Hastable.ReadValue - Trying to convert 'String' to 'Int32'", Assert.Single(m_Game.TakeErrors()));
    }

    sealed class Driver : TQBehaviour;

    /// <summary>
    /// Records each callback as "name what". CrashesAt is compared with the part after the name,
    /// such as "exit" or "may B", and makes that very call throw.
    /// </summary>
    sealed class Step(string name, List<string> heard) : FSMState(name)
    {
        public string CrashesAt = "";
        public Action? OnEnter;

        public override void Enter() { Say("enter"); OnEnter?.Invoke(); }
        public override void Exit() => Say("exit");
        public override void OnStateWillEnter(FSMState entering) => Say($"will enter {entering.Reference}");
        public override void OnStateHasEntered(FSMState entering) => Say($"entered {entering.Reference}");
        public override void OnStateWillExit(FSMState exiting) => Say($"will exit {exiting.Reference}");
        public override void OnStateHasExited(FSMState exiting) => Say($"exited {exiting.Reference}");
        public override void AskForExit(FSMState next) => Say($"asked {next.Reference}");
        /// <summary>
        /// Speaks before asking the base class, so the question is recorded, or crashes, whatever
        /// the answer would be.
        /// </summary>
        public override bool CanMoveTo(FSMState? next)
        {
            Say($"may {next?.Reference}");
            return base.CanMoveTo(next);
        }
        public override void FrontUpdate() => Say("front");
        public override void BackgroundUpdate() => Say("behind");
        public override void FrontToBack() => Say("back");
        public override void FrontToBackPostFadeIn() => Say("back faded");
        public override void BackToFront() => Say("return");
        public override void BackToFrontPreFadeOut() => Say("before front");
        public override void OnTopStateChanged(FSMState top) => Say($"top {top.Reference}");

        void Say(string what)
        {
            // Throws before recording, so a crashed call leaves no entry in the list.
            if (what == CrashesAt) throw new InvalidOperationException(what);
            heard.Add($"{Reference} {what}");
        }
    }
}
