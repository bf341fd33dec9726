using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio;

/// <summary>Takes the volume of a playing sound to another one, in a straight line over game time.</summary>
public sealed class SoundTransition(float duration, float finalValue, SoundInstance sound, bool releaseAtEnd)
{
    readonly float m_StartValue = sound.Volume;
    float m_Progress;

    public SoundInstance Sound => sound;

    /// <summary>Once a frame; true when it has arrived. A sound that is then released ends, since nothing else would end a loop.</summary>
    public bool FireUpdate()
    {
        m_Progress += World.Clock.Delta;
        var share = duration > 0 ? Math.Min(m_Progress / duration, 1) : 1;
        sound.Volume = m_StartValue + (finalValue - m_StartValue) * share;
        if (share < 1) return false;
        if (!releaseAtEnd) return true;
        sound.Stop();
        sound.Release();
        return true;
    }
}
