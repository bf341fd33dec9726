/*
 * Load starts every download together and counts the successes; when all are in, the modules are
 * initialised singly in array order, so one that needs another's records, as the inventory needs
 * the catalog, must stand after it. A module is listened to only while its own step runs. The
 * first failure of a load is reported as the failure of the whole.
 */
using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Modules;

/// <summary>Downloads all modules at once, then initialises them one after the other in their order.</summary>
public sealed class PlayFabModuleLoadingHandler(params PlayFabModule[] modules)
{
    int m_ModuleDownloadedCount, m_CurrentModuleInitializationIndex;
    bool m_HasModuleDownloadError;

    public event Action<PlayFabModule, string?>? ModuleDownloadSuccess;
    public event Action<PlayFabModule, PlayFabError>? ModuleDownloadError;
    public event Action<PlayFabModule, string?>? ModuleInitializationSuccess;
    public event Action<PlayFabModule, PlayFabError>? ModuleInitializationError;

    /// <summary>Each load ends in one of these, once, unless a newer load or <see cref="Unload"/> comes first.</summary>
    public event Action? AllModulesLoadingSuccess;
    public event Action<PlayFabError>? AllModulesLoadingError;

    public void Load()
    {
        (m_ModuleDownloadedCount, m_HasModuleDownloadError) = (0, false);
        // Drops handlers left from an unfinished load; attached twice, they would count one
        // download as two.
        StopListening();
        foreach (var module in modules)
        {
            module.DownloadSuccess += OnDownloaded;
            module.DownloadError += OnDownloadFailed;
            module.Download();
        }
    }

    public void Unload()
    {
        // Clear also makes the modules ignore answers still on their way.
        StopListening();
        foreach (var module in modules) module.Clear();
    }

    void OnDownloaded(PlayFabModule module, string? message)
    {
        StopListeningTo(module);
        ModuleDownloadSuccess?.Invoke(module, message);
        // With three modules, the counts 1 and 2 return here and 3 starts the initialisation. A
        // failed download never adds to the count, so nothing is initialised after one.
        if (++m_ModuleDownloadedCount < modules.Length) return;
        m_CurrentModuleInitializationIndex = 0;
        InitializeNext();
    }

    void OnDownloadFailed(PlayFabModule module, PlayFabError error)
    {
        StopListeningTo(module);
        ModuleDownloadError?.Invoke(module, error);
        // If two downloads fail, both raise ModuleDownloadError but only the first raises
        // AllModulesLoadingError.
        if (m_HasModuleDownloadError) return;
        m_HasModuleDownloadError = true;
        AllModulesLoadingError?.Invoke(error);
    }

    void InitializeNext()
    {
        var module = modules[m_CurrentModuleInitializationIndex];
        module.InitializationSuccess += OnInitialized;
        module.InitializationError += OnInitializationFailed;
        module.Initialize();
    }

    void OnInitialized(PlayFabModule module, string? message)
    {
        StopListeningTo(module);
        ModuleInitializationSuccess?.Invoke(module, message);
        if (++m_CurrentModuleInitializationIndex < modules.Length) InitializeNext();
        else AllModulesLoadingSuccess?.Invoke();
    }

    void OnInitializationFailed(PlayFabModule module, PlayFabError error)
    {
        StopListeningTo(module);
        ModuleInitializationError?.Invoke(module, error);
        // InitializeNext is not called, so the modules after this one stay uninitialised.
        AllModulesLoadingError?.Invoke(error);
    }

    void StopListening()
    {
        foreach (var module in modules) StopListeningTo(module);
    }

    void StopListeningTo(PlayFabModule module)
    {
        // Removing a handler that is not attached does nothing, so all four can go at any step.
        module.DownloadSuccess -= OnDownloaded;
        module.DownloadError -= OnDownloadFailed;
        module.InitializationSuccess -= OnInitialized;
        module.InitializationError -= OnInitializationFailed;
    }
}
