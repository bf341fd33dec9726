/*
 * Hands the game's active machine a state that throws at the moment named by the first argument.
 * "enter" throws in Enter, "exit" ends the state in Enter so that Exit throws, and another word,
 * such as "frame", leaves the throw to Update.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.App.Scripting;

/// <summary>Puts a state into the running game that fails: when it comes, in its frames, or when it goes.</summary>
sealed class FailCommand : ScriptCommand
{
    sealed class FaultyState(string when) : ProjectAppState("Faulty")
    {
        public override void Enter()
        {
            base.Enter();
            if (when == "enter") throw new InvalidOperationException("A state failed as it came.");
            if (when == "exit") EndState();
        }

        public override void Exit()
        {
            base.Exit();
            if (when == "exit") throw new InvalidOperationException("A state failed as it went.");
        }

        public override void Update()
        {
            base.Update();
            // Asked for before the throw, since nothing after it would run.
            EndState();
            throw new InvalidOperationException("A state failed in a frame.");
        }
    }

    public override string Usage => "fail enter|frame|exit";

    public override void Begin(string[] args) => GameAppState.ActiveSubFsm!.SetVolatileState(new FaultyState(args[0]));
}
