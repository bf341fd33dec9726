using System.Numerics;
using System.Runtime.InteropServices;

namespace PawBrawl.Engine.Sound;

/// <summary>A few milliseconds of sound for both sides, and what of it goes into the shared room.</summary>
sealed class StereoBlock
{
    /// <summary>Samples of a block and side.</summary>
    public const int Length = 256;

    public readonly float[] Left = new float[Length], Right = new float[Length], SendLeft = new float[Length], SendRight = new float[Length];

    /// <summary>Whether anything was added since it was last cleared.</summary>
    public bool HasSound { get; private set; }

    public void Clear()
    {
        if (!HasSound) return;
        Array.Clear(Left);
        Array.Clear(Right);
        Array.Clear(SendLeft);
        Array.Clear(SendRight);
        HasSound = false;
    }

    /// <summary>Tells that samples were written to it directly.</summary>
    public void Touch() => HasSound = true;

    /// <summary>Adds a sound of one side, placed by its gains at the start and the end of the block.</summary>
    public void Add(ReadOnlySpan<float> samples, int at, Placing from, Placing to)
    {
        HasSound = true;
        AddScaled(samples, Left.AsSpan(at), from.Left, to.Left);
        AddScaled(samples, Right.AsSpan(at), from.Right, to.Right);
        AddScaled(samples, SendLeft.AsSpan(at), from.Left * from.Send, to.Left * to.Send);
        AddScaled(samples, SendRight.AsSpan(at), from.Right * from.Send, to.Right * to.Send);
    }

    public void Add(StereoBlock other, float from, float to)
    {
        if (!other.HasSound) return;
        HasSound = true;
        AddScaled(other.Left, Left, from, to);
        AddScaled(other.Right, Right, from, to);
        AddScaled(other.SendLeft, SendLeft, from, to);
        AddScaled(other.SendRight, SendRight, from, to);
    }

    public void AddToSends(StereoBlock other, float from, float to)
    {
        HasSound = true;
        AddScaled(other.Left, SendLeft, from, to);
        AddScaled(other.Right, SendRight, from, to);
    }

    /// <summary>Turns one side down, -1 leaving only the left.</summary>
    public void Lean(float side)
    {
        foreach (ref var sample in Left.AsSpan()) sample *= Math.Min(1, 1 - side);
        foreach (ref var sample in Right.AsSpan()) sample *= Math.Min(1, 1 + side);
    }

    public void ScaleSends(float gain)
    {
        foreach (ref var sample in SendLeft.AsSpan()) sample *= gain;
        foreach (ref var sample in SendRight.AsSpan()) sample *= gain;
    }

    /// <summary>The gain moves in a straight line, so that no change of level clicks.</summary>
    public static void AddScaled(ReadOnlySpan<float> samples, Span<float> into, float from, float to)
    {
        if (from == 0 && to == 0) return;

        var step = (to - from) / Math.Max(1, samples.Length);
        var wide = MemoryMarshal.Cast<float, Vector<float>>(samples);
        var wideInto = MemoryMarshal.Cast<float, Vector<float>>(into[..samples.Length]);
        var gain = new Vector<float>(from) + Vector<float>.Indices * step;
        var rise = new Vector<float>(step * Vector<float>.Count);
        for (var i = 0; i < wide.Length; i++)
        {
            wideInto[i] += wide[i] * gain;
            gain += rise;
        }
        for (var i = wide.Length * Vector<float>.Count; i < samples.Length; i++) into[i] += samples[i] * (from + step * i);
    }
}
