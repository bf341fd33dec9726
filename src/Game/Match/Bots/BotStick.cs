using System.Numerics;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots;

/// <summary>
/// A bot's thumb. It pushes all the way or not at all, for who slows down before somebody never catches him; and where
/// it comes no further it tries beside, ever longer, then on the other side, and back where both are barred.
/// </summary>
public sealed class BotStick(VoduzNetworker avatar)
{
    const float c_Touch = 0.1f, c_Moved = 0.4f, c_NoticesAfter = 0.5f, c_NoticesBeside = 0.25f, c_Beside = 0.5f, c_SameThing = 2;

    /// <summary>Who changes his mind lets go for a moment, and pushes at the same wall again.</summary>
    const float c_LetGo = 0.3f;
    const int c_TriesOnASide = 3, c_Left = 1, c_Back = 2, c_Right = 3;

    Vector3 m_At;
    double m_MovedAt, m_PushedAt, m_BesideUntil;

    /// <summary>In quarters of a circle.</summary>
    int m_Turn = c_Right;
    int m_Tries;

    public void Push(Vector2 direction)
    {
        double now = World.Clock.SinceSceneLoad;
        bool isPushing = direction.Length() >= c_Touch;
        if (avatar.IsImmobile || avatar.IsUnderSkillControl || Vector3.Distance(avatar.Object.Position, m_At) > c_Moved || now > m_PushedAt + c_LetGo) (m_At, m_MovedAt) = (avatar.Object.Position, now);
        else if (isPushing && now > m_MovedAt + (now < m_BesideUntil ? c_NoticesBeside : c_NoticesAfter)) TryBeside(now);
        if (isPushing) m_PushedAt = now;
        if (now < m_BesideUntil) direction = m_Turn switch { c_Left => new(-direction.Y, direction.X), c_Right => new(direction.Y, -direction.X), _ => -direction };
        avatar.VoduzController!.MoveInput = isPushing ? Vector2.Normalize(direction) : Vector2.Zero;
    }

    void TryBeside(double now)
    {
        m_Tries = now < m_BesideUntil + c_SameThing ? (m_Tries + 1) % c_TriesOnASide : 0;
        if (m_Tries == 0 || now < m_BesideUntil) m_Turn = m_Turn switch { c_Left => c_Right, c_Right when now < m_BesideUntil => c_Back, _ => c_Left };
        (m_MovedAt, m_BesideUntil) = (now, now + c_Beside * (m_Tries + 1));
    }
}
