using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.Data.Collection;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Exploration;
using PawBrawl.Modes.CardBattle.Menus;

namespace PawBrawl.Modes.ActionWorld.Trainers;

/// <summary>A moment after the player's yes he shows whom he brings, and the player chooses his team. Afterwards the player stands here again.</summary>
public sealed class TrainerStateEngageBattle(Trainer trainer) : TrainerState(trainer, ETrainerState.EngageBattle)
{
    const float c_DelayStartBattle = 0.8f, c_Turn = 0.1f;

    bool m_IsAsked, m_HasBegun;

    public override void Enter()
    {
        base.Enter();
        m_IsAsked = m_HasBegun = false;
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
        if (m_IsAsked || StateTime <= c_DelayStartBattle || ActionWorldGameManager.Instance is not { GameEnd: EGameEnd.Count } land || GameAppState.ActiveSubFsm is not { } screens) return;
        m_IsAsked = true;
        StartDuelMenuState.Show(screens, m_Trainer.Buddies, Localization.NameOf(m_Trainer.TrainerData.DisplayName), () => Begin(land, voduz), () =>
        {
            if (!m_HasBegun && Active) ChangeState(ETrainerState.Default);
        });
    }

    void Begin(ActionWorldGameManager land, VoduzManager voduz)
    {
        if (m_HasBegun || land.GameEnd != EGameEnd.Count) return;
        m_HasBegun = true;
        WriteValue(EStateExchange.AWTempSave, new AWTempSave(voduz.Object.Position, voduz.Object.Rotation, land.AWGameScene));
        m_Trainer.TrainerData = m_Trainer.TrainerData with { ReadyToBattle = false, IsInDuel = true };
        DataManager.SetData(m_Trainer.TrainerData);
    }
}
