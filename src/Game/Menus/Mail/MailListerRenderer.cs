using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Mail;

/// <summary>The player's mails, some on a page, and what can be done with all of them at once. It knows which one is open.</summary>
public sealed class MailListerRenderer : StateRenderer
{
    const int c_FewestOnPage = 5;

    /// <summary>Of a card with the gap below it, and what the open one and the edges take besides.</summary>
    const float c_CardHeight = 70, c_Besides = 17;

    MailCardListRenderer? m_MailCardListRdr;
    MailCard? m_PrevMail;
    int m_CurrentMailPage, m_MailPageCount = 1, m_MailDisplayCount = c_FewestOnPage;
    Button m_LeftButton = null!, m_RightButton = null!, m_ReadAllButton = null!, m_ClaimAllButton = null!, m_ClearAllButton = null!;
    Text m_PageText = null!;
    SceneObject m_NoMailText = null!;
    bool m_HasChanged, m_HasNew;

    public delegate void ReadAllMail();
    public delegate void OpenMail(MailDataData mail);
    public delegate void ClaimMail(MailDataData mail);
    public delegate void ClaimAllMail();
    public delegate void ClearAllMail();

    public event ReadAllMail? OnReadAllMail;
    public event OpenMail? OnOpenMail;
    public event ClaimMail? OnClaimMail;
    public event ClaimAllMail? OnClaimAllMail;
    public event ClearAllMail? OnClearAllMail;

    /// <summary>Of the open mailbox.</summary>
    public static MailListerRenderer? Instance { get; private set; }

    /// <summary>The mail in the reader.</summary>
    public MailDataData? SelectedMailCard { get; private set; }

    static MailEntityManager Mails => MailMenuState.MailsEntities;

    public override void Initialize()
    {
        base.Initialize();
        Instance = this;
        Mails.OnEntityAdded += OnMailAdded;
        Mails.OnEntityRemoved += OnMailRemoved;
        Mails.OnEntityUpdated += OnMailUpdated;
    }

    public override void Shutdown()
    {
        Mails.OnEntityAdded -= OnMailAdded;
        Mails.OnEntityRemoved -= OnMailRemoved;
        Mails.OnEntityUpdated -= OnMailUpdated;
        if (Instance == this) Instance = null;
        base.Shutdown();
    }

    public override void Update()
    {
        base.Update();
        if (m_HasChanged) ShowChanges();
    }

    /// <summary>The unread mails come first, and among them those that have waited longest.</summary>
    public void InitMailCardRenderer()
    {
        if (m_MailCardListRdr == null && Root!.Find("MailCardListRenderer") is { } place)
        {
            m_MailCardListRdr = AddStateRenderer<MailCardListRenderer>(place);
            m_MailCardListRdr.Init([.. Mails.ExistingEntities.Values.OrderBy(static mail => mail.IsRead).ThenBy(static mail => mail.ReceivedDate)]);
            m_MailCardListRdr.OnCardSelectionChanged += OnCardSelectionChanged;
            Filter5NFirstCard(m_CurrentMailPage);
        }
        ShowWhatCanBeDone();
        CoroutineManager.DelayOneFrame(() => { if (Instance == this) OpenFirstMail(); });
    }

    /// <param name="page">From 0.</param>
    public void Filter5NFirstCard(int page)
    {
        if (m_MailCardListRdr is not { } list) return;
        List<MailDataData> shown = [.. list.Cards.Skip(page * m_MailDisplayCount).Take(m_MailDisplayCount)];
        if (!shown.SequenceEqual(list.CardsToRenderer.Keys)) list.SortedCards = shown;
        // The open mail has a new card, or none on this page.
        m_PrevMail = SelectedMailCard != null && list.TryGetCard(SelectedMailCard, out var card) ? card as MailCard : null;
    }

    /// <summary>The same mails, told in another language.</summary>
    public void ShowWords()
    {
        foreach (var card in m_MailCardListRdr?.CardsToRenderer.Values.OfType<MailCard>() ?? []) card.ShowWords();
    }

