using System.Reflection;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Desktop;
using PawBrawl.Desktop.Gallery;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Desktop;
using PawBrawl.Engine.Desktop.Input;
using PawBrawl.Engine.Desktop.Interface;
using PawBrawl.Engine.Desktop.Rendering;
using PawBrawl.Engine.Desktop.Sound;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Engine.Scripting;
using PawBrawl.Engine.Sound;
using PawBrawl.Framework.Machines;
using PawBrawl.Framework.Storage;
using PawBrawl.Match.Bots.Debuggers;
using PawBrawl.Match.Flow;

const string c_Name = "PawBrawl";

Cultures.MakeDo();
PlainContractResolver.UseEverywhere();
var options = ProgramOptions.Parse(ProgramOptions.c_Help, args);
if (options.Help || options.Fault != null)
{
    WindowsDesktop.OpenConsole();
    (options.Fault != null ? Console.Error : Console.Out).WriteLine(options.Fault ?? ProgramOptions.Offered(ProgramOptions.c_Help));
    return options.Fault != null ? 2 : 0;
}

ConsoleLog.Open();
GameOptions settings;
try { settings = options.ToGame(); }
catch (IOException e)
{
    Console.Error.WriteLine(e.Message);
    WindowsDesktop.ShowError(c_Name, e.Message);
    return 2;
}
using var services = options.Gallery == null && options.Services == null ? new OwnServices(settings) : null;
if (options.Services is { } others)
{
    var known = new KnownServers(settings.DataFolder);
    ServiceAddress.Own = known.Meet(others);
    ServiceAddress.Revive = () =>
    {
        if (ServiceAddress.Own is { IsFaulted: true }) ServiceAddress.Own = known.Meet(others);
    };
}

Assembly[] parts = [typeof(World).Assembly, typeof(GameWindow).Assembly, typeof(FSM).Assembly, Assembly.GetExecutingAssembly()];
using var loop = new GameLoop(settings);
if (!options.Headless)
{
    var window = loop.Add(new GameWindow(c_Name, options.Size, () => FirstWords.Say(settings, "NoWindow")));
    GameWindow.SetIcon(Icons());
    TrailerSettingsRSD.SetResolution = (newWidth, newHeight, mode) =>
    {
        if (mode == EFullScreenMode.Windowed) window.Resize(newWidth, newHeight);
        else if (mode == EFullScreenMode.MaximizedWindow) window.Maximise();
        else window.IsFullScreen = true;
    };
    // What the gallery and scripts show is there to be looked at: as fine as can be, however slow.
    if (options.Gallery == null && options.Script == null) Visuals.Current.FinestScale = new CardSpeed().FinestScale;
}
loop.Scenes.Source = loop.Add(new Assets(loop.Options.ContentFolder, new ContentTypes(parts)));
var sound = loop.Add(new SoundEngine());
if (!options.Headless) sound.Open(new SoundDevice());
var devices = loop.Add(new InputDevices());
if (!options.Headless) devices.Sources.Add(new WindowInput());
var ui = loop.Add(new UserInterface());
if (!options.Headless)
{
    var world = loop.Add(new WorldPainter());
    loop.Add(new CanvasRenderer(ui, world.Textures));
}
var script = options.Script != null ? loop.Add(new ScriptRunner(options.Script, parts)) : null;

if (options.Match != null) PBPlayFast.Prepare(options.Match, options.Team, options.Bots);
if (options.Join != null) PBPlayFast.PrepareToJoin(options.Join);
if (options.Watch) BotWatcher.Prepare();
if (options.Scene != null)
{
    if (loop.Scenes.Load(options.Scene) == null)
    {
        Console.Error.WriteLine($"There is no scene '{options.Scene}'.");
        return 2;
    }
}
else if (options.Gallery == null)
{
    loop.Add(new StartTimes());
    loop.Scenes.Load("Boot");
}
else
{
    var gallery = loop.Add(new GalleryViewer(parts));
    if (options.Gallery.Length > 0 && !gallery.Show(options.Gallery))
    {
        var near = gallery.Names.Where(name => name.Contains(options.Gallery, StringComparison.OrdinalIgnoreCase)).ToArray();
        Console.Error.WriteLine($"The gallery has no '{options.Gallery}', but: {string.Join(", ", near.Length > 0 ? near : gallery.Names.Where(name => !name.Contains('/')))}");
        return 2;
    }
    if (options.Gallery.Length == 0)
    {
        gallery.Step(1);
        loop.Add(new GalleryMenu(gallery));
    }
}
RealTime.Run(loop, options.Headless ? 60 : 0);
return script is { HasFailed: true } ? 1 : 0;

static IEnumerable<byte[]> Icons()
{
    var program = Assembly.GetExecutingAssembly();
    foreach (string name in program.GetManifestResourceNames().Where(static name => name.EndsWith(".png")))
    {
        using var file = program.GetManifestResourceStream(name)!;
        var picture = new byte[file.Length];
        file.ReadExactly(picture);
        yield return picture;
    }
}
