using PawBrawl.LocalServices;

var settings = new ConfigurationBuilder().AddEnvironmentVariables("PAWBRAWL_").AddCommandLine(args).Build();
using var server = LocalServer.Start(new LocalServerOptions
{
    DataFolder = settings["DataFolder"] ?? Path.Combine(AppContext.BaseDirectory, "data"),
    ContentFolder = settings["ContentFolder"] ?? Path.Combine(AppContext.BaseDirectory, "content"),
    Host = settings["Host"] ?? "127.0.0.1",
    Port = settings.GetValue("Port", 5170),
    ToolsKey = settings["ToolsKey"],
    VerifyEmails = settings.GetValue("VerifyEmails", false),
});
await server.Ready;
Console.WriteLine($"The services answer at {server.Address}");

var stop = new TaskCompletionSource();
using var interrupt = System.Runtime.InteropServices.PosixSignalRegistration.Create(System.Runtime.InteropServices.PosixSignal.SIGINT, Stop);
using var terminate = System.Runtime.InteropServices.PosixSignalRegistration.Create(System.Runtime.InteropServices.PosixSignal.SIGTERM, Stop);
await stop.Task;

void Stop(System.Runtime.InteropServices.PosixSignalContext signal)
{
    signal.Cancel = true;
    stop.TrySetResult();
}
