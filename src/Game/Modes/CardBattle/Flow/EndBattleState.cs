using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.CardBattle.Flow;

/// <summary>The battle is decided: its result is kept for the pop-up, and the scene ends.</summary>
public abstract class EndBattleState(EBattleState state) : BattleState(state)
{
    public override void Enter()
    {
        base.Enter();
        if (InGameBattleState.BattleData is { } battle)
            BattleResult.Current = new(battle.RaidBoss?.HP ?? 0, battle.RaidBoss?.MaxHP ?? 0, battle.Teams[0].TotalUltimateUsed, battle.Teams[0].TotalCombo, battle.ElapsedTime,
                [.. InGameBattleState.LocalPlayerData?.Deck.Buddies.Select(static buddy => buddy.Species.ToString()) ?? []]);
        if (GameManager.Instance is not { } manager) return;
        End(manager);
        AnimActivator.PlayAnimations(manager.GameUI, "", mirrored: true, lookInChildren: true);
    }

    protected abstract void End(GameManager manager);
}

public sealed class WinBattleState() : EndBattleState(EBattleState.Win)
{
    protected override void End(GameManager manager) => manager.OnWin();
}

public sealed class LoseBattleState() : EndBattleState(EBattleState.Lose)
{
    protected override void End(GameManager manager) => manager.OnLose();
}
