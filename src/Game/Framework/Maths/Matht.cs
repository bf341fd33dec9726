namespace PawBrawl.Framework.Maths;

/// <summary>
/// Geometry and numbers. Names with XY or XZ work on those two parts of a vector. Headings in the XZ plane go from +z
/// to +x, those in the XY plane from +x to +y.
/// </summary>
public static partial class Matht
{
    public const float Cos15 = 0.966f, Cos30 = 0.866f, Cos45 = 0.707f, Cos60 = 0.5f;

    const float c_Tolerance = 0.001f;

    public enum EQuadraticPolynomialResult { InvalidPolynomial, NoRoot, OneRoot, TwoRoots, InfiniteNumberOfRoots }

    public enum EEloGameResult { Win, Lose, Tie }

    /// <summary>The score to expect against an opponent, 0 to 1.</summary>
    public static float EloValuation(int elo, int eloAgainst) => 1 / (MathF.Pow(10, (eloAgainst - elo) / 400f) + 1);

    /// <summary>How a rating changes, always rounded down.</summary>
    public static int EloRateAddition(int elo, int eloAgainst, EEloGameResult gameResult, float k, out float eloValuation)
    {
        eloValuation = EloValuation(elo, eloAgainst);
        float score = gameResult switch
        {
            EEloGameResult.Win => 1,
            EEloGameResult.Lose => 0,
            EEloGameResult.Tie => 0.5f,
            _ => throw new NotImplementedException(gameResult.ToString()),
        };
        return (int)MathF.Floor((score - eloValuation) * k);
    }

    public static int EloRateAddition(int elo, int eloAgainst, EEloGameResult gameResult, float k) => EloRateAddition(elo, eloAgainst, gameResult, k, out _);

    /// <summary>Where a x² + b x + c is 0; the smaller root first.</summary>
    public static EQuadraticPolynomialResult SolveQuadraticPolynomialRoots(float a, float b, float c, out float x1, out float x2)
    {
        x1 = x2 = float.NaN;
        if (a == 0)
        {
            if (b != 0) x1 = x2 = -c / b;
            else if (c == 0) x1 = x2 = 0;
            return b != 0 ? EQuadraticPolynomialResult.OneRoot : c == 0 ? EQuadraticPolynomialResult.InfiniteNumberOfRoots : EQuadraticPolynomialResult.InvalidPolynomial;
        }
        float delta = b * b - 4 * a * c;
        if (delta < 0) return EQuadraticPolynomialResult.NoRoot;
        if (delta == 0)
        {
            x1 = x2 = -b / (2 * a);
            return EQuadraticPolynomialResult.OneRoot;
        }
        float root = MathF.Sqrt(delta);
        (x1, x2) = (-(root + b) / (2 * a), (root - b) / (2 * a));
        if (a < 0) (x1, x2) = (x2, x1);
        return EQuadraticPolynomialResult.TwoRoots;
    }

    /// <summary>Halves go away from zero.</summary>
    public static int RoundToInt(float f) => MathF.Abs(f - (int)f) < 0.5f ? (int)f : (int)f + (f >= 0 ? 1 : -1);

    /// <summary>Halves go toward zero.</summary>
    public static int RoundDownToInt(float f) => MathF.Abs(f - (int)f) <= 0.5f ? (int)f : (int)f + (f >= 0 ? 1 : -1);

    /// <summary>The smallest power of two that is not below the number; it has none above 2^30.</summary>
    public static int SupOrEgalPow2(int n) => n == 0 ? 1 : unchecked((int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)n));

    public static int Factorial(int a)
    {
        int product = 1;
        for (int i = 2; i <= a; i++) product = unchecked(product * i);
        return product;
    }

    /// <summary>An index some steps on in a round of so many; one step back from the first is the last.</summary>
    public static int AdjustIdx(int step, int currentIdx, int maxIdx)
    {
        int sum = step + currentIdx + maxIdx;
        return maxIdx == 0 ? sum : maxIdx == -1 ? 0 : sum % maxIdx;
    }

    public static double Abs(double v) => Math.Abs(v);

    public static bool MoreOrLessEquals(float a, float b, float delta = c_Tolerance) => MathF.Abs(a - b) <= delta;
    public static bool MoreOrLessEquals(double a, double b, double delta = c_Tolerance) => Math.Abs(a - b) <= delta;
}
