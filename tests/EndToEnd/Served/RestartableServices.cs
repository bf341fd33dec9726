/*
 * Runs a local server that a test script can stop and start in mid-run with the services command.
 * The current instance stands in a static field, because the command object is made apart from it
 * and has no other way to find it.
 */
using PawBrawl.Engine.Scripting;
using PawBrawl.LocalServices;

namespace PawBrawl.EndToEnd;

/// <summary>Services that a road can end and bring back at the same address, with the data they had.</summary>
public sealed class RestartableServices : IDisposable
{
    static RestartableServices? s_Current;

    readonly LocalServerOptions m_Options;
    LocalServer? m_Running;

    public RestartableServices(LocalServerOptions options)
    {
        m_Running = LocalServer.Start(options);
        Address = m_Running.Address;
        // The first start settles the port. Reusing it, with the same folders, lets a later start
        // answer at the old address.
        m_Options = new() { DataFolder = options.DataFolder, ContentFolder = options.ContentFolder, Launcher = options.Launcher, Port = Address.Port };
        s_Current = this;
    }

    public Uri Address { get; }
    public bool HaveBeenAway { get; private set; }

    public void Dispose()
    {
        Stop();
        s_Current = null;
    }

    void Stop()
    {
        m_Running?.Dispose();
        m_Running = null;
    }

    sealed class ServicesCommand : ScriptCommand
    {
        public override string Usage => "services stop|start";

        public override void Begin(string[] args)
        {
            var services = s_Current!;
            // Start stops first as well, so it also serves as a restart.
            services.Stop();
            services.HaveBeenAway = true;
            if (args[0] == "start") services.m_Running = LocalServer.Start(services.m_Options);
        }
    }
}
