namespace PawBrawl.Framework.Maths;

/// <summary>
/// All chance in the game: with the same seed, the same things happen again. Push the seed, draw, pop it, and the same
/// numbers come again. What must not depend on other draws, like looks that everybody sees alike, has a generator of its own.
/// </summary>
public static class Lehmer
{
    static readonly Stack<uint> s_SeedStack = [];
    static TQLehmer? s_Instance;

    static TQLehmer Instance => s_Instance ??= new TQLehmer();

    public static int IntValue => Instance.IntValue;
    public static float FloatValue => Instance.FloatValue;
    public static int Seed { get => Instance.Seed; set => Instance.Seed = value; }

    public static int Range(int min, int max) => Instance.Range(min, max);
    public static float Range(float min, float max) => Instance.Range(min, max);

    public static void PushSeed() => s_SeedStack.Push(Instance.SeedAsUint);

    public static void PopStack()
    {
        if (s_SeedStack.TryPop(out uint seed)) Instance.SeedAsUint = seed;
        else TQLog.Error("Lehmer.PopSeed() failed - The seed stack is empty!");
    }
}
