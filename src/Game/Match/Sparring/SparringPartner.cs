using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Sparring;

/// <summary>Walks up to the nearest enemy avatar, strikes, and steps back now and then. Knocked out, it stands up again.</summary>
public sealed class SparringPartner : TQBehaviour
{
    const float c_Reach = 0.75f, c_GetsUpAfter = 3;

    VoduzNetworker m_Avatar = null!;
    Vector3 m_Home;
    float m_DownFor, m_Rhythm;

    /// <summary>Stands and takes it.</summary>
    [NotSetting] public bool IsPeaceful { get; set; }

    protected override void OnStart()
    {
        base.OnStart();
        m_Avatar = Get<VoduzNetworker>()!;
        m_Home = Object.Position;
    }

    protected override void OnFixedUpdate()
    {
        base.OnFixedUpdate();
        if (m_Avatar.VoduzController is not { } controller) return;
        controller.MoveInput = Vector2.Zero;
        if (m_Avatar.Killed)
        {
            if ((m_DownFor += World.Clock.Delta) < c_GetsUpAfter) return;
            m_DownFor = 0;
            m_Avatar.Respawn(m_Home);
            return;
        }
        m_Rhythm += World.Clock.Delta;
        if (IsPeaceful || Nearest() is not { } enemy || m_Avatar.GetSSAttack() is not { } attack) return;
        var way = (enemy.Object.Position - Object.Position).XZ();
        float distance = way.Length();
        bool stepsBack = MathF.Sin(m_Rhythm * 1.3f + m_Avatar.PlayerNumber) > 0.75f;
        if (distance > attack.Range * c_Reach) controller.MoveInput = way / distance;
        else if (stepsBack) controller.MoveInput = new Vector2(-way.Y, way.X) / Math.Max(distance, 0.1f);
        else controller.VoduzAction(EButtonInput.Main, EVoduzActionInput.Attack);
    }

    VoduzNetworker? Nearest()
    {
        VoduzNetworker? nearest = null;
        float least = float.MaxValue;
        for (int i = 0; i < VoduzNetworker.Players.Count; i++)
        {
            var other = VoduzNetworker.Players[i];
            if (other.Team == m_Avatar.Team || other.Killed || m_Avatar.PlayerVisibility.IsHidden(other)) continue;
            float distance = Vector3.DistanceSquared(other.Object.Position, Object.Position);
            if (distance < least) (nearest, least) = (other, distance);
        }
        return nearest;
    }
}
