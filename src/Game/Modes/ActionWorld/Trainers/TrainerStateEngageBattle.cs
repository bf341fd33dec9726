using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Modes.ActionWorld.Exploration;
using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Modes.ActionWorld.Trainers;

/// <summary>The duel begins in a moment; until then he looks at the player. Afterwards the player stands here again.</summary>
public sealed class TrainerStateEngageBattle(Trainer trainer) : TrainerState(trainer, ETrainerState.EngageBattle)
{
    const float c_DelayStartBattle = 0.8f, c_Turn = 0.1f;

    bool m_HasBegun;

    public override void Enter()
    {
        base.Enter();
        m_HasBegun = false;
    }

    public override void Exit()
    {
        base.Exit();
        if (!m_HasBegun) LetGo();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (Voduz is not { } voduz) return;
        var way = (voduz.Object.Position - m_Trainer.Object.Position).NoY();
        if (way != Vector3.Zero) m_Trainer.Object.Rotation = Quaternion.Lerp(m_Trainer.Object.Rotation, Angles.Facing(way), c_Turn);
        if (m_HasBegun || StateTime <= c_DelayStartBattle || ActionWorldGameManager.Instance is not { GameEnd: EGameEnd.Count } land) return;
        m_HasBegun = true;
        WriteValue(EStateExchange.AWTempSave, new AWTempSave(voduz.Object.Position, voduz.Object.Rotation, land.AWGameScene));
        WriteValue(EStateExchange.BattleMode, EBattleMode.PVP);
        WriteValue(BattleManager.c_OpponentTeam, m_Trainer.Buddies.ToArray());
        land.ChangeScene(EGameScene.Battle);
        m_Trainer.TrainerData = m_Trainer.TrainerData with { ReadyToBattle = false, IsInDuel = true };
        DataManager.SetData(m_Trainer.TrainerData);
    }
}
