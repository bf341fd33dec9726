using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Session;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Mail;

/// <summary>The mailbox: what came on the left, the open letter with its gifts on the right.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class MailMenuState : BaseMainLobbyMenuState
{
    MailListerRenderer? m_MailListerRenderer;
    MailReader? m_MailReader;

    public MailMenuState() : base(EPBAppState.Mail) => (m_MenuTitleID, m_HasCollectables) = ("MailBox", true);

    /// <summary>All mails of the player, whether the mailbox is open or not.</summary>
    public static MailEntityManager MailsEntities => MainLobbyGraphQLRequestsManager.MailsEntities;

    public override void Enter()
    {
        base.Enter();
        Localization.OnLoadLanguage += AskAgain;
    }

    public override void Exit()
    {
        Localization.OnLoadLanguage -= AskAgain;
        base.Exit();
        (m_MailListerRenderer, m_MailReader) = (null, null);
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_GuiPrefab!.Find("MailListContainer") is { } list) m_MailListerRenderer = AddStateRenderer<MailListerRenderer>(list);
        if (m_GuiPrefab.Find("MailReader") is { } reader) m_MailReader = AddStateRenderer<MailReader>(reader);
        MainLobbyGraphQLRequestsManager.QueryGetMails(ShowMails, ShowKnownMails);
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, "Enter", onEndAnimation: () => AnimActivator.PlayAnimations(m_GuiPrefab.Live(), "AfterEnter"));
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("ClaimMailButton")) return false;
        m_MailListerRenderer?.Claim();
        return true;
    }

    protected override void GoToPreviousState() => GoTo(EPBAppState.MainMenuLobby);

    /// <summary>The services write in the language in which they are asked.</summary>
    static void AskAgain() => MainLobbyGraphQLRequestsManager.QueryPollForMails(static () =>
    {
        MailListerRenderer.Instance?.ShowWords();
        MailReader.Instance?.ShowWords();
    });

    /// <summary>They can be read also when the services do not answer.</summary>
    void ShowKnownMails()
    {
        ShowMails();
        if (Active && MailsEntities.ExistingEntities.Count == 0) LobbyNotice.ShowNoAnswer();
    }

    /// <summary>The mailbox may have been left meanwhile, or opened again.</summary>
    static void ShowMails() => MailListerRenderer.Instance?.InitMailCardRenderer();
}
