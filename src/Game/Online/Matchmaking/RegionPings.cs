using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Sockets;

namespace PawBrawl.Online.Matchmaking;

/// <summary>Measures how far regions are, by small packets that their beacons send back.</summary>
static class RegionPings
{
    const int c_MostAtOnce = 4, c_Pings = 10;
    static readonly TimeSpan s_TimeOut = TimeSpan.FromSeconds(1);

    /// <returns>Milliseconds there and back, the nearest region first. Regions that do not answer are missing.</returns>
    public static Task<Dictionary<string, int>> Measure(IReadOnlyDictionary<string, string> beacons) => Task.Run(async () =>
    {
        var measured = new ConcurrentDictionary<string, int>();
        await Parallel.ForEachAsync(beacons, new ParallelOptions { MaxDegreeOfParallelism = c_MostAtOnce }, async (beacon, _) =>
        {
            if (await Measure(beacon.Value) is { } latency) measured[beacon.Key] = latency;
        });
        return measured.OrderBy(static region => region.Value).ThenBy(static region => region.Key).ToDictionary();
    });

    /// <summary>The middle of all pings: one that was held up does not count. None when not even two were answered.</summary>
    static async Task<int?> Measure(string address)
    {
        try
        {
            using var line = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            int colon = address.LastIndexOf(':');
            await line.ConnectAsync(address[..colon], int.Parse(address.AsSpan(colon + 1)));
            var times = new List<double>();
            for (int ping = 0, lost = 0; ping < c_Pings && lost < 2; ping++)
            {
                if (await Ping(line, (byte)ping) is { } time) times.Add(time);
                else lost++;
            }
            times.Sort();
            return times.Count > 1 ? (int)Math.Ceiling(times[times.Count / 2]) : null;
        }
        catch (SocketException) { return null; }
    }

    static async Task<double?> Ping(Socket line, byte number)
    {
        using var limit = new CancellationTokenSource(s_TimeOut);
        var clock = Stopwatch.StartNew();
        var answer = new byte[1];
        try
        {
            await line.SendAsync(new[] { number }, limit.Token);
            while (await line.ReceiveAsync(answer, limit.Token) != 1 || answer[0] != number) { }
            return clock.Elapsed.TotalMilliseconds;
        }
        catch (OperationCanceledException) { return null; }
    }
}
