using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;

namespace PawBrawl.Menus.Start;

/// <summary>What a new player agrees to before he sees the title.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class TermsOfServiceMenuState : BaseMainLobbyMenuState
{
    public TermsOfServiceMenuState() : base(EPBAppState.TermsOfService) => m_HasBackButton = m_HasSettings = false;

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("EULA")) LegalPages.Open(ETermsOfServiceType.EULA);
        else if (button.Name.Contains("PrivacyPolicy")) LegalPages.Open(ETermsOfServiceType.PrivacyPolicy);
        else if (button.Name.Contains("Agree")) CloseAndOpenTitleMenu();
        else return false;
        return true;
    }

    void CloseAndOpenTitleMenu()
    {
        MainSave.HasAgreed = true;
        MainSave.ForceSave();
        CloseWithFade(() => Fsm?.SetState(EPBAppState.TitleMenu));
    }
}
