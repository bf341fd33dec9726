using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio;

/// <summary>A small sound that comes often: while it follows itself quickly it climbs D E F# A B and comes down again.</summary>
/// <param name="steps">After so many notes it turns.</param>
public sealed class ClimbingSound(Guid sound, int steps = 5)
{
    /// <summary>Seconds. Closer together it is heard once; after the longer time it begins anew.</summary>
    const double c_Apart = .05, c_Patience = .7;

    static readonly int[] s_HalfTones = [0, 2, 4, 7, 9];

    double m_Last = double.NegativeInfinity;
    int m_Step;

    public void Play() => Play(null);

    /// <param name="heard">An equal sound that has just begun and matters less: it becomes this one, as two at once are heard as one.</param>
    public void Play(SoundInstance? heard)
    {
        double now = World.Clock.RealTime, since = now - m_Last;
        if (since is >= 0 and < c_Apart || !FmodAudioPlayer.IsInstanciated) return;
        m_Last = now;
        m_Step = since is >= 0 and < c_Patience ? (m_Step + 1) % (2 * steps - 2) : 0;
        int note = m_Step < steps ? m_Step : 2 * steps - 2 - m_Step;
        float pitch = MathF.Pow(2, note / s_HalfTones.Length + s_HalfTones[note % s_HalfTones.Length] / 12f);
        if (heard == null) FmodAudioPlayer.Instance.PlaySound(sound, pitch: pitch);
        else (heard.Volume, heard.Pitch, heard.Position) = (1, pitch, null);
    }
}
