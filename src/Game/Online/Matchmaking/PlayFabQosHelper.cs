using System.Diagnostics;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Matchmaking;

/// <summary>How far the player is from the regions where match servers run. The last measurement stays until the next good one.</summary>
public static class PlayFabQosHelper
{
    /// <summary>The measurement that was begun last.</summary>
    static Task<IReadOnlyDictionary<string, int>?>? s_Measurement;

    /// <summary>How each measurement ends: with the latencies, or without any.</summary>
    public static event Action<IReadOnlyDictionary<string, int>>? OnListQosServerLatency;
    public static event Action? OnListQosServerLatencyError;

    /// <summary>Milliseconds by region, the nearest first; none before the first measurement.</summary>
    public static IReadOnlyDictionary<string, int>? RegionLatencies
    {
        get
        {
            if (field == null) TQLog.Warning("Region latencies have not been measured yet");
            return field;
        }
        private set;
    }

    /// <summary>To ask this writes no warning.</summary>
    public static bool IsMeasured => CurrentBestRegion != null;
    public static string? CurrentBestRegion { get; private set; }

    static bool IsMeasuring => s_Measurement is { IsCompleted: false };

    /// <summary>As <see cref="MeasureRegions"/>, for those who listen to the events.</summary>
    public static void TestForBestRegionLatency() => MeasureRegions();

    /// <summary>Milliseconds by region, the nearest first; none when no region answers. While one measurement runs, all who ask get its result.</summary>
    public static Task<IReadOnlyDictionary<string, int>?> MeasureRegions() => IsMeasuring ? s_Measurement! : s_Measurement = MeasureAndTell();

    /// <summary>Does nothing while a measurement runs.</summary>
    public static void ResetRegionLatencies()
    {
        if (!IsMeasuring) (RegionLatencies, CurrentBestRegion) = (null, null);
    }

    static async Task<IReadOnlyDictionary<string, int>?> MeasureAndTell()
    {
        IReadOnlyDictionary<string, int>? latencies = null;
        try { latencies = await Measure(); }
        catch (PlayFabException e) { TQLog.Error($"The list of regions could not be had\n{e.Error.GenerateErrorReport()}"); }
        catch (Exception e) { TQLog.Error($"Region latencies could not be measured: {e.Message}"); }
        if (latencies == null) OnListQosServerLatencyError?.Invoke();
        else OnListQosServerLatency?.Invoke(latencies);
        return latencies;
    }

    static async Task<IReadOnlyDictionary<string, int>?> Measure()
    {
        var clock = Stopwatch.StartNew();
        var servers = (await new ListQosServers().Ask()).Servers;
        int asked = (int)Math.Ceiling(clock.Elapsed.TotalMilliseconds);
        TQLog.Log($"Testing the latency of {servers.Count} regions...");
        var latencies = await RegionPings.Measure(servers.ToDictionary(static server => server.Region, static server => ServiceAddress.Complete(server.ServerUrl)));
        // A beacon beside the services is as far as they are, should its answers get lost.
        foreach (var near in servers.Where(static server => server.ServerUrl.StartsWith(':'))) latencies.TryAdd(near.Region, asked);
        if (latencies.Count == 0)
        {
            TQLog.Error("No region answers");
            return null;
        }
        var (best, latency) = latencies.First();
        TQLog.Info($"Best region: {best} ({latency} ms)");
        (RegionLatencies, CurrentBestRegion) = (latencies, best);
        return latencies;
    }
}
