using System.Numerics;

namespace PawBrawl.Modes.ActionWorld.Trainers;

/// <summary>Somebody is about: he watches what is in front of him. Who comes from behind stands before him unseen.</summary>
public sealed class TrainerStateObserve(Trainer trainer) : TrainerState(trainer, ETrainerState.Observe)
{
    const float c_AngleDetection = 25, c_Turn = 0.1f;

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        // Who comes back at once finds him still turned to where they talked.
        m_Trainer.Object.Rotation = Quaternion.Lerp(m_Trainer.Object.Rotation, m_Trainer.Post.Rotation, c_Turn);
        if (!IsVoduzFree) return;
        if (IsTargetInRadius(c_ProposalBattleDistance)) ChangeState(ETrainerState.ProposalBattle);
        else if (IsTargetInAngleDetection()) ChangeState(ETrainerState.Notice);
    }

    bool IsTargetInAngleDetection()
    {
        if (Voduz is not { } voduz) return false;
        var way = voduz.Object.Position - m_Trainer.Object.Position;
        float length = way.Length();
        return length < 1e-6f || MathF.Acos(Math.Clamp(Vector3.Dot(m_Trainer.Object.Forward, way / length), -1, 1)) * Angles.ToDegrees <= c_AngleDetection;
    }
}
