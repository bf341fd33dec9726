using System.Globalization;
using PawBrawl.Benchmarks;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
if (args is [SaveCrashBenchmark.c_Writer, var folder]) SaveCrashBenchmark.Write(folder);
if (args is [PurchaseCrashBenchmark.c_Player, var data, var ticket, var offer, var finished]) PurchaseCrashBenchmark.Play(data, ticket, offer, int.Parse(finished));
foreach (string asked in (string[])["RESULTS", "STORIES"])
    if (Environment.GetEnvironmentVariable(asked) is { Length: > 0 } path) Environment.SetEnvironmentVariable(asked, Path.GetFullPath(path));
// What the measured games save is nobody's.
Environment.CurrentDirectory = Directory.CreateTempSubdirectory("bench").FullName;
string wanted = args.FirstOrDefault() ?? "";
int over = 0;
foreach (var type in typeof(Benchmark).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Benchmark)) && t.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase)).OrderBy(t => t.Name))
    foreach (var figure in ((Benchmark)Activator.CreateInstance(type)!).Measure())
    {
        Console.WriteLine(figure);
        if (figure.IsOver) over++;
    }
return over > 0 ? 1 : 0;
