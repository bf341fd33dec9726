using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Match.Fighters.Panels;

namespace PawBrawl.Modes.ActionWorld.Trainers;

/// <summary>Has seen the player, who stops for a moment.</summary>
public sealed class TrainerStateNotice(Trainer trainer) : TrainerState(trainer, ETrainerState.Notice)
{
    const float c_DelayBeforeApproaching = 1.5f, c_BubbleHeight = 1.5f;

    WorldToScreenUI? m_Bubble;

    public override void Enter()
    {
        base.Enter();
        Voduz.Live()?.Navigator.SetFreezMode(true);
        m_Bubble = WorldToScreenUIManager.Take(EWorldToScreenType.SpeechBubble);
        m_Bubble.Live()?.Show(m_Trainer.Object, new Vector3(0, c_BubbleHeight, 0));
        m_Bubble.Live()?.Get<SpeechBubbleUI>()?.UpdateBubbleFeeling(EFeelings.Exclamation);
    }

    public override void Exit()
    {
        base.Exit();
        Voduz.Live()?.Navigator.SetFreezMode(false);
        m_Bubble.Live()?.Hide(true);
        m_Bubble = null;
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        LookAtVoduz();
        if (!IsVoduzFree) ChangeState(ETrainerState.Observe);
        else if (StateTime > c_DelayBeforeApproaching) ChangeState(ETrainerState.Approach);
    }
}