    /// <summary>Fetches what the open mail brings.</summary>
    public void Claim()
    {
        if (SelectedMailCard is { } mail)
        {
            OnClaimMail?.Invoke(mail);
            MainLobbyGraphQLRequestsManager.MutationClaimMailRewards(mail, atEnd: () => ShowClaims(mail.IsClaimed == true));
        }
        SetInteractable(m_ClearAllButton, true);
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        string name = button.Name;
        if (name.Contains("LeftIconButton")) TurnPage(-1);
        else if (name.Contains("RightIconButton")) TurnPage(1);
        else if (name.Contains("ReadAllMailButton")) ReadAll();
        else if (name.Contains("ClaimAllMailButton")) ClaimAll();
        else if (name.Contains("ClearAllMailButton")) ClearAll();
        else return false;
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        InitPreferredSize();
        FindComponent(out m_LeftButton, "LeftIconButton");
        FindComponent(out m_RightButton, "RightIconButton");
        FindComponent(out m_PageText, "PageMailText");
        FindComponent(out m_ReadAllButton, "ReadAllMailButton");
        FindComponent(out m_ClaimAllButton, "ClaimAllMailButton");
        FindComponent(out m_ClearAllButton, "ClearAllMailButton");
        FindGameObject(out m_NoMailText, "NoMailText");
        foreach (var button in (ReadOnlySpan<Button>)[m_LeftButton, m_RightButton, m_ReadAllButton, m_ClaimAllButton, m_ClearAllButton]) SetInteractable(button, false);
    }

    /// <summary>A page shows whole cards, and as many as there is room for.</summary>
    void InitPreferredSize()
    {
        if (Root!.Find("Cards")?.Get<Area>() is { } room) m_MailDisplayCount = Math.Max(c_FewestOnPage, (int)((room.Height - c_Besides) / c_CardHeight));
    }

    void InitNavigation()
    {
        if (m_MailCardListRdr is not { } list) return;
        m_MailPageCount = Math.Max(list.Cards.Count - 1, 0) / m_MailDisplayCount + 1;
        m_CurrentMailPage = Math.Min(m_CurrentMailPage, m_MailPageCount - 1);
        ShowPage();
    }

    void ShowWhatCanBeDone()
    {
        InitNavigation();
        UpdateNoMailText();
        ManageReadAllButton();
        ManageClaimAllDisplayed();
        ManageClearAllDisplayed();
    }

    /// <summary>Mails have come or run out while the mailbox is open; often several at once.</summary>
    void ShowChanges()
    {
        bool hasNew = m_HasNew;
        (m_HasChanged, m_HasNew) = (false, false);
        if (m_MailCardListRdr == null) return;
        ShowWhatCanBeDone();
        Filter5NFirstCard(m_CurrentMailPage);
        if (hasNew && SelectedMailCard == null) OpenFirstMail();
    }

    void TurnPage(int by)
    {
        int page = Math.Clamp(m_CurrentMailPage + by, 0, m_MailPageCount - 1);
        if (page == m_CurrentMailPage) return;
        m_CurrentMailPage = page;
        Filter5NFirstCard(page);
        ShowPage();
    }

    void ShowPage()
    {
        if (m_PageText != null) m_PageText.Value = $"{m_CurrentMailPage + 1}/{m_MailPageCount}";
        SetInteractable(m_LeftButton, m_CurrentMailPage > 0);
        SetInteractable(m_RightButton, m_CurrentMailPage + 1 < m_MailPageCount);
    }

    void OpenFirstMail()
    {
        if (m_MailCardListRdr?.SortedCards.FirstOrDefault() is not { } first)
        {
            MailReader.Instance?.DisplayClaimButton(false);
            return;
        }
        m_MailCardListRdr.SelectedCards = [first];
        Open(first);
    }

