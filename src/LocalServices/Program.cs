/*
 * Starts the local server from environment variables and command line, then waits for a signal to
 * stop. What is not set falls back to the server's default options.
 */
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Matches;

// The source added last wins, so the command line overrides the environment.
var settings = new ConfigurationBuilder().AddEnvironmentVariables("PAWBRAWL_").AddCommandLine(args).Build();
var defaults = new LocalServerOptions { DataFolder = Path.Combine(AppContext.BaseDirectory, "data") };
string address = settings["Address"] ?? OwnAddress.Find(), data = settings["DataFolder"] ?? defaults.DataFolder;
using var server = LocalServer.Start(new LocalServerOptions
{
    DataFolder = data,
    ContentFolder = settings["ContentFolder"] ?? defaults.ContentFolder,
    Host = settings["Host"] ?? defaults.Host,
    Address = address,
    Port = settings.GetValue("Port", 5080),
    ToolsKey = settings["ToolsKey"],
    Environment = settings["Environment"],
    Developers = settings["Developers"] ?? defaults.Developers,
    Launcher = settings["MatchServer"] is { } program ? new LocalProcesses(program, settings["Host"] == "0.0.0.0" ? null : address, data) : null,
    VerifyEmails = settings.GetValue("VerifyEmails", defaults.VerifyEmails),
});
await server.Ready;
Console.WriteLine($"The services answer at {server.PublicAddress}");

// Both signals complete this one task.
var stop = new TaskCompletionSource();
using var interrupt = System.Runtime.InteropServices.PosixSignalRegistration.Create(System.Runtime.InteropServices.PosixSignal.SIGINT, Stop);
using var terminate = System.Runtime.InteropServices.PosixSignalRegistration.Create(System.Runtime.InteropServices.PosixSignal.SIGTERM, Stop);
await stop.Task;

void Stop(System.Runtime.InteropServices.PosixSignalContext signal)
{
    // Keeps the signal from ending the process at once, so that the wait below returns and the
    // server is disposed. TrySetResult lets a second signal pass without an exception.
    signal.Cancel = true;
    stop.TrySetResult();
}
