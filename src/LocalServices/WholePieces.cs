using System.Buffers;
using System.IO.Pipelines;

namespace PawBrawl.LocalServices;

/// <summary>
/// What comes on a connection. Each piece keeps the services as busy as a short request, however little is in it: whoever sends his requests letter by letter is cut off.
/// </summary>
/// <param name="end">Ends the connection.</param>
sealed class WholePieces(IDuplexPipe line, Action end) : PipeReader, IDuplexPipe
{
    /// <summary>A game sends hundreds of bytes at once. So many pieces in a row may be smaller, as the first words under encryption are, and one more each second.</summary>
    const int c_LeastBytes = 150, c_MostSmall = 50, c_Second = 1000;

    ReadOnlySequence<byte> m_Seen;
    long m_Left;

    /// <summary>Bytes that were missing in those pieces, and when the last one came.</summary>
    long m_Missing, m_At = Environment.TickCount64;

    public PipeReader Input => this;
    public PipeWriter Output => line.Output;

    public override ValueTask<ReadResult> ReadAsync(CancellationToken stop = default)
    {
        var read = line.Input.ReadAsync(stop);
        return read.IsCompletedSuccessfully ? new(Count(read.Result)) : Wait(read);
    }

    async ValueTask<ReadResult> Wait(ValueTask<ReadResult> read) => Count(await read);

    public override bool TryRead(out ReadResult result)
    {
        bool isThere = line.Input.TryRead(out result);
        if (isThere) Count(result);
        return isThere;
    }

    ReadResult Count(ReadResult read)
    {
        m_Seen = read.Buffer;
        long come = m_Seen.Length - m_Left;
        m_Left = m_Seen.Length;
        if (come <= 0) return read;
        long now = Environment.TickCount64;
        m_Missing = Math.Max(0, m_Missing + c_LeastBytes - come - (now - m_At) * c_LeastBytes / c_Second);
        m_At = now;
        if (m_Missing > c_MostSmall * c_LeastBytes) end();
        return read;
    }

    public override void AdvanceTo(SequencePosition consumed) => AdvanceTo(consumed, consumed);

    public override void AdvanceTo(SequencePosition consumed, SequencePosition examined)
    {
        m_Left = m_Seen.Slice(consumed).Length;
        m_Seen = default;
        line.Input.AdvanceTo(consumed, examined);
    }

    /// <summary>A request has come to its end, which may be as short as a piece.</summary>
    public void TellAnswered() => m_Missing = Math.Max(0, m_Missing - c_LeastBytes);

    public override void CancelPendingRead() => line.Input.CancelPendingRead();
    public override void Complete(Exception? exception = null) => line.Input.Complete(exception);
    public override ValueTask CompleteAsync(Exception? exception = null) => line.Input.CompleteAsync(exception);
}
