/*
 * Keeps settings as keyed values in one SaveFile. Open registers the keys with their defaults,
 * publishes the file in s_SaveFile and moves a stored login credential to CredentialStore. The
 * properties of the class reach the file through Get, Set and the flag helpers, which depend on
 * s_SaveFile being set. Write and ForceSave both end in WriteSave.
 */
namespace PawBrawl.Data.Saves;

/// <summary>
/// The settings of this device; logging out keeps them. Before the save is open, reads give what stands in each property and
/// writes do nothing.
/// </summary>
public sealed partial class MainSave : SaveKeeper
{
    public const EQualityLevel c_DefaultQuality = EQualityLevel.Medium;
    public const EFPSTarget c_DefaultFPS = EFPSTarget.FPS_Screen;

    const string c_Credential = "PFId", c_ServiceCredential = "PFServiceId";

    static SaveFile? s_SaveFile;

    public static void ResetSave()
    {
        s_SaveFile?.ResetSave();
        // The credentials lie outside the save file, so resetting that does not touch them; the
        // empty text deletes their own files. Before Open this does nothing.
        PlayFabRememberMeId = PlayFabServiceRememberMeId = "";
    }

    public static void ForceSave() => s_SaveFile?.WriteSave();

    protected override void Write() => ForceSave();

    protected override void Open()
    {
        var save = new SaveFile("MainSave", EOutputMode.Json, saveRevision: 1) { UpgradeKey = static (_, _, _, _, patternValue) => patternValue };
        save.AddPatternEntry("Announcements", 0);
        save.AddPatternEntry("LN", nameof(ESystemLanguage.Unknown), revision: 2);
        save.AddPatternEntry("RT", 0);
        save.AddPatternEntry("CTS", -1);
        save.AddPatternEntry("SND", false);
        save.AddPatternEntry("SV", 1f);
        save.AddPatternEntry("MND", false);
        save.AddPatternEntry("MSV", 1f);
        save.AddPatternEntry("BGM", false);
        save.AddPatternEntry("MV", 1f);
        save.AddPatternEntry("VB", false);
        save.AddPatternEntry("GPSLat", 0.0);
        save.AddPatternEntry("GPSLon", 0.0);
        save.AddPatternEntry("GPSLock", false);
        save.AddPatternEntry("PFLogRem", true);
        save.AddPatternEntry(c_Credential, "");
        save.AddPatternEntry("PFAuthType", "");
        save.AddPatternEntry("PFServiceAuthType", "");
        // Stored as the enum's number, here 1 for Medium, so reordering EQualityLevel would change
        // what existing saves mean.
        save.AddPatternEntry("QL", (int)c_DefaultQuality, revision: 2);
        save.AddPatternEntry("FPS", (int)c_DefaultFPS, revision: 1);
        save.AddPatternEntry("PN", -1);
        save.AddPatternEntry("Terms", false);
        save.AddPatternEntry("LS", "");
        save.AddPatternEntry("Reports", true);
        save.AddPatternEntry("DailySaleDate", "");
        save.AddPatternEntry("LastDailySalePurchasedItems", "");
        save.AddPatternEntry("LastDailySaleIGCItems", "");
        save.AddPatternEntry("LastDailySalePGCItems", "");
        save.AddPatternEntry("LastDailySaleGeneralItems", "");
        save.AddPatternEntry("LastLoggedInPlayerID", "");
        save.AddPatternEntry("UnsentUserData", "");
        save.AddPatternEntry("AQ", false);
        save.AddPatternEntry("GPInputInvert", false);
        save.AddPatternEntry("GPJoystickButton", false);
        save.AddPatternEntry("NoAds", false);
        save.AddPatternEntry("GPHoldToFire", false);
        save.AddPatternEntry("GPInterfaceMargin", 0.5f, revision: 1);
        save.Initialize();
        // Published only after Initialize, so the properties never read a file whose keys are
        // still being registered.
        s_SaveFile = save;
        HideCredential(save);
    }

    /// <summary>Earlier programs kept it in the plain file.</summary>
    static void HideCredential(SaveFile save)
    {
        if (save.GetValue<string>(c_Credential) is not { Length: > 0 } plain) return;
        // Stored in its new place before the old one is blanked, so a write that throws leaves the
        // old value to be moved next time. Once blanked, later openings return above.
        CredentialStore.Write(c_Credential, plain);
        save.SetValue(c_Credential, "");
        save.WriteSave();
    }

    /// <summary>
    /// The closed value can differ from the registered default: for GPInterfaceMargin it is 0
    /// before opening, against 0.5 in the pattern.
    /// </summary>
    static T Get<T>(string key, T closed) => s_SaveFile != null ? s_SaveFile.GetValue<T>(key) : closed;
    static void Set(string key, object? value) => s_SaveFile?.SetValue(key, value);

    /// <summary>These are kept as numbers.</summary>
    static bool GetFlag(string key) => Get(key, 0) > 0;
    /// <summary>
    /// Converted because GetFlag reads the key as an int and takes anything above 0 as true.
    /// </summary>
    static void SetFlag(string key, bool value) => Set(key, value.ToInt());
}
