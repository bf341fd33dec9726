using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Modes.ActionWorld.Bag;
using PawBrawl.Modes.ActionWorld.Trainers;
using PawBrawl.Modes.CardBattle.Teams;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.CardBattle.Flow;

/// <summary>The battle is decided: its result is kept for the pop-up, and the scene ends.</summary>
public abstract class EndBattleState(EBattleState state) : BattleState(state)
{
    public override void Enter()
    {
        base.Enter();
        if (InGameBattleState.BattleData is { } battle)
        {
            int knowledge = GetKnowledge(battle);
            if (knowledge > 0) BuddyMarket.Gain(knowledge);
            // With what it has brought: nobody wins the same duel twice by ending the program now.
            TrainersHandler.EndDuel();
            BattleResult.Current = new(battle.RaidBoss?.HP ?? 0, battle.RaidBoss?.MaxHP ?? 0, battle.Teams[0].TotalUltimateUsed, battle.Teams[0].TotalCombo, battle.ElapsedTime,
                [.. InGameBattleState.LocalPlayerData?.Deck.Buddies.Select(static buddy => buddy.Species.ToString()) ?? []], knowledge, NextWish.Say());
        }
        if (GameManager.Instance is not { } manager) return;
        End(manager);
        AnimActivator.PlayAnimations(manager.GameUI, "", mirrored: true, lookInChildren: true);
    }

    protected abstract void End(GameManager manager);

    protected virtual int GetKnowledge(BattleData battle) => 0;
}

public sealed class WinBattleState() : EndBattleState(EBattleState.Win)
{
    protected override void End(GameManager manager) => manager.OnWin();
    protected override int GetKnowledge(BattleData battle) => battle.RaidBoss != null ? SettingsRSD.Instance.KnowledgePointsBoss : SettingsRSD.Instance.KnowledgePointsDuel;
}

public sealed class LoseBattleState() : EndBattleState(EBattleState.Lose)
{
    protected override void End(GameManager manager) => manager.OnLose();
}
