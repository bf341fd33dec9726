using System.Globalization;

namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>
/// A word or cry as a row of targets that the mouth moves through. Spelt in sounds, "r eh*1.5 d iy"; *n makes one longer.
/// </summary>
sealed class Utterance
{
    /// <summary>What the mouth does from a moment on.</summary>
    public readonly record struct Target(float Time, float[] Resonances, float Voiced, float Air, float Hiss, float HissHertz, float HissFocus);

    readonly record struct Spoken(Phoneme Sound, float Length);

    readonly Spoken[] m_Spoken;
    readonly List<Target> m_Targets = [];
    float m_Time;

    public Utterance(string text, double stretch)
    {
        m_Spoken = [.. text.Split([' ', '-'], StringSplitOptions.RemoveEmptyEntries).Select(word => Read(word, (float)stretch))];
        for (var i = 0; i < m_Spoken.Length; i++) Say(i);
        Length = m_Time;
        m_Targets.Add(m_Targets[^1] with { Time = m_Time, Voiced = 0, Air = 0, Hiss = 0 });
    }

    public IReadOnlyList<Target> Targets => m_Targets;

    /// <summary>Seconds.</summary>
    public double Length { get; }

    static Spoken Read(string word, float stretch)
    {
        var star = word.IndexOf('*');
        var longer = star < 0 ? 1 : float.Parse(word.AsSpan(star + 1), CultureInfo.InvariantCulture);
        return new(Phonemes.Find(star < 0 ? word : word[..star]), longer * stretch);
    }

    void Say(int i)
    {
        var (sound, stretch) = m_Spoken[i];
        var resonances = sound.Resonances ?? Following(i);
        var hiss = sound.HissHertz;
        var length = sound.Milliseconds * stretch / 1000;
        if (sound.LeansOnNeighbour)
        {
            var near = Following(i)[1];
            hiss = Math.Clamp(near * 1.1f, 1050, 2300);
            resonances = [resonances[0], Math.Clamp(near * 1.25f, 1150, 2100), 1950];
        }

        if (sound.Kind == EPhoneme.Stop) SayStop(i, sound, resonances, hiss, length);
        else if (sound.Glide != null)
        {
            Add(length * .45f, resonances, sound, hiss, sound.Voiced);
            Add(length * .55f, sound.Glide, sound, hiss, sound.Voiced);
        }
        else Add(length, resonances, sound, hiss, sound.Voiced, sound.Air, sound.Hiss);
    }

    /// <summary>The mouth is closed, bursts open, and breath comes before the vowel.</summary>
    void SayStop(int i, Phoneme sound, float[] resonances, float hiss, float closed)
    {
        if (i > 0) Add(closed, resonances, sound, hiss, sound.Voiced);
        var soft = sound.Air == 0;
        Add(sound.Rubs ? .055f : sound.LeansOnNeighbour ? .024f : .012f, resonances, sound, hiss, soft ? .2f : 0, 0, sound.Hiss);
        if (soft) return;

        var beforeVowel = i + 1 < m_Spoken.Length && m_Spoken[i + 1].Sound.Kind == EPhoneme.Vowel;
        Add(beforeVowel ? .032f : .02f, Following(i), sound, hiss, 0, sound.Air);
    }

    void Add(float length, float[] resonances, Phoneme sound, float hissHertz, float voiced, float air = 0, float hiss = 0)
    {
        m_Targets.Add(new(m_Time, resonances, voiced, air, hiss, hissHertz, sound.HissFocus));
        m_Time += length;
    }

    /// <summary>The resonances of the nearest sound after this one that has any, or else before it.</summary>
    float[] Following(int i)
    {
        for (var next = i + 1; next < m_Spoken.Length; next++)
            if (m_Spoken[next].Sound.Resonances is { } found) return found;
        for (var before = i; before >= 0; before--)
            if (m_Spoken[before].Sound is { Resonances: { } found } sound) return sound.Glide ?? found;
        return [500, 1500, 2500];
    }
}
