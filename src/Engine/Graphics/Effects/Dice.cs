/*
 * Draws repeatable numbers and directions from one 32-bit state that each throw advances, so a
 * copy of the struct repeats the same throws.
 */
using System.Numerics;

namespace PawBrawl.Engine.Graphics.Effects;

/// <summary>The same throws for the same seed, without any state to keep.</summary>
struct Dice(uint seed)
{
    uint m_State = seed * 747796405u + 2891336453u;

    /// <summary>0 up to 1.</summary>
    public float Next()
    {
        m_State = m_State * 747796405u + 2891336453u;
        uint word = ((m_State >> (int)((m_State >> 28) + 4)) ^ m_State) * 277803737u;
        return ((word >> 22) ^ word) * (1f / 4294967808f);
    }

    /// <summary>
    /// The cap holds when rounding lifts the product to count; a count of 0 gives -1.
    /// </summary>
    public int Next(int count) => Math.Min((int)(Next() * count), count - 1);
    public float Between(float from, float to) => from + (to - from) * Next();
    public float Between(Vector2 range) => Between(range.X, range.Y);

    public Vector3 Direction()
    {
        // Heights spread evenly from -1 to 1 cover the sphere evenly.
        float y = Between(-1, 1), around = MathF.Sqrt(1 - y * y);
        var (sin, cos) = MathF.SinCos(Between(0, MathF.Tau));
        return new(cos * around, y, sin * around);
    }
}
