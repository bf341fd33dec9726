/*
 * Decides which environment's settings to load and reports the outcome through the callback given
 * to LoadEnvironment or through Failed. Depending on the mode it goes straight on, takes a fixed
 * environment, or asks the services with this build's revision number. Take loads the settings for
 * the last two ways, and only a successful load leads to GoToNextScene. The object can be asked
 * again after a failure, as EntryPoint does.
 */
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Services.Platform;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Online.Boot;

/// <summary>Finds out which environment this build belongs to, and loads the settings of that one.</summary>
public sealed class SwitchEnvironment : TQBehaviour
{
    /// <summary>
    /// Used only when ServiceAddress has no endpoint.
    /// </summary>
    const string c_GraphQLProductionEnv = "http://127.0.0.1:5080/";

    [Setting] bool m_ForceOnlineOnBuild = true;
    [Setting] ERetrieveEnvironmentMode m_RetrieveEnvironmentMode;
    [Setting] EBuildVersionEnvironment m_ForcedDebugEnvironment;
    [Setting] bool m_ForceAddDebuggerConsole;
    [Setting] SceneObject? m_debuggerPrefabForDev;

    /// <summary>
    /// Kept in a field because the answer may come much later; a newer LoadEnvironment replaces it.
    /// </summary>
    Action? m_EnvironmentLoaded;

    /// <summary>The services have answered this program.</summary>
    public static bool IsOnline { get; private set; }

    /// <summary>There is no environment to play in. Another attempt may follow.</summary>
    public event Action? Failed;

    /// <param name="environmentLoaded">Called once the settings are there.</param>
    public void LoadEnvironment(Action environmentLoaded)
    {
        m_EnvironmentLoaded = environmentLoaded;
        LoadTQSettingsFromGrapqhQL();
    }

    public void LoadTQSettingsFromGrapqhQL()
    {
        // Overwrites the chosen mode, so Default and Forced take effect only with this setting
        // off.
        if (m_ForceOnlineOnBuild) m_RetrieveEnvironmentMode = ERetrieveEnvironmentMode.Online;
        switch (m_RetrieveEnvironmentMode)
        {
            // Loads no settings here and cannot fail.
            case ERetrieveEnvironmentMode.Default: GoToNextScene(); break;
            case ERetrieveEnvironmentMode.Forced:
                TQLog.Log($"Force debug environment to {m_ForcedDebugEnvironment}");
                Take(m_ForcedDebugEnvironment);
                if (m_ForceAddDebuggerConsole) AddDebuggerConsole();
                break;
            default: GetEnvironmentQuery(); break;
        }
    }

    /// <summary>
    /// Nobody can await an async void method, so failures of the request are caught inside and end
    /// as Failed.
    /// </summary>
    public async void GetEnvironmentQuery()
    {
        EBuildVersionEnvironment? environment = null;
        try { environment = await AskForEnvironment(); }
        catch (Exception e) { TQLog.Error($"Failed to retrieve environment for version {Revision.c_RevisionNumber}: \n{e}"); }
        // The scene may have gone meanwhile.
        if (this == null) return;
        // Empty after an exception as well as when the services do not know the version; both
        // count as failure.
        if (environment is { } known) Take(known);
        else Failed?.Invoke();
    }

    public void GoToNextScene() => m_EnvironmentLoaded?.Invoke();

    async Task<EBuildVersionEnvironment?> AskForEnvironment()
    {
        ServiceAddress.Revive?.Invoke();
        // Awaiting throws again what went wrong in the task, which GetEnvironmentQuery catches.
        // EntryPoint later reads the cause from the same property. Own is read after Revive, so
        // that a task renewed there is the one awaited.
        if (ServiceAddress.Own is { } own) await own;
        using var context = new QueryContext(ServiceAddress.Endpoint ?? c_GraphQLProductionEnv);
        TQLog.Log("=====================================");
        TQLog.Log("GetBuildVersion Query context created");
        TQLog.Log(context.GetArgsDefinition("getBuildVersion", "version"));
        // TryAdd leaves a device header that is already there as it is.
        context.Headers.TryAdd(HostedProtocol.c_DeviceHeader, Device.UniqueIdentifier);
        var answer = await context.GetBuildVersion(Revision.c_RevisionNumber).ToItem();
        if (answer == null)
        {
            TQLog.Error($"Environment for version {Revision.c_RevisionNumber} is not defined on database");
            return null;
        }
        // Set as soon as an entry for the version came, before its environment is looked at, and
        // not taken back when a later step fails.
        IsOnline = true;
        TQLog.Log($"Version {Revision.c_RevisionNumber}: set environment to {answer.Environment}");
        if (m_ForceAddDebuggerConsole || answer.Environment == EBuildVersionEnvironment.Development) AddDebuggerConsole();
        // An entry without an environment becomes an exception, so it is logged and ends as Failed
        // like a lost connection.
        return answer.Environment ?? throw new InvalidDataException("The answer names no environment.");
    }

    void Take(EBuildVersionEnvironment environment)
    {
        // Settings that cannot be loaded are told the same way as services that do not answer.
        if (TQSettings.LoadInstance(environment)) GoToNextScene();
        else Failed?.Invoke();
    }

    void AddDebuggerConsole()
    {
        // Without a prefab no console is added.
        if (m_debuggerPrefabForDev != null) World.Scenes.Keep(m_debuggerPrefabForDev.Copy(keepName: true));
    }
}
