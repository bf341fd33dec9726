using System.Numerics;

namespace PawBrawl.Modes.ActionWorld.Trainers;

/// <summary>Waits for nobody: he stands at his place, or goes back there.</summary>
public sealed class TrainerStateDefault(Trainer trainer) : TrainerState(trainer, ETrainerState.Default)
{
    const float c_There = 0.6f, c_Turn = 0.1f;

    public override void Exit()
    {
        base.Exit();
        m_Trainer.IA.Move.Stop(true);
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        var (position, rotation) = m_Trainer.Post;
        if (Vector2.Distance(m_Trainer.Object.Position.XZ(), position.XZ()) > c_There) m_Trainer.IA.Move.FollowP0(position, c_There / 2);
        else
        {
            m_Trainer.IA.Move.Stop(true);
            m_Trainer.Object.Rotation = Quaternion.Lerp(m_Trainer.Object.Rotation, rotation, c_Turn);
        }
    }
}
