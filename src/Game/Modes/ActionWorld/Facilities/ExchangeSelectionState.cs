using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Menus;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>The market for creatures, second step: who of one family goes, and what that brings.</summary>
[StateOf<GameAppState>]
public sealed class ExchangeSelectionState : WorldMenuState
{
    BuddiesListRenderer? m_BuddiesRdr;
    Text m_PointsText = null!;
    Button m_ConfirmButton = null!;
    EBuddy m_SelectedBuddy;
    Action? m_OnConfirm;
    int m_Points;

    public ExchangeSelectionState() : base(EAppState.ExchangeSelection, "Exchange/") => (m_BackgroundBehaviour, IsFullscreenState) = (EBackBehaviour.Inactive, false);

    /// <param name="onConfirm">Called once buddies have gone, and not when the player leaves without that.</param>
    public static void Show(FSM fsm, EBuddy selectedBuddy, Action? onConfirm)
    {
        if (Open<ExchangeSelectionState>(fsm, EAppState.ExchangeSelection, stack: FSM.EStack.Push) is { } menu) (menu.m_SelectedBuddy, menu.m_OnConfirm) = (selectedBuddy, onConfirm);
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

    void OnCardSelectionChanged(BaseBuddyCardRenderer card, bool selected) => UpdateKnowledgePoints(selected ? Worth(card.Data) : -Worth(card.Data));

    /// <summary>An age that is not in the list counts as the first.</summary>
    static int Worth(BuddyData buddy)
    {
        if (SettingsRSD.Instance.KnowledgePointsFromAge is not { Count: > 0 } points) return 0;
        return points[buddy.Age >= 1 && buddy.Age <= points.Count ? buddy.Age - 1 : 0];
    }

    void UpdateKnowledgePoints(int amount)
    {
        m_Points += amount;
        if (m_PointsText != null) m_PointsText.Value = m_Points.ToString();
        if (m_ConfirmButton != null) m_ConfirmButton.Interactable = m_Points > 0;
    }

    void ConfirmExchange()
    {
        if (m_BuddiesRdr is { SelectedCards.Count: > 0 } list)
        {
            BuddyMarket.GiveAway([.. list.SelectedCards], m_Points);
            ProgressionSave.ApplySave();
        }
        m_OnConfirm?.Invoke();
        CloseWithAnim();
    }
}
