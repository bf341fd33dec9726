using PawBrawl.App.Cards;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;
using PawBrawl.Tutorials.Hand;
using PawBrawl.UI.Layout;

namespace PawBrawl.Tutorials.Layer;

/// <summary>
/// Leaves the player only one control at a time: it is lifted over the dark, a hand points at it, and all others of the screen are off.
/// </summary>
/// <param name="names">Of buttons, or ids of cards, one after the other.</param>
/// <param name="disableCommonHeaderAtStart">The bar above the screen is off from the beginning of the list.</param>
public sealed class FTUEUISelectableAction(string[] names, bool disableCommonHeaderAtStart, bool enableCommonHeaderAtEnd) : FTUEUIAction
{
    const float c_YOffset = 20, c_DelayBeforeFree = 0.5f;

    /// <summary>So many times the control is looked for. Then the player is let go without it.</summary>
    const int c_Looks = 5;

    const string c_SwapButton = "SwapButton";

    readonly Dictionary<Control, (bool Interactable, bool KeepsLook)> m_PreviousInteractableValue = [];
    readonly List<(Canvas Canvas, bool OwnOrder, int Layer, int Order)> m_OldSortingLayer = [];
    readonly List<TutorialInput> m_ClickAnims = [];
    CardListRenderer? m_TargetCardListRenderer;
    Control[] m_TargetSelectable = [], m_TargetCards = [];
    int m_ButtonStep;
    bool m_IsRunning;

    string Target => names[m_ButtonStep];

    public override void ExecuteRestriction()
    {
        if (Manager is not { } manager) return;
        m_TargetCardListRenderer = manager.CurrentCardListRenderer;
        if (disableCommonHeaderAtStart) BaseMainLobbyMenuState.Header?.SetInteractable(false);
        Remember(manager.CurrentLobbySelectables);
    }

    public override void Execute()
    {
        if (Manager is not { } manager) return;
        if (!m_IsRunning)
        {
            m_IsRunning = true;
            manager.onActionDone += NextStep;
            manager.FTUEMenuState.OnFTUEPause += FTUEPaused;
            manager.FTUEMenuState.OnFTUEResume += FTUEResumed;
        }
        Remember(manager.CurrentShopSelectables);
        Control[] controls = [.. manager.CurrentLobbySelectables.Concat(manager.CurrentShopSelectables).Where(static control => control != null)];
        m_TargetSelectable = Array.FindAll(controls, control => control.Name == Target);
        // The others are darkened by the overlay, so they need not turn grey as well.
        foreach (var control in controls) (control.Interactable, control.KeepsLook) = (control.Name == Target, true);
        m_TargetCards = (m_TargetCardListRenderer is { Root: { IsDestroyed: false } } list ? list.EnableUniqueCard(Target) : null) ?? [];
        // The last press may open something, which is there in the next frame.
        int step = m_ButtonStep;
        CoroutineManager.DelayOneFrame(() => Point(step, c_Looks));
    }

    /// <summary>What it pointed at may have gone in the meantime, with a list that was made anew or a page that was turned.</summary>
    public override void Update()
    {
        if (!m_IsRunning || m_ClickAnims.Count == 0 || Manager is not { IsFTUEPaused: false }) return;
        if (Array.Exists(m_TargetSelectable, IsThere) || Array.Exists(m_TargetCards, IsThere)) return;
        PutBack();
        Execute();
    }

    public override void ButtonClicked(Button button)
    {
        if (m_TargetSelectable.Contains(button)) NextStep();
    }

    public override void CardClicked(Toggle card)
    {
        if (m_TargetCards.Contains(card)) NextStep();
    }

    public override void Drop()
    {
        PutBack();
        Leave();
        Free();
    }

    void NextStep()
    {
        if (!m_IsRunning) return;
        PutBack();
        if (++m_ButtonStep < names.Length)
        {
            Execute();
            return;
        }
        Leave();
        Disable();
        // The other controls stay off until the screen has answered the press.
        CoroutineManager.Delay(c_DelayBeforeFree, Free);
    }

    void Leave()
    {
        m_IsRunning = false;
        if (Manager is not { } manager) return;
        manager.onActionDone -= NextStep;
        manager.FTUEMenuState.OnFTUEPause -= FTUEPaused;
        manager.FTUEMenuState.OnFTUEResume -= FTUEResumed;
    }

    /// <summary>All controls are as they were, unless the next action needs them off.</summary>
    void Free()
    {
        if (enableCommonHeaderAtEnd) BaseMainLobbyMenuState.Header?.SetInteractable(true);
        if (Manager is { IsRestricting: true }) return;
        foreach (var (control, (interactable, keepsLook)) in m_PreviousInteractableValue)
        {
            if (control == null) continue;
            if (!m_TargetSelectable.Contains(control)) control.Interactable = interactable;
            control.KeepsLook = keepsLook;
        }
        if (m_TargetCardListRenderer is { Root: { IsDestroyed: false } } list) list.EnableUniqueCard<string?>(null);
    }

    void Remember(Control[] controls)
    {
        foreach (var control in controls)
            if (control != null) m_PreviousInteractableValue.TryAdd(control, (control.Interactable, control.KeepsLook));
    }

    /// <summary>Who has turned to where the control is not may look around freely: the step begins anew in the lobby.</summary>
    void Point(int step, int looks)
    {
        if (!m_IsRunning || step != m_ButtonStep) return;
        // A card is one of the screen's controls too.
        foreach (var control in m_TargetSelectable.Except(m_TargetCards)) PointAt(control, control.Live()?.Name == c_SwapButton ? control.Object.Parent : null);
        foreach (var card in m_TargetCards) PointAt(card, card.Live()?.Object);
        if (m_ClickAnims.Count > 0) return;
        if (looks > 0) CoroutineManager.Delay(c_DelayBeforeFree, () => Point(step, looks - 1));
        else Manager.Live()?.GETFTUEUIData();
    }

    static bool IsThere(Control control) => control != null && control.Object.ActiveInHierarchy;

    void PointAt(Control control, SceneObject? parent)
    {
        if (!IsThere(control)) return;
        var canvas = control.Object.GetOrAdd<Canvas>();
        m_OldSortingLayer.Add((canvas, canvas.OwnOrder, canvas.Layer, canvas.Order));
        CanvasUtility.SetSortingOrder(control.Object, ECanvasSortingLayer.Tutorial, -1);
        // Keys and pads begin there too, whenever the player turns to them.
        GamepadNavigator.CurrentSelectedButton = control;
        if (UserInterface.Current is { Focus: { IsVisible: true } focus }) focus.SelectVisibly(control.Object);
        if (TutorialInput.PointAt(control.Object, c_YOffset, parent) is not { } hand) return;
        hand.Object.SetActive(Manager is { IsFTUEPaused: false });
        m_ClickAnims.Add(hand);
    }

    void PutBack()
    {
        foreach (var hand in m_ClickAnims) hand.Live()?.StopAndDestroy();
        m_ClickAnims.Clear();
        foreach (var (canvas, ownOrder, layer, order) in m_OldSortingLayer)
            if (canvas != null) (canvas.OwnOrder, canvas.Layer, canvas.Order) = (ownOrder, layer, order);
        m_OldSortingLayer.Clear();
    }

    void FTUEPaused() => ShowHands(false);
    void FTUEResumed() => ShowHands(true);

    void ShowHands(bool show)
    {
        foreach (var hand in m_ClickAnims) hand.Live()?.Object.SetActive(show);
    }
}
