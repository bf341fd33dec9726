using System.Net;
using System.Net.Sockets;
using System.Reflection;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Programs;
using PawBrawl.Engine.Scripting;
using PawBrawl.Framework.Machines;
using PawBrawl.Framework.Storage;
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Matches;
using PawBrawl.Match.Hosting;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Transport;
using PawBrawl.Online.Matchmaking;
using Tarvo.Data.PawBrawl;

Cultures.MakeDo();
PlainContractResolver.UseEverywhere();
var options = ProgramOptions.Parse(ProgramOptions.c_ServerHelp, args);
if (options is { OnCall: true, Services: null, Fault: null })
{
    Console.Error.WriteLine("--on-call needs --services.");
    return 2;
}
if (options.Help || options.Fault != null)
{
    (options.Help ? Console.Out : Console.Error).WriteLine(options.Fault ?? ProgramOptions.Offered(ProgramOptions.c_ServerHelp));
    return options.Help ? 0 : 2;
}

if (options.Limits)
{
    Console.Write(Limits.Table());
    return 0;
}

ConsoleLog.Open(isForOwner: options is { OnCall: false, Script: null });
// A match beside its services is wherever its players reach those.
string address = options.Address ?? (options is { OnCall: true, Services.IsLoopback: true } ? "" : OwnAddress.Find());
int port = options.Port ?? ProgramOptions.c_Port;
GameOptions settings;
try { settings = options.ToGame() with { Headless = true, IsServer = true }; }
catch (IOException e)
{
    Console.Error.WriteLine(e.Message);
    return 2;
}
LocalServer? own;
try
{
    if (!options.OnCall) TryPort();
    own = options.Services == null ? OpenServices() : null;
}
catch (Exception e) when (e is IOException or SocketException)
{
    Console.Error.WriteLine($"Port {port} cannot be had; --port names another one. {e.Message}");
    return 2;
}
using var services = own;
// What is wrong with the data has been said by then.
if (services?.Ready.ContinueWith(ready => ready.IsFaulted).Result == true) return 1;
ServiceAddress.Own = Task.FromResult(options.Services ?? services!.Address);
// Never from the command line, which others can read.
string token = services?.RegisterMatchServer(Guid.NewGuid().ToString()) ?? Environment.GetEnvironmentVariable(ServerVariables.c_Token) ?? "";
byte[] ticketKey = services?.TicketKey ?? Convert.FromBase64String(Environment.GetEnvironmentVariable(ServerVariables.c_TicketKey) ?? "");
if (options.Services is { IsLoopback: false } && ticketKey.Length > 0) KnownServers.Trust(ticketKey);
PlayFabCredentials.Use("", token);

Assembly[] parts = [typeof(World).Assembly, typeof(FSM).Assembly, Assembly.GetExecutingAssembly()];
using var loop = new GameLoop(settings);
loop.Scenes.Source = loop.Add(new Assets(loop.Options.ContentFolder, new ContentTypes(parts)));
var script = options.Script != null ? loop.Add(new ScriptRunner(options.Script, parts)) : null;
Networking.Current.TicketKey = ticketKey;
// On call, several run side by side.
Networking.Current.NewTransport = () => options.OnCall ? new UdpTransport(address, ports: new UdpPorts(options.Port ?? 0)) : new UdpTransport(address, port);
Networking.Current.Directory = new DirectLine();
if (options.OnCall) ServerOnCall.Prepare();
else ServerSettings.Prepare(options.Match ?? "", options.Team, options.Bots != 0);
loop.Scenes.Load("Boot");
if (services != null) ServerLog.Log($"""
    friends start the game with one of these
      --services {services.PublicAddress.GetLeftPart(UriPartial.Authority)}   for all of it: lobby, parties, matches
      --join {services.PublicAddress.Authority}   for the next match on this server
    """);
if (options.OnCall) new Thread(QuitWithServices) { IsBackground = true }.Start();
RealTime.Run(loop);
return script is { HasFailed: true } ? 1 : 0;

// Before each match the port is taken anew, and nobody could join if another program had it.
void TryPort()
{
    using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { ExclusiveAddressUse = true };
    socket.Bind(new IPEndPoint(IPAddress.Any, port));
}

// Players sign in where they play: one address is enough for them.
LocalServer OpenServices()
{
    string data = Path.Combine(settings.DataFolder, "Services");
    // However many parties there are, matches find an open port.
    var ports = new UdpPorts(port + 1);
    return LocalServer.Start(new LocalServerOptions
    {
        DataFolder = data, ContentFolder = settings.ContentFolder, Host = "0.0.0.0", Address = address, Port = port, UdpPorts = ports,
        Environment = settings.Development ? null : nameof(EBuildVersionEnvironment.Production),
        Launcher = LocalProcesses.Beside(address: null, data, ports.Next), News = ServerLog.Log, Log = static text => Log.Error(text),
    });
}

// They hold the other end of this program's input, which closes also when they are killed.
void QuitWithServices()
{
    using var input = Console.OpenStandardInput();
    while (input.ReadByte() >= 0) { }
    loop.Quit();
}
