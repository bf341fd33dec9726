namespace PawBrawl.Engine.Animation;

/// <summary>What a curve of a clip moves. Moves and turns add to the part's place at rest; the rest replaces.</summary>
public enum EClipChannel
{
    MoveX, MoveY, MoveZ,
    /// <summary>Degrees.</summary>
    TurnX, TurnY, TurnZ,
    /// <summary>Stretch upwards by this share, thinner by as much: 0 is none, -0.2 a squash.</summary>
    Taller,
    /// <summary>The same, along the part's z.</summary>
    Longer,
    /// <summary>Times the size at rest.</summary>
    SizeX, SizeY, SizeZ,
    Red, Green, Blue, Opacity,
    /// <summary>The part is active from 0.5 upwards.</summary>
    Shown,
}

public readonly record struct ClipTrack(string Part, EClipChannel Channel, Curve Curve);

/// <summary>An operation called by name when a clip gets there. Time is a share of the clip.</summary>
public readonly record struct ClipEvent(float Time, string Name, object? Argument);

/// <summary>One movement of named parts, shared by everyone who plays it. All curves run from time 0 to 1.</summary>
public sealed class Clip(string name, float seconds, bool loops, IEnumerable<ClipTrack> tracks)
{
    public const float c_DefaultFrameRate = 30;

    readonly List<ClipEvent> m_Events = [];

    public string Name { get; } = name;
    public float Seconds { get; } = seconds;
    public bool Loops { get; } = loops;

    /// <summary>Only a measure for those who count a clip in frames; it plays smoothly in any case.</summary>
    public float FrameRate { get; init; } = c_DefaultFrameRate;

    public IReadOnlyList<ClipTrack> Tracks { get; } = [.. tracks];

    /// <summary>In order of time.</summary>
    public IReadOnlyList<ClipEvent> Events => m_Events;

    /// <summary>Adds an event for everyone who plays this clip, from now on.</summary>
    /// <param name="seconds">From the start of the clip at normal speed.</param>
    public void AddEvent(float seconds, string name, object? argument = null)
    {
        float time = Math.Clamp(seconds / Seconds, 0, MathF.BitDecrement(1)); // the end itself belongs to the next round
        int i = m_Events.Count;
        while (i > 0 && m_Events[i - 1].Time > time) i--;
        m_Events.Insert(i, new(time, name, argument));
    }
}
