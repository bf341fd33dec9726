using System.Globalization;
using PawBrawl.Engine.Desktop.Rendering;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Desktop;

/// <summary>Writes what so many frames cost into the log, once everything in view is there, and how many pixels each shader draws.</summary>
sealed class MeasureCommand : ScriptCommand
{
    const int c_WarmUp = 5;

    int m_Frames, m_WarmUp, m_Counted;
    double m_Work;
    long m_Allocated;

    public override string Usage => "measure FRAMES";

    public override void Begin(string[] args) => (m_Frames, m_WarmUp, m_Counted, m_Work) = (Math.Max(1, Number(args[0])), c_WarmUp, 0, 0);

    public override bool IsDone()
    {
        if (World.Get<WorldPainter>().IsIncomplete) return false;
        if (m_WarmUp > 0) { m_WarmUp--; return false; }
        if (m_Counted == m_Frames)
        {
            foreach (var (shader, pixels) in PixelCount.End()) Log.Info($"Pixels: {pixels} by {shader}");
            return true;
        }
        if (m_Counted == 0) m_Allocated = GC.GetAllocatedBytesForCurrentThread();
        m_Work += World.Get<GameWindow>().Work;
        if (++m_Counted < m_Frames) return false;
        long allocated = (GC.GetAllocatedBytesForCurrentThread() - m_Allocated) / Math.Max(1, m_Frames - 1);
        Log.Info(string.Create(CultureInfo.InvariantCulture,
            $"Measured: {DrawCount.Calls} draw calls, {DrawCount.Triangles} triangles, {m_Work / m_Frames:0.00} ms of the main thread and {allocated} bytes a frame"));
        PixelCount.Begin();
        return false;
    }
}
