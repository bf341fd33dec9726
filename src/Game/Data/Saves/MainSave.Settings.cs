using PawBrawl.App.Boot;

namespace PawBrawl.Data.Saves;

public sealed partial class MainSave
{
    /// <summary>The player's choice; Unknown when there was none.</summary>
    public static ESystemLanguage Language
    {
        get
        {
            if (s_SaveFile == null) return ESystemLanguage.Unknown;
            string? name = Get<string?>("LN", null);
            if (Enum.TryParse(name, out ESystemLanguage language)) return language;
            TQLog.Error($"MainSave.Language failed parsing: ('{name}') to a SystemLanguage");
            return ESystemLanguage.English;
        }
        set => Set("LN", value.ToString());
    }

    /// <summary>The language to show: chosen, else forced, else the device's.</summary>
    public static ESystemLanguage SmartLanguage =>
        Language is var chosen and not ESystemLanguage.Unknown ? chosen : MobileMain.ForcedLanguage is var forced and not ESystemLanguage.Unknown ? forced : SystemLanguage.OfDevice;

    /// <summary>How often a rating could have been asked for; -1 for never again.</summary>
    public static int Rate { get => Get("RT", -1); set => Set("RT", value); }
    public static int CurrentTrailerSetting { get => Get("CTS", -1); set => Set("CTS", value); }

    public static bool NoSound { get => GetFlag("SND"); set => SetFlag("SND", value); }
    public static bool NoMasterSound { get => GetFlag("MND"); set => SetFlag("MND", value); }
    public static bool NoMusic { get => GetFlag("BGM"); set => SetFlag("BGM", value); }
    public static bool NoVibration { get => GetFlag("VB"); set => SetFlag("VB", value); }

    /// <summary>0 to 1.</summary>
    public static float SoundVolume { get => Get("SV", 1f); set => Set("SV", value); }
    public static float MasterVolume { get => Get("MSV", 1f); set => Set("MSV", value); }
    public static float MusicVolume { get => Get("MV", 1f); set => Set("MV", value); }

    public static EQualityLevel QualityLevel { get => (EQualityLevel)Get("QL", (int)c_DefaultQuality); set => Set("QL", (int)value); }
    public static EFPSTarget FPSTarget { get => (EFPSTarget)Get("FPS", (int)c_DefaultFPS); set => Set("FPS", (int)value); }

    /// <summary>To the terms, and has not signed in since: closed there, the game does not ask again.</summary>
    public static bool HasAgreed { get => Get("Terms", false); set => Set("Terms", value); }

    public static bool DontAskQuality { get => Get("AQ", false); set => Set("AQ", value); }

    /// <summary>Latitude and longitude of the last known place.</summary>
    public static (double X, double Y) GPS
    {
        get => (Get("GPSLat", 0.0), Get("GPSLon", 0.0));
        set
        {
            Set("GPSLat", value.X);
            Set("GPSLon", value.Y);
        }
    }

    public static bool FreezeGPS { get => Get("GPSLock", false); set => Set("GPSLock", value); }

    public static bool PlayFabLoginRememberMe { get => Get("PFLogRem", false); set => Set("PFLogRem", value); }

    /// <summary>What the next login sends to be let in. Kept apart from the settings, for this user of the device only.</summary>
    public static string PlayFabRememberMeId { get => GetCredential(c_Credential); set => SetCredential(c_Credential, value); }

    /// <summary>The name of the kind of login to repeat.</summary>
    public static string PlayFabAuthType { get => Get<string?>("PFAuthType", "") ?? ""; set => Set("PFAuthType", value); }

    /// <summary>The same two for the menus of the exploration world, which sign in on their own.</summary>
    public static string PlayFabServiceRememberMeId { get => GetCredential(c_ServiceCredential); set => SetCredential(c_ServiceCredential, value); }
    public static string PlayFabServiceAuthType { get => Get<string?>("PFServiceAuthType", "") ?? ""; set => Set("PFServiceAuthType", value); }

    /// <summary>-1 not asked yet, 1 on, 0 off.</summary>
    public static int HasSeenPushNotifcation { get => Get("PN", -1); set => Set("PN", value); }

    /// <summary>The last season of the league whose end the player was told of, after his id.</summary>
    public static string SeenSeason { get => Get("LS", ""); set => Set("LS", value); }

    /// <summary>What the player does may be written down, on this device.</summary>
    public static bool AllowsReports { get => Get("Reports", false); set => Set("Reports", value); }

    public static string LastDailySalesRefreshDate { get => Get<string?>("DailySaleDate", "") ?? ""; set => Set("DailySaleDate", value); }
    public static string? LastDailySalePurchasedItems { get => Get<string?>("LastDailySalePurchasedItems", null); set => Set("LastDailySalePurchasedItems", value); }
    public static string? LastDailySaleIGCItems { get => Get<string?>("LastDailySaleIGCItems", null); set => Set("LastDailySaleIGCItems", value); }
    public static string? LastDailySalePGCItems { get => Get<string?>("LastDailySalePGCItems", null); set => Set("LastDailySalePGCItems", value); }
    public static string? LastDailySaleGeneralItems { get => Get<string?>("LastDailySaleGeneralItems", null); set => Set("LastDailySaleGeneralItems", value); }

    /// <summary>What players of this device have changed and the services have not confirmed, as JSON; empty when they know all.</summary>
    public static string UnsentUserData { get => Get<string?>("UnsentUserData", "") ?? ""; set => Set("UnsentUserData", value); }
    public static string? LastLoggedInPlayerID { get => Get<string?>("LastLoggedInPlayerID", null); set => Set("LastLoggedInPlayerID", value); }

    public static bool GameplayInputInverted { get => Get("GPInputInvert", false); set => Set("GPInputInvert", value); }
    /// <summary>Set by developers only.</summary>
    public static bool NoAds { get => Get("NoAds", false); set => Set("NoAds", value); }

    public static bool GameplayJoystickButton { get => Get("GPJoystickButton", false); set => Set("GPJoystickButton", value); }
    public static bool GameplayHoldToFire { get => Get("GPHoldToFire", false); set => Set("GPHoldToFire", value); }

    /// <summary>Where the match's controls sit between the edges and the middle, 0 to 1.</summary>
    public static float GameplayInterfaceMargin { get => Get("GPInterfaceMargin", 0f); set => Set("GPInterfaceMargin", value); }

    static string GetCredential(string name) => s_SaveFile != null ? CredentialStore.Read(name) : "";

    static void SetCredential(string name, string? value)
    {
        if (s_SaveFile != null) CredentialStore.Write(name, value ?? "");
    }
}
