namespace PawBrawl.Framework.Maths;

/// <summary>Random numbers that can be replayed from a seed.</summary>
public class TQLehmer : TQObject
{
    const uint c_MultipliantTerm = 48271;
    const uint c_Mod = 2147483647;
    const float c_Scale = 1f / 2147483648;

    /// <summary>Starts anywhere.</summary>
    public TQLehmer() => SeedAsUint = (uint)(1 + Random.Shared.NextSingle() * (int.MaxValue - 1));

    /// <summary>The state, without a check: from 0 all numbers are 0.</summary>
    public uint SeedAsUint { get; set; }

    /// <summary>The state; 1 or more.</summary>
    public int Seed
    {
        get => (int)SeedAsUint;
        set
        {
            if (value < 1) TQLog.Error("Lehmer.Seed failed - 0 is a forbidden seed value!");
            else SeedAsUint = (uint)value;
        }
    }

    /// <summary>The next number, 1 to 2147483646.</summary>
    public int IntValue => (int)(SeedAsUint = (uint)((ulong)c_MultipliantTerm * SeedAsUint % c_Mod));

    /// <summary>The next number as a share, 0 to 1.</summary>
    public float FloatValue => IntValue * c_Scale;

    /// <summary>From min up to, but not including, max; min when the range is empty.</summary>
    public int Range(int min, int max) => min < max ? (int)(min + IntValue % ((long)max - min)) : min;

    public float Range(float min, float max)
    {
        if (min >= max) return min;
        float share = FloatValue, width = max - min;
        return min + (width < 1 ? share % width : share * width);
    }
}
