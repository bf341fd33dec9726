using System.Numerics;

namespace PawBrawl.Framework.Sheets;

/// <summary>
/// Base of the rows of design sheets. A row's columns are its public settable properties and fields; an empty cell
/// leaves what the class sets.
/// </summary>
public abstract class BaseRSD
{
    /// <summary>Leaves the row out.</summary>
    public bool Skip { get; set; }

    public static Vector2 GetVector2(IReadOnlyList<float>? values) => new(At(values, 0, 0), At(values, 1, 0));
    public static Vector3 GetVector3(IReadOnlyList<float>? values) => new(At(values, 0, 0), At(values, 1, 0), At(values, 2, 0));

    /// <summary>From red, green, blue and opacity, 0 to 255.</summary>
    public static Color GetColor(IReadOnlyList<int>? values) =>
        new((byte)At(values, 0, 255) / 255f, (byte)At(values, 1, 255) / 255f, (byte)At(values, 2, 255) / 255f, (byte)At(values, 3, 255) / 255f);

    /// <summary>From red, green, blue and opacity, 0 to 1.</summary>
    public static Color GetColor(IReadOnlyList<float>? values) => new(At(values, 0, 1), At(values, 1, 1), At(values, 2, 1), At(values, 3, 1));

    /// <summary>A value between the first two; a negative <paramref name="t"/> takes a random one.</summary>
    public static int Range(IReadOnlyList<int>? values, float t = -1)
    {
        if (!HasRange(values)) return At(values, 0, 0);
        return values![0] == values[1] ? values[0] : (int)(values[0] + (values[1] - values[0]) * Share(t));
    }

    /// <summary>As for whole numbers, but the first value when the second is not greater.</summary>
    public static float Range(IReadOnlyList<float>? values, float t = -1)
    {
        if (!HasRange(values)) return At(values, 0, 0);
        return values![1] <= values[0] ? values[0] : values[0] + (values[1] - values[0]) * Share(t);
    }

    static T At<T>(IReadOnlyList<T>? values, int i, T missing) => i < values?.Count ? values[i] : missing;

    static bool HasRange<T>(IReadOnlyList<T>? values)
    {
        if (values == null) Engine.Log.Error("LevelModule.Range() failed - values == null");
        return values?.Count >= 2;
    }

    static float Share(float t) => Math.Clamp(t < 0 ? Lehmer.Range(0f, 1f) : t, 0, 1);
}