    void Open(MailDataData mail)
    {
        m_PrevMail?.CloseMail();
        SelectedMailCard = mail;
        m_PrevMail = m_MailCardListRdr!.TryGetCard(mail, out var card) ? card as MailCard : null;
        OnOpenMail?.Invoke(mail);
        m_PrevMail?.OpenMail();
    }

    void OnCardSelectionChanged(BaseMailCard card, bool isOn)
    {
        // Pressed again, the open mail stays open.
        card.SilentSelected = true;
        Open(card.Data);
        SetInteractable(m_ClearAllButton, true);
    }

    void ReadAll()
    {
        OnReadAllMail?.Invoke();
        MainLobbyGraphQLRequestsManager.MutationReadAllMails();
        SetInteractable(m_ReadAllButton, false);
    }

    void ClaimAll()
    {
        OnClaimAllMail?.Invoke();
        MainLobbyGraphQLRequestsManager.MutationClaimAllMailRewards(atEnd: () => ShowClaims(m_MailCardListRdr?.Cards.Exists(static mail => mail.IsClaimed == false) != true));
        // Switched off, it would hand the keys on to the button that deletes them all.
        if (UserInterface.Current?.Focus.Selected == m_ClaimAllButton.Live()?.Object) m_PrevMail?.CardToggle.Live()?.Select();
        SetInteractable(m_ClaimAllButton, false);
    }

    void ClearAll() => Main.YesNoPopUp(Localization.GetLocalizedText("DeleteMails"), title: Localization.GetLocalizedText("Confirmation"), onValidate: ValidateClearAll, onCancel: static () => { },
        yes: Localization.GetLocalizedText("Answer.Delete"), no: Localization.GetLocalizedText("Answer.Keep"));

    void ValidateClearAll()
    {
        if (Instance != this) return;
        OnClearAllMail?.Invoke();
        MainLobbyGraphQLRequestsManager.MutationDeleteAll(static () => { if (Instance != null) LobbyNotice.ShowNoAnswer(); });
        ReInitAfterClearAll();
    }

    void ReInitAfterClearAll()
    {
        SetInteractable(m_ClearAllButton, false);
        m_CurrentMailPage = 0;
        Filter5NFirstCard(0);
        InitNavigation();
    }

    /// <summary>The services have answered, or not: only what they have agreed to counts.</summary>
    void ShowClaims(bool areClaimed)
    {
        if (Instance != this) return;
        if (!areClaimed) LobbyNotice.ShowNoAnswer();
        MailReader.Instance?.ShowClaim();
        ManageReadAllButton();
        ManageClaimAllDisplayed();
    }

    void ManageReadAllButton() => SetInteractable(m_ReadAllButton, m_MailCardListRdr?.Cards.Exists(static mail => mail.IsRead == false) == true);
    void ManageClaimAllDisplayed() => SetInteractable(m_ClaimAllButton, m_MailCardListRdr?.Cards.Exists(static mail => mail.IsClaimed == false) == true);
    void ManageClearAllDisplayed() => SetInteractable(m_ClearAllButton, m_MailCardListRdr?.Cards.Count > 0);

    void UpdateNoMailText() => m_NoMailText.Live()?.SetActive(Mails.ExistingEntities.Count == 0);

    void OnMailUpdated(MailDataData mail) => ManageReadAllButton();

    void OnMailAdded(MailDataData mail)
    {
        // The list is made with the first answer, which holds this mail too.
        if (m_MailCardListRdr is not { } list) return;
        list.CreateMail(mail);
        m_HasChanged = m_HasNew = true;
    }

    void OnMailRemoved(MailDataData mail)
    {
        m_HasChanged = true;
        if (m_MailCardListRdr is { } list)
        {
            list.RemoveCard(mail);
            // It may stand on another page.
            list.Cards.Remove(mail);
            list.SortedCards.Remove(mail);
        }
        if (mail == SelectedMailCard) (SelectedMailCard, m_PrevMail) = (null, null);
        MailReader.Instance?.Forget(mail);
    }

    static void SetInteractable(Button? button, bool interactable)
    {
        if (button != null) button.Interactable = interactable;
    }
}
