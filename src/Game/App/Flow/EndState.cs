using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Flow;

/// <summary>Asks at the end of a game whether to wait for the next one or to go to the menu.</summary>
[StateOf<GameAppState>]
public sealed class EndState() : GameState(EGameState.End)
{
    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
    }

    public override void Exit()
    {
        base.Exit();
        UnloadPrefab();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Wait")) CloseWithAnim(() => Fsm!.SetState(EGameState.Wait));
        else if (button.Name.Contains("Menu"))
            CloseWithAnim(() =>
            {
                WriteValue(EStateExchange.AppState, EAppState.MainMenu);
                Fsm!.SetState(EGameState.Unloading, FSM.EQueue.Clear, FSM.EStack.Clear, true);
            });
        else return false;
        return true;
    }
}
