using System.Diagnostics;

namespace PawBrawl.Harness;

/// <summary>What a whole game has stored during a test.</summary>
public static class TestFolder
{
    const double c_Patience = 10;

    /// <summary>Caches are written by threads that may outlive the game by a moment.</summary>
    public static void Delete(string folder)
    {
        var time = Stopwatch.StartNew();
        while (true)
        {
            try
            {
                Directory.Delete(folder, recursive: true);
                return;
            }
            catch (IOException) when (time.Elapsed.TotalSeconds < c_Patience) { Thread.Sleep(20); }
        }
    }
}
