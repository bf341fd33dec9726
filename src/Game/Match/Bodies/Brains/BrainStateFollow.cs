using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Bodies.Brains;

/// <summary>Stays at one of the places around somebody.</summary>
public sealed class BrainStateFollow(IABrain brain, NavConfRSD navConf) : BrainState(EBrainState.Follow, brain)
{
    const float c_ReachAllHighElevation = 2;

    AWPosition? m_AWPosition;
    SceneObject? m_FollowingTransform;

    public void SetAWPositionToFollow(AWPosition slots)
    {
        if (m_AWPosition != null)
        {
            m_AWPosition.OnPositionsChange -= SelectAWPosition;
            m_FollowingTransform = null;
        }
        m_Brain.IA.Move.Stop(false);
        m_AWPosition = slots;
        slots.OnPositionsChange += SelectAWPosition;
    }

    public override void Update()
    {
        base.Update();
        if (m_AWPosition == null) return;
        var (move, navigator) = (m_Brain.IA.Move, m_Brain.IA.Navigator);
        if (m_FollowingTransform != null)
        {
            if (m_AWPosition.ElevationIsWrong(m_FollowingTransform.Position.Y)) move.Stop(false);
            else move.FollowP0(m_FollowingTransform);
        }
        navigator.ReachAllHigh = Math.Abs(m_AWPosition.Object.Position.Y - navigator.RigidBody.Position.Y) > c_ReachAllHighElevation;
    }

    /// <summary>Who is gone needs no place.</summary>
    public override void Shutdown()
    {
        base.Shutdown();
        if (m_AWPosition is { } slots) slots.OnPositionsChange -= SelectAWPosition;
    }

    /// <summary>Each time the places were looked at again.</summary>
    void SelectAWPosition()
    {
        if (!m_Brain.Follows) return;
        m_FollowingTransform = m_AWPosition!.GetFreePosition(navConf);
        m_Brain.IA.Move.FollowP0(m_FollowingTransform);
        m_Brain.IA.Navigator.MaxSpeed = m_AWPosition.CloseFollow ? m_AWPosition.CloseFollowSpeed : navConf.MoveSpeedMax;
    }
}
