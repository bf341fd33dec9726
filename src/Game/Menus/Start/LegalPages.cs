using PawBrawl.App.Flow;
using PawBrawl.Backend.Client;
using PawBrawl.Services.Platform;

namespace PawBrawl.Menus.Start;

/// <summary>Shows the texts a player agrees to: on the web where the settings name a page, else over the screen.</summary>
public static class LegalPages
{
    public static void Open(ETermsOfServiceType type)
    {
        string page = (type == ETermsOfServiceType.EULA ? TQSettings.Instance.Live()?.TermsOfUseURL : TQSettings.Instance.Live()?.PrivacyPolicyURL) ?? "";
        if (page.Length > 0) Links.Open(page);
        else OpenTermsOfServicePopup(type);
    }

    /// <summary>Over whatever screen is there.</summary>
    public static void OpenTermsOfServicePopup(ETermsOfServiceType type)
    {
        FSMState.WriteValue(EStateExchange.TermsOfServiceType, type);
        GameAppState.ActiveSubFsm?.SetState(EPBAppState.TermsOfServicePopup, FSM.EStack.Push);
    }
}
