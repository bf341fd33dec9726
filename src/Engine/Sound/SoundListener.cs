using System.Numerics;

namespace PawBrawl.Engine.Sound;

/// <summary>Where the ear is: usually the game camera.</summary>
public sealed class SoundListener
{
    /// <summary>Up to here a sound keeps its level; the match camera stands this far from its avatar.</summary>
    const float c_Near = 22;

    /// <summary>From here on it falls no further.</summary>
    const float c_Far = 50;

    /// <summary>How far to the side of the view, as a share of its depth, a sound comes from one side alone.</summary>
    const float c_Edge = .5f;

    public Vector3 Position { get; set; }
    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    /// <summary>Of everything that <see cref="SoundSource"/>s play, beside the volumes of the buses.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Holds what <see cref="SoundSource"/>s play.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Those that are switched on. The newest is the one that hears.</summary>
    internal List<Ear> Ears { get; } = [];

    /// <summary>-1 left to 1 right, and 0 near to 1 far away. The ear looks along +z, its right hand is at -x.</summary>
    public (float Side, float Distance) Hear(Vector3 place)
    {
        var towards = place - Position;
        var distance = towards.Length();
        var seen = Vector3.Transform(towards, Quaternion.Conjugate(Rotation));
        var side = -seen.X / Math.Max(c_Edge * Math.Abs(seen.Z), Math.Max(1, distance * .2f));
        return (Math.Clamp(side, -1, 1), Math.Clamp((distance - c_Near) / (c_Far - c_Near), 0, 1));
    }
}
