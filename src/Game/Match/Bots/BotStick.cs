using System.Numerics;
using PawBrawl.Framework.Maths;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Bots;

/// <summary>
/// A bot's thumb. It pushes all the way or not at all, for who slows down before somebody never catches him; and where
/// it comes no further it tries beside: on one side ever longer, then on the other.
/// </summary>
public sealed class BotStick(VoduzNetworker avatar)
{
    const float c_Touch = 0.1f, c_Moved = 0.4f, c_NoticesAfter = 0.6f, c_Beside = 0.5f, c_SameThing = 2;
    const int c_TriesOnASide = 3;

    Vector3 m_At;
    double m_MovedAt, m_BesideUntil;
    float m_Side = 1;
    int m_Tries;

    public void Push(Vector2 direction)
    {
        double now = World.Clock.SinceSceneLoad;
        if (direction.Length() < c_Touch || avatar.IsImmobile || avatar.IsUnderSkillControl || Vector3.Distance(avatar.Object.Position, m_At) > c_Moved) (m_At, m_MovedAt) = (avatar.Object.Position, now);
        else if (now > m_MovedAt + c_NoticesAfter) TryBeside(now);
        if (now < m_BesideUntil) direction = new Vector2(-direction.Y, direction.X) * m_Side;
        avatar.VoduzController!.MoveInput = direction.Length() < c_Touch ? Vector2.Zero : Vector2.Normalize(direction);
    }

    void TryBeside(double now)
    {
        m_Tries = now < m_BesideUntil + c_SameThing ? (m_Tries + 1) % c_TriesOnASide : 0;
        if (m_Tries == 0) m_Side = -m_Side;
        m_MovedAt = m_BesideUntil = now + c_Beside * (m_Tries + 1);
    }
}
