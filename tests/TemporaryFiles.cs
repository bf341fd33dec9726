using System.Runtime.CompilerServices;

namespace PawBrawl;

/// <summary>
/// All that a program of tests or benchmarks puts among the temporary files, and those that it starts, lies in one folder. That goes
/// when the program ends; what a killed one left, the next one deletes.
/// </summary>
static class TemporaryFiles
{
    const string c_Folder = "pawbrawl-tests-", c_Held = "held";

    /// <summary>One that is younger may not be held yet.</summary>
    static readonly TimeSpan s_Begun = TimeSpan.FromMinutes(1);

    [ModuleInitializer]
    internal static void Gather()
    {
        string all = Path.GetTempPath();
        if (all.Contains(c_Folder)) return; // started by one that tidies up, or loaded a second time
        foreach (string left in Directory.GetDirectories(all, c_Folder + "*").Where(IsLeft)) Delete(left);
        string own = Directory.CreateTempSubdirectory(c_Folder).FullName;
        var held = new FileStream(Path.Combine(own, c_Held), FileMode.Create, FileAccess.ReadWrite, FileShare.None);
        foreach (string variable in (ReadOnlySpan<string>)["TMPDIR", "TMP", "TEMP"]) Environment.SetEnvironmentVariable(variable, own);
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            held.Dispose();
            Delete(own);
        };
    }

    static bool IsLeft(string folder)
    {
        if (DateTime.UtcNow - Directory.GetLastWriteTimeUtc(folder) < s_Begun) return false;
        try
        {
            using (File.Open(Path.Combine(folder, c_Held), FileMode.Open, FileAccess.ReadWrite, FileShare.None)) return true;
        }
        catch (FileNotFoundException) { return true; }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>Another program may be deleting it too, or a thread still writes there: then the next one does it.</summary>
    static void Delete(string folder)
    {
        try { Directory.Delete(folder, recursive: true); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }
}
