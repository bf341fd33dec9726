using System.Diagnostics;

namespace PawBrawl.Harness;

/// <summary>What a whole game has stored during a test.</summary>
public static class TestFolder
{
    const double c_Patience = 10;

    /// <summary>Caches are written by threads that may outlive the game by a moment. Where nothing was stored there is none.</summary>
    public static void Delete(string folder)
    {
        var time = Stopwatch.StartNew();
        while (Directory.Exists(folder))
        {
            try { Directory.Delete(folder, recursive: true); }
            catch (IOException) when (time.Elapsed.TotalSeconds < c_Patience) { Thread.Sleep(20); }
        }
    }
}
