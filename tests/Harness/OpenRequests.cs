using System.Diagnostics.Metrics;

namespace PawBrawl.Harness;

/// <summary>The services answer in real time. Whoever waits here before each frame is no faster while an answer is due, and else as fast as the machine.</summary>
public sealed class OpenRequests : IDisposable
{
    static readonly TimeSpan s_Frame = TimeSpan.FromSeconds(1.0 / 60);

    readonly MeterListener m_Listener = new();
    readonly Lock m_Lock = new();
    readonly AutoResetEvent m_Answered = new(false);
    long m_Count;

    public OpenRequests()
    {
        m_Listener.InstrumentPublished = static (instrument, listener) =>
        {
            if (instrument is { Meter.Name: "System.Net.Http", Name: "http.client.active_requests" }) listener.EnableMeasurementEvents(instrument);
        };
        m_Listener.SetMeasurementEventCallback<long>((_, change, _, _) => Add(change));
        m_Listener.Start();
    }

    /// <summary>Until the next answer, a frame's time at most.</summary>
    public void Wait()
    {
        lock (m_Lock)
        {
            if (m_Count == 0) return;
            m_Answered.Reset();
        }
        m_Answered.WaitOne(s_Frame);
    }

    public void Dispose() => m_Listener.Dispose();

    void Add(long change)
    {
        lock (m_Lock)
        {
            // Those of before are not known, but their ends are told.
            m_Count = Math.Max(0, m_Count + change);
            if (change < 0) m_Answered.Set();
        }
    }
}
