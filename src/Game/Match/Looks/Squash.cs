using System.Numerics;

namespace PawBrawl.Match.Looks;

/// <summary>Lets a shape give way to a blow and swing back.</summary>
public sealed class Squash(SceneObject shape)
{
    const float c_Springs = 260, c_Calms = 17;

    /// <summary>Seconds. Over longer frames the spring would swing ever wider, until nothing is seen of the shape.</summary>
    const float c_LongestSwing = 1 / 30f;

    float m_Squashed, m_Speed;

    /// <param name="share">So much of its height goes, about.</param>
    public void Hit(float share) => m_Speed += MathF.Sqrt(c_Springs) * share;

    public void Update(float seconds)
    {
        if (m_Squashed == 0 && m_Speed == 0 || shape == null) return;
        seconds = Math.Min(seconds, c_LongestSwing);
        m_Speed += (-m_Squashed * c_Springs - m_Speed * c_Calms) * seconds;
        m_Squashed += m_Speed * seconds;
        if (Math.Abs(m_Squashed) + Math.Abs(m_Speed) < 0.01f) m_Squashed = m_Speed = 0;
        shape.LocalScale = new Vector3(1 + m_Squashed * 0.6f, 1 - m_Squashed, 1 + m_Squashed * 0.6f);
    }
}
