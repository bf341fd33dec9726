using System.Reflection;
using PawBrawl.Backend.Client;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Programs;
using PawBrawl.Engine.Scripting;
using PawBrawl.Framework.Machines;

var options = ProgramOptions.Parse(args);
if (options.Help || options.Fault != null || options.Services == null)
{
    (options.Help ? Console.Out : Console.Error).WriteLine(options.Fault ?? (options.Help ? ProgramOptions.c_Help : "A match server needs --services URL."));
    return options.Help ? 0 : 2;
}

ConsoleLog.Open();
ServiceAddress.Own = Task.FromResult(options.Services);
Assembly[] parts = [typeof(World).Assembly, typeof(FSM).Assembly, Assembly.GetExecutingAssembly()];
using var loop = new GameLoop(options.ToGame() with { Headless = true, IsServer = true });
loop.Scenes.Source = loop.Add(new Assets(loop.Options.ContentFolder, new ContentTypes(parts)));
var script = options.Script != null ? loop.Add(new ScriptRunner(options.Script, parts)) : null;
loop.Scenes.Load("Boot");
RealTime.Run(loop);
return script is { HasFailed: true } ? 1 : 0;
