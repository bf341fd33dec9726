using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Content;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Backend.Client;

/// <summary>Ids and addresses of all services for one backend environment, a file each.</summary>
public sealed class TQSettings : DataAsset
{
    const EBuildVersionEnvironment c_DefaultEnvironment = EBuildVersionEnvironment.Development;
    const string c_Resource = "Resources/TQSettings_";

    static TQSettings? s_Instances;

    [Setting] public EBuildVersionEnvironment Environment { get; private set; }
    [Setting] public string PlayFabTitleId { get; private set; } = "";

    /// <summary>Only match servers have one. Never logged or shown.</summary>
    [Setting] public string PlayFabDeveloperSecretKey { get; private set; } = "";

    [Setting] public string ServerCustomId { get; private set; } = "";
    [Setting] public string FusionAppId { get; private set; } = "";

    /// <summary>The game's API; that of the program's own services when it has some.</summary>
    [Setting] public string GraphQLEndpointURL { get => ServiceAddress.Endpoint ?? field; private set; } = "";

    /// <summary>The hosted service's operations, each below it by its name.</summary>
    public string HostedEndpointURL => new Uri(new Uri(GraphQLEndpointURL), "/" + HostedProtocol.c_Hosted).ToString();

    /// <summary>Pages on the web; without them the game shows the texts itself.</summary>
    [Setting] public string TermsOfUseURL { get; private set; } = "";
    [Setting] public string PrivacyPolicyURL { get; private set; } = "";

    /// <summary>Answers to common questions, such as how rare skins are won.</summary>
    [Setting] public string FAQURL { get; private set; } = "";

    /// <summary>Where players get the newest build.</summary>
    [Setting] public string UpdateURL { get; private set; } = "";

    /// <summary>The address that helps players.</summary>
    [Setting] public string SupportEmail { get; private set; } = "";

    [Setting] public string AmplitudeKey { get; private set; } = "";
    [Setting] public string AndroidFirebaseAppId { get; private set; } = "";
    [Setting] public string IOsFirebaseAppId { get; private set; } = "";
    [Setting] public string OneSignalAppId { get; private set; } = "";

    /// <summary>The environment chosen at the start; the development one until then.</summary>
    public static TQSettings? Instance
    {
        get
        {
            if (s_Instances == null) LoadInstance(c_DefaultEnvironment);
            return s_Instances;
        }
    }

    public static bool LoadInstance(EBuildVersionEnvironment environment)
    {
        if (LoadEnvironmentSettings(environment) is not { } settings)
        {
            TQLog.Error($"No settings found that correspond to environment: {environment}");
            return false;
        }
        TQLog.Log($"Settings '{settings.Name}' found that correspond to environment: {environment}");
        settings.MakeCurrent();
        return true;
    }

    /// <summary>The settings of an environment, without making them the current ones.</summary>
    public static TQSettings? LoadEnvironmentSettings(EBuildVersionEnvironment environment) => World.Assets.Load<TQSettings>(c_Resource + environment);

    /// <summary>For a process that knows its title but not its environment.</summary>
    public static bool LoadInstanceFromTitleId(string titleId)
    {
        var all = World.Assets.Files.Where(f => f.Address.StartsWith(c_Resource)).Select(f => World.Assets.Load<TQSettings>(f.Address)!);
        if (all.FirstOrDefault(s => s.PlayFabTitleId == titleId) is not { } settings)
        {
            TQLog.Error("No settings found that correspond to playfab title id: " + titleId);
            return false;
        }
        TQLog.Log($"Settings '{settings.Name}' found that correspond to playfab title id: {titleId}");
        settings.MakeCurrent();
        return true;
    }

    /// <summary>Hands the clients of the services what they need of these settings.</summary>
    public void ApplyEnvSettings()
    {
        PlayFabClientSettings.TitleId = PlayFabTitleId;
        PlayFabClientSettings.DeveloperSecretKey = PlayFabDeveloperSecretKey;
        FusionAppSettings.AppId = FusionAppId;
    }

    string Name => Path.GetFileName(Address);

    void MakeCurrent()
    {
        s_Instances = this;
        ApplyEnvSettings();
    }
}
