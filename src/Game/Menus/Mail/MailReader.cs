using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Rewards;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Mail;

/// <summary>The open letter with what it brings.</summary>
public sealed class MailReader : StateRenderer
{
    const float c_RewardAnimateTime = 0.4f;

    MailDataData? m_Mail;
    MailListerRenderer? m_Lister;
    Text m_MailTitle = null!, m_MailSubTitle = null!, m_MailText = null!;
    InventoryItemRewardWithDescriptionList m_RewardList = null!;
    SceneObject m_ClaimButton = null!, m_ClaimedDisplay = null!;
    TQTimer? m_Timer;

    /// <summary>Of the open mailbox.</summary>
    public static MailReader? Instance { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        Instance = this;
    }

    public override void Shutdown()
    {
        if (m_Lister is { } lister)
        {
            lister.OnOpenMail -= OpenMail;
            lister.OnClaimMail -= ClaimMail;
            lister.OnClaimAllMail -= ClaimAll;
            lister.OnClearAllMail -= ClearAll;
        }
        if (Instance == this) Instance = null;
        base.Shutdown();
    }

    public void OpenMail(MailDataData mail)
    {
        m_Mail = mail;
        ShowWords();
        DisplayMailReward(mail);
        ShowClaim();
        MainLobbyGraphQLRequestsManager.MutationReadMails(mail);
    }

    public void ShowWords()
    {
        if (m_Mail is { } mail) Write(mail.Title, mail.SubTitle, mail.Paragraph);
    }

    public void ClaimMail(MailDataData mail) => ShowClaim(canClaim: false, isClaimed: true);
    public void ClaimAll() => ShowClaim(canClaim: false, isClaimed: m_Mail is { RewardsList.Count: > 0 });

    /// <summary>A letter whose gifts still wait stays, and stays open.</summary>
    public void ClearAll()
    {
        if (m_Mail is not { IsClaimed: false }) Empty();
    }

    /// <summary>A letter that has run out leaves nothing to fetch.</summary>
    public void Forget(MailDataData mail)
    {
        if (m_Mail == mail) Empty();
    }

    public void DisplayClaimButton(bool show) => m_ClaimButton.Live()?.SetActive(show);

    /// <summary>As the open letter says: nothing counts as claimed that the services have refused.</summary>
    public void ShowClaim() => ShowClaim(m_Mail is { IsClaimed: false }, m_Mail is { RewardsList.Count: > 0, IsClaimed: true });

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (MailListerRenderer.Instance is { } lister)
        {
            m_Lister = lister;
            lister.OnOpenMail += OpenMail;
            lister.OnClaimMail += ClaimMail;
            lister.OnClaimAllMail += ClaimAll;
            lister.OnClearAllMail += ClearAll;
        }
        FindComponent(out m_MailTitle, "MailReaderTitle");
        FindComponent(out m_MailSubTitle, "MailSubTitle");
        FindComponent(out m_MailText, "MailMainText");
        FindComponent(out m_RewardList, "InventoryItemRewardWithDescriptionList");
        FindGameObject(out m_ClaimButton, "ClaimMailButton");
        FindGameObject(out m_ClaimedDisplay, "ClaimedDisplay");
        m_RewardList.Live()?.Object.SetActive(false);
        ShowClaim();
    }

    void Empty()
    {
        m_Mail = null;
        Write(Localization.GetLocalizedText("Mail"), "", "");
        m_RewardList.Live()?.Object.SetActive(false);
        ShowClaim();
    }

    void ShowClaim(bool canClaim, bool isClaimed)
    {
        DisplayClaimButton(canClaim);
        m_ClaimedDisplay.Live()?.SetActive(isClaimed);
    }

    void Write(string? title, string? subTitle, string? text)
    {
        if (m_MailTitle == null || m_MailSubTitle == null || m_MailText == null) return;
        (m_MailTitle.Value, m_MailSubTitle.Value, m_MailText.Value) = (title ?? "", subTitle ?? "", text ?? "");
        m_MailText.Object.GetAbove<ScrollView>()?.NormalizedPosition = System.Numerics.Vector2.One;
    }

    /// <summary>The gifts spring up.</summary>
    void DisplayMailReward(MailDataData mail)
    {
        if (m_RewardList == null) return;
        var items = mail.RewardsList ?? [];
        m_RewardList.Object.SetActive(items.Count > 0);
        if (items.Count == 0) return;
        var rewards = items.Select(static item => PossibleReward.GetFrom(item.FriendlyId, item.Amount)).OfType<PossibleReward>().ToArray();
        m_RewardList.SetPossibleRewards(rewards);
        RegisterUICallback(m_RewardList.Object, false);
        if (m_Timer != null) RemoveTQComponent(m_Timer);
        m_Timer = AddTQComponent<TQTimer>();
        m_Timer.SetValue = t =>
        {
            foreach (var gift in m_RewardList.Live()?.Object.Children ?? []) gift.LocalScale = new(EEasing.OutBack.At(t));
        };
        m_Timer.StartTimer(c_RewardAnimateTime);
    }
}
