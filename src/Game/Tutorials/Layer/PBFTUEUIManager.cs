using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Screens;
using PawBrawl.Tutorials.Lobby;
using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Tutorials.Layer;

/// <summary>
/// Leads the player through the lobby. The present step has lists of actions for some screens; each time such a screen opens it gets its
/// next list. Who leaves a screen before its list is done begins the step anew, and so does who comes back to a step that has not ended.
/// </summary>
public sealed class PBFTUEUIManager : TQBehaviour, ILobbyTutorial
{
    const string c_FSMReference = "FTUE_UI";

    FTUELobbyDictionary? m_StepData;
    List<FTUEUIAction> m_CurrentStepData = [];
    int m_CurrentAction;
    FSMState? m_Screen;
    bool m_BeginsAnew;

    /// <summary>None outside of the lobby, and for players who know it.</summary>
    public static PBFTUEUIManager? Instance { get; private set; }

    /// <summary>The player has done what the present action asks for.</summary>
    public event Action? onActionDone;

    public PBLobbyFTUEMenuState FTUEMenuState { get; private set; } = null!;
    public Control[] CurrentLobbySelectables { get; private set; } = [];
    public Control[] CurrentShopSelectables { get; private set; } = [];
    public CardListRenderer? CurrentCardListRenderer { get; private set; }
    public bool IsFTUEPaused { get; private set; }
    public bool IsSpeaking => FTUEMenuState.InstructionRenderer is { IsWanted: true } && !IsFTUEPaused;

    /// <summary>The present action keeps other controls switched off.</summary>
    public bool IsRestricting => Current is FTUEUISelectableAction;

    /// <summary>The same, by an action that follows the given one in its list, so on the same screen.</summary>
    public bool IsRestrictingAfter(FTUEUIAction action) => IsRestricting && m_CurrentStepData.Contains(action);

    FTUEUIAction? Current => m_CurrentAction < m_CurrentStepData.Count ? m_CurrentStepData[m_CurrentAction] : null;

    /// <summary>The player has done all that the step has for its screens, but not ended the step: a search may have found no match.</summary>
    bool IsUsedUp => m_StepData != null && m_StepData.Values.All(static lists => lists.Count == 0);

    public bool IsStateInFTUE(FSMState screen)
    {
        var lists = ListsOf(screen);
        // A screen that only covers another one takes nothing away from it.
        if (m_BeginsAnew || (Current == null ? IsUsedUp : lists != null || m_Screen is not { Active: true }))
        {
            m_BeginsAnew = false;
            GETFTUEUIData();
            lists = ListsOf(screen);
        }
        if (lists == null)
        {
            if (Current == null) BaseMainLobbyMenuState.Header?.SetInteractable(true);
            return false;
        }
        (m_CurrentStepData, m_CurrentAction, m_Screen, onActionDone) = (lists.Dequeue(), 0, screen, null);
        // The screen before it may have been covered, and never came to the front again.
        Resume();
        return true;
    }

    public void GetAllSelectables(Control[] controls, CardListRenderer? cards)
    {
        (CurrentLobbySelectables, CurrentShopSelectables, CurrentCardListRenderer) = (controls, [], cards);
        FTUEMenuState.OnInitializationComplete -= Begin;
        if (FTUEMenuState.InstructionRenderer != null) Begin();
        else FTUEMenuState.OnInitializationComplete += Begin;
    }

    public void GetAllShopSelectables(Control[] controls) => CurrentShopSelectables = controls;
    public void ButtonClicked(Button button) => Current?.ButtonClicked(button);
    public void CardClicked(Toggle card) => Current?.CardClicked(card);
    public void ActionIsDone() => onActionDone?.Invoke();

    /// <summary>The next action of the list, if there is one. What ends after the player has left its list counts no more.</summary>
    public void InstructionEnded(FTUEUIAction ended)
    {
        if (Current != ended) return;
        m_CurrentAction++;
        Current?.Execute();
    }

    /// <summary>He cannot do what he is told to, and goes on by himself. On the next screen the step begins anew, by what he has then.</summary>
    public void LetGo()
    {
        GETFTUEUIData();
        m_BeginsAnew = true;
    }

    public void GETFTUEUIData()
    {
        var left = m_CurrentStepData.Skip(m_CurrentAction).ToArray();
        (m_CurrentStepData, m_CurrentAction) = ([], 0);
        foreach (var action in left) action.Drop();
        if (left.Length > 0) HideAll();
        m_StepData = PBFTUEManager.GetFTUEUIData();
    }

    public void Pause()
    {
        IsFTUEPaused = true;
        FTUEMenuState.Pause();
    }

    public void Resume()
    {
        if (!IsFTUEPaused) return;
        IsFTUEPaused = false;
        FTUEMenuState.TryToResume();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance != null)
        {
            Object.Destroy();
            return;
        }
        ILobbyTutorial.Current = Instance = this;
        FTUEMenuState = PBFTUEInstructionMenuState.Begin<PBLobbyFTUEMenuState>(this, c_FSMReference);
        GETFTUEUIData();
    }

    /// <summary>When the player has got to another screen than the step wants, the controls there are freed and the step begins anew when he is back.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Screen is { Active: false })
        {
            if (Current != null) GETFTUEUIData();
            // The way out belongs to the screens of the tour; elsewhere other words stand in its place.
            FTUEMenuState.EnableSkipButton(false);
        }
        Current?.Update();
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(Instance, this))
        {
            foreach (var action in m_CurrentStepData.Skip(m_CurrentAction)) action.Drop();
            ILobbyTutorial.Current = Instance = null;
        }
        base.OnDestroyed();
    }

    void Begin()
    {
        FTUEMenuState.OnInitializationComplete -= Begin;
        foreach (var action in m_CurrentStepData) action.ExecuteRestriction();
        if (!BlackFader.IsCovering)
        {
            Current?.Execute();
            return;
        }
        // Words and hands would lie over the curtain.
        var actions = m_CurrentStepData;
        CoroutineManager.DelayUntil(static () => !BlackFader.IsCovering, () =>
        {
            if (m_CurrentStepData == actions && m_CurrentAction == 0) Current?.Execute();
        }, this);
    }

    void HideAll()
    {
        FTUEMenuState.HideInstruction();
        FTUEMenuState.HideDarkOverlay();
        BaseMainLobbyMenuState.Header?.SetInteractable(true);
    }

    /// <summary>None for who has just skipped all lessons.</summary>
    Queue<List<FTUEUIAction>>? ListsOf(FSMState screen) =>
        PBFTUEManager.FTUELobbyEnabled && screen.Reference is EPBAppState reference && m_StepData?.GetValueOrDefault(reference) is { Count: > 0 } lists ? lists : null;
}
