using PawBrawl.App.Flow;
using PawBrawl.Backend.Client;
using PawBrawl.Services.Platform;

namespace PawBrawl.Menus.Start;

/// <summary>Shows the texts a player agrees to: on the web where the settings name a page, else over the screen.</summary>
public static class LegalPages
{
    /// <param name="fsm">The asking screen's, which must know the pop-up.</param>
    public static void Open(FSM? fsm, ETermsOfServiceType type)
    {
        string page = (type == ETermsOfServiceType.EULA ? TQSettings.Instance.Live()?.TermsOfUseURL : TQSettings.Instance.Live()?.PrivacyPolicyURL) ?? "";
        if (page.Length > 0)
        {
            Links.Open(page);
            return;
        }
        FSMState.WriteValue(EStateExchange.TermsOfServiceType, type);
        fsm?.SetState(EPBAppState.TermsOfServicePopup, FSM.EStack.Push);
    }
}
