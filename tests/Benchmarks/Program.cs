using System.Globalization;
using PawBrawl.Benchmarks;
using PawBrawl.Benchmarks.Services;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
// Those that are started to be killed.
if (args is [SaveCrashBenchmark.c_Writer or PurchaseCrashBenchmark.c_Player, ..]) new Thread(EndWithParent) { IsBackground = true }.Start();
if (args is [SaveCrashBenchmark.c_Writer, var folder]) SaveCrashBenchmark.Write(folder);
if (args is [PurchaseCrashBenchmark.c_Player, var data, var ticket, var offer, var finished]) PurchaseCrashBenchmark.Play(data, ticket, offer, int.Parse(finished));
if (args is [StrangersBenchmark.c_Attacker, var services]) return StrangersBenchmark.Attack(new Uri(services));
foreach (string asked in (string[])["RESULTS", "STORIES", "HEARD"])
    if (Environment.GetEnvironmentVariable(asked) is { Length: > 0 } path) Environment.SetEnvironmentVariable(asked, Path.GetFullPath(path));
// What the measured games save is nobody's.
Environment.CurrentDirectory = Directory.CreateTempSubdirectory("bench").FullName;
var all = typeof(Benchmark).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Benchmark)) && !t.IsAbstract).OrderBy(t => t.Name).ToArray();
string wanted = args.FirstOrDefault() ?? "";
var exact = all.Where(t => t.Name.Equals(wanted + nameof(Benchmark), StringComparison.OrdinalIgnoreCase)).ToArray();
var chosen = exact.Length > 0 ? exact : [.. all.Where(t => t.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase))];
if (chosen.Length == 0)
{
    Console.Error.WriteLine($"./bench measures all of these, or one: {string.Join(' ', all.Select(t => t.Name[..^nameof(Benchmark).Length]))}");
    return wanted is "--help" or "-h" ? 0 : 2;
}
int over = 0;
foreach (var type in chosen)
    foreach (var figure in ((Benchmark)Activator.CreateInstance(type)!).Measure())
    {
        Console.WriteLine(figure);
        if (figure.IsOver) over++;
    }
return over > 0 ? 1 : 0;

// Whoever started it holds the other end of its input, which closes also when he was killed himself.
static void EndWithParent()
{
    using var input = Console.OpenStandardInput();
    while (input.ReadByte() >= 0) { }
    Environment.Exit(1);
}
