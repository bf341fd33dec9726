using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Interactions;
using PawBrawl.Match.Bodies.Panels;

namespace PawBrawl.Modes.ActionWorld.Trainers;

/// <summary>Has seen the player, who stops for a moment.</summary>
public sealed class TrainerStateNotice(Trainer trainer) : TrainerState(trainer, ETrainerState.Notice)
{
    const float c_DelayBeforeApproaching = 1.5f;

    /// <summary>Right of his name.</summary>
    const float c_BubbleHeight = 2.7f, c_BubbleBeside = 1.4f;

    WorldToScreenUI? m_Bubble;

    public override void Enter()
    {
        base.Enter();
        Voduz.Live()?.Navigator.SetFreezMode(true);
        m_Bubble = WorldToScreenUIManager.Take(EWorldToScreenType.SpeechBubble);
        m_Bubble.Live()?.Show(m_Trainer.Object, c_BubbleHeight * Vector3.UnitY + c_BubbleBeside * (CameraManager.Camera.Live()?.Object.Right ?? Vector3.Zero));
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
