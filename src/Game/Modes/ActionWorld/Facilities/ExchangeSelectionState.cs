using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Menus;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Layout;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>The market for creatures, second step: who of one family goes, and what that brings.</summary>
[StateOf<GameAppState>]
public sealed class ExchangeSelectionState : WorldMenuState
{
    const float c_NoticeTime = 2.5f;

    BuddiesListRenderer? m_BuddiesRdr;
    Text m_PointsText = null!;
    Button m_ConfirmButton = null!;
    EBuddy m_SelectedBuddy;
    Action? m_OnConfirm;
    int m_Points;

    public ExchangeSelectionState() : base(EAppState.ExchangeSelection, "Exchange/") => (m_BackgroundBehaviour, IsFullscreenState) = (EBackBehaviour.Inactive, false);

    /// <param name="onConfirm">Called once buddies have gone, and not when the player leaves without that.</param>
    public static void Show(FSM fsm, EBuddy selectedBuddy, Action? onConfirm, Action? onExitState = null)
    {
        if (Open<ExchangeSelectionState>(fsm, EAppState.ExchangeSelection, onExitState, FSM.EStack.Push) is { } menu) (menu.m_SelectedBuddy, menu.m_OnConfirm) = (selectedBuddy, onConfirm);
    }

    public override void Enter()
    {
        m_Points = 0;
        base.Enter();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        FindComponent(out m_PointsText, "PointsCounterText");
        FindComponent(out m_ConfirmButton, "ConfirmButton");
        if (FindGameObject(out var list, "BuddiesList", setActive: true))
        {
            m_BuddiesRdr = AddStateRenderer<BuddiesListRenderer>(list);
            m_BuddiesRdr.Initialize(DataManager.MyPlayerBuddies.FindAll(buddy => buddy.RootSpecies == m_SelectedBuddy));
            m_BuddiesRdr.OnCardSelectionChanged += OnCardSelectionChanged;
        }
        if (FindComponent<Image>(out var picture, "BuddyImage")) BuddyPortrait.Show(picture, m_SelectedBuddy);
        UpdateKnowledgePoints(0);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Cancel")) CloseWithAnim();
        else if (button.Name.Contains("Confirm")) ConfirmExchange();
        else return false;
        return true;
    }

    void OnCardSelectionChanged(BaseBuddyCardRenderer card, bool selected) => UpdateKnowledgePoints(selected ? BuddyMarket.Worth(card.Data) : -BuddyMarket.Worth(card.Data));

    void UpdateKnowledgePoints(int amount)
    {
        m_Points += amount;
        if (m_PointsText != null) m_PointsText.Value = m_Points.ToString();
        int count = m_BuddiesRdr?.SelectedCards.Count ?? 0;
        if (FindComponent<Text>(out var given, "GiveCountText")) given.Value = $"x{count}";
        bool mayGo = BuddyMarket.IsSomebodyLeft(count);
        if (FindComponent<Text>(out var then, "ThenText"))
            then.Value = mayGo ? Localization.GetLocalizedText("Ui_ThenYouHave", BuddyMarket.Knowledge + m_Points) : Localization.GetLocalizedText("Ui_OneMustStay");
        if (m_ConfirmButton != null) m_ConfirmButton.Interactable = count > 0 && mayGo;
    }

    /// <summary>He is asked again before he gives the last of a species, or somebody who fights for him.</summary>
    void ConfirmExchange()
    {
        var going = m_BuddiesRdr?.SelectedCards ?? [];
        var staying = DataManager.MyPlayerBuddies.Except(going).Select(static buddy => buddy.Species).ToHashSet();
        var teams = DataManager.GetTableArray<TeamBuddyLinkData>();
        if (going.FirstOrDefault(buddy => !staying.Contains(buddy.Species)) is { ID: not null } last) Ask(last, "Ui_LastOfKind", "Ui_LastQuestion");
        else if (going.FirstOrDefault(buddy => teams.Any(link => link.BuddyID == buddy.ID)) is { ID: not null } fighter) Ask(fighter, "Ui_LeavesTeam", "Ui_LeavesTeamQuestion");
        else GiveAway();
    }

    void Ask(BuddyData buddy, string title, string question)
    {
        LastOfItsKindPopUpContent.AddNextData((buddy.Species, m_Points));
        Main.YesNoPopUp(Localization.GetLocalizedText(question), title: Localization.GetLocalizedText(title, Localization.GetLocalizedText(buddy.Species.ToString())),
            onValidate: GiveAway, onCancel: static () => { }, popupVariant: "LastOfItsKindPopUp");
    }

    void GiveAway()
    {
        if (m_BuddiesRdr is { SelectedCards.Count: > 0 } list)
        {
            BuddyMarket.GiveAway([.. list.SelectedCards], m_Points);
            ProgressionSave.ApplySave();
            MenuNotificationManager.Instance.Live()?.ShowNotification(Localization.GetLocalizedText("Ui_Traded", m_Points), c_NoticeTime, ECanvasSortingLayer.ImportantUI);
        }
        m_OnConfirm?.Invoke();
        CloseWithAnim();
    }
}
