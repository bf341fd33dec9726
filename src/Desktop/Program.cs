using System.Reflection;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Programs;
using PawBrawl.Engine.Scripting;

var options = ProgramOptions.Parse(args);
if (options.Help || options.Fault != null)
{
    (options.Fault != null ? Console.Error : Console.Out).WriteLine(options.Fault ?? ProgramOptions.c_Help);
    return options.Fault != null ? 2 : 0;
}

ConsoleLog.Open();
Assembly[] parts = [typeof(World).Assembly, Assembly.Load("PawBrawl.Game"), Assembly.GetExecutingAssembly()];
using var loop = new GameLoop(options.ToGame());
loop.Scenes.Source = loop.Add(new Assets(loop.Options.ContentFolder, new ContentTypes(parts)));
var script = options.Script != null ? loop.Add(new ScriptRunner(options.Script, parts)) : null;
RealTime.Run(loop);
return script is { HasFailed: true } ? 1 : 0;
