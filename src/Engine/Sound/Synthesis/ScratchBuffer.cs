using System.Buffers;

namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>Silent samples to work in, given back when disposed: fresh memory costs more than the sums done in it.</summary>
readonly ref struct ScratchBuffer
{
    readonly float[] m_Rented;

    ScratchBuffer(int length)
    {
        m_Rented = ArrayPool<float>.Shared.Rent(length);
        Samples = m_Rented.AsSpan(0, length);
        Samples.Clear();
    }

    public Span<float> Samples { get; }

    public static ScratchBuffer Take(int length) => new(length);

    public void Dispose() => ArrayPool<float>.Shared.Return(m_Rented);
}
