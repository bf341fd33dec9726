namespace PawBrawl.Framework.Maths;

/// <summary>
/// Quick random numbers from two multiply-with-carry halves; the same seeds give the same numbers. Waits for its first user;
/// <c>Lehmer</c> is everybody's.
/// </summary>
public static class Rand
{
    const float c_Scale = 1f / 4294967296;

    static uint s_SeedA = 521288629;
    static uint s_SeedB = 362436069;

    /// <summary>A half of 0 stays 0.</summary>
    public static void SetSeed(uint seedA, uint seedB) => (s_SeedA, s_SeedB) = (seedA, seedB);
    public static void GetSeed(out uint seedA, out uint seedB) => (seedA, seedB) = (s_SeedA, s_SeedB);

    /// <summary>0 to 1.</summary>
    public static float GetRandomNumber()
    {
        s_SeedA = 36969 * (s_SeedA & 0xFFFF) + (s_SeedA >> 16);
        s_SeedB = 18000 * (s_SeedB & 0xFFFF) + (s_SeedB >> 16);
        return ((s_SeedA << 16) + s_SeedB) * c_Scale;
    }

    public static float GetRandomNumber(float lowerBound, float upperBound) => (upperBound - lowerBound) * GetRandomNumber() + lowerBound;

    /// <summary>The upper bound comes out next to never.</summary>
    public static int GetRandomNumber(int lowerBound, int upperBound) => (int)MathF.Floor(GetRandomNumber((float)lowerBound, upperBound));
}
