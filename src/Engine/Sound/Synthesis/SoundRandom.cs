namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>A small fast source of chance. The same seed gives the same sound at every start.</summary>
struct SoundRandom
{
    uint m_State;

    public SoundRandom(int seed)
    {
        m_State = (uint)seed * 2654435761u ^ 0x9E3779B9u;
        if (m_State == 0) m_State = 1;
        Next();
        Next();
    }

    uint Next()
    {
        m_State ^= m_State << 13;
        m_State ^= m_State >> 17;
        m_State ^= m_State << 5;
        return m_State;
    }

    /// <summary>One sample of white noise, -1 to 1.</summary>
    public float Noise() => (int)Next() * (1f / 2147483648f);

    /// <summary>0 to below 1.</summary>
    public double Unit() => Next() / 4294967296.0;

    public double Spread(double by) => (Unit() * 2 - 1) * by;

    public int Below(int count) => (int)(Unit() * count);
}
