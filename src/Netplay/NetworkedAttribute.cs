namespace PawBrawl.Netplay;

/// <summary>How peers without authority over an object read a value between two snapshots.</summary>
public enum EBlend
{
    /// <summary>The newest value.</summary>
    None,
    /// <summary>The value at the shown time, on the straight line between two snapshots. Jumps stay jumps.</summary>
    Linear,
    /// <summary>As <see cref="Linear"/>, the short way round a circle of 360.</summary>
    Angle,
}

/// <summary>
/// A partial property whose value the state authority writes and every peer reads. A write anywhere else does nothing.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class NetworkedAttribute : Attribute
{
    /// <summary>Most characters of a text, or entries of a list or map. Longer texts are cut.</summary>
    public int Cap { get; set; } = 16;

    /// <summary>Most characters of each text in a list or map.</summary>
    public int TextCap { get; set; } = 16;

    /// <summary>Floats and vectors travel as whole multiples of this; 0 keeps every bit of a float.</summary>
    public float Step { get; set; } = 0.001f;

    /// <summary>The value moves evenly, so its course can be foreseen: fewer bytes. Vectors always do.</summary>
    public bool Smooth { get; set; }

    public EBlend Blend { get; set; }

    /// <summary>
    /// Method called on every peer after a tick in which the value changed, also when it was set while spawning.
    /// It takes nothing or the value before.
    /// </summary>
    public string? Changed { get; set; }

    /// <summary>Field with the value at spawning; without one the value is zero, false or empty.</summary>
    public string? Default { get; set; }
}
