using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Menus;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>One card of the hand. It is thrown: picked up, carried over the field and let go. Where it cannot go, it flies home.</summary>
public sealed class BuddyCardUI : TQBehaviour, IDragBegin, IDrag, IDragEnd
{
    /// <summary>What became of a card that was let go.</summary>
    public enum EPlayCardResult
    {
        Play, Discard, InvalidArea,
    }

    const float c_BackToHandAnimDuration = 0.5f, c_HeldScale = 0.8f, c_Zoom = 1.25f, c_Faint = 0.35f, c_Veiled = 0.45f, c_VeilsInSecond = 6;
    const string c_Play = "Play", c_Discard = "Discard", c_Refused = "Refused";

    /// <summary>Above the finger, so that it hides neither the card nor the place where it would land. In units of the screen.</summary>
    static readonly Vector2 s_AboveFinger = new(0, 92);

    Image m_ColorOutline = null!, m_BuddyAvatar = null!;
    SceneObject? m_Linked, m_OnField;
    CardSymbolUI? m_CardSymbol;
    CanvasGroup? m_CanvasGroup;
    ChangeUISortingOrder? m_SortingOrder;
    TQTimer m_BackToHandTimer = null!;
    Vector2 m_DropLocalPos;
    BuddyCardData? m_BuddyCardData;

    /// <summary>It has been played or thrown away, and is about to go.</summary>
    bool m_IsSpent;

    public event Action<BuddyCardUI>? OnCardDragBegin, OnCardDragEnd;
    public event Func<BuddyCardUI, Vector2, EPlayCardResult>? OnPlayingCard;

    /// <summary>It can be picked up.</summary>
    [NotSetting] public bool Interactible { get; set; } = true;

    /// <summary>Somebody holds it.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>Pixels: where it would be let go.</summary>
    public Vector2 HeldAt { get; private set; }

    public Color DisplayColor => m_CardSymbol.Live()?.DisplayColor ?? Color.White;

    [NotSetting]
    public BuddyCardData? BuddyCardData
    {
        get => m_BuddyCardData;
        set
        {
            m_BuddyCardData = value;
            if (value == null) return;
            m_CardSymbol.Live()?.Show(value);
            if (m_ColorOutline != null) m_ColorOutline.Color = DisplayColor;
            BuddyPortrait.Show(m_BuddyAvatar, value.BuddyData.Species, c_Zoom);
        }
    }

    Area Area => Get<Area>()!;

    /// <summary>What playing it would do: go on with the chain, and let a buddy act that is on the field. While that one only walks, its mark is faint.</summary>
    public void ShowUse(bool isLinked, BattleBuddyData? fighter)
    {
        m_Linked.Live()?.SetActive(isLinked);
        m_OnField.Live()?.SetActive(fighter != null);
        float strength = fighter is { CanCast: false } ? c_Faint : 1;
        if (m_OnField.Live()?.Get<CanvasGroup>() is { } mark && mark.Alpha != strength) mark.Alpha = strength;
    }

    /// <summary>In each frame: lets see the field below, for a card that is carried over it, or covers it again.</summary>
    public void Veil(bool isVeiled)
    {
        float target = isVeiled ? c_Veiled : 1, step = c_VeilsInSecond * World.Clock.RealDelta;
        if (m_CanvasGroup != null && m_CanvasGroup.Alpha != target) m_CanvasGroup.Alpha += Math.Clamp(target - m_CanvasGroup.Alpha, -step, step);
    }

    public void PickUp(Vector2 screenPos)
    {
        if (!Interactible || IsHeld || m_IsSpent) return;
        IsHeld = true;
        if (m_CanvasGroup != null) m_CanvasGroup.BlocksRays = false;
        if (m_SortingOrder != null) m_SortingOrder.SortingOrder = 1;
        Object.LocalScale = new(c_HeldScale, c_HeldScale, 1);
        Carry(screenPos);
        OnCardDragBegin?.Invoke(this);
    }

    public void Carry(Vector2 screenPos)
    {
        if (!IsHeld) return;
        HeldAt = screenPos;
        var slot = Area.Parent!;
        Area.AnchoredPosition = CanvasUtility.ScreenToCanvasPosition(slot, screenPos) - slot.Rect.Center + s_AboveFinger;
    }

    /// <param name="isPlayed">Else it only goes back.</param>
    public void LetGo(Vector2 screenPos, bool isPlayed = true)
    {
        if (!IsHeld) return;
        IsHeld = false;
        HeldAt = screenPos;
        if (m_CanvasGroup != null) m_CanvasGroup.BlocksRays = true;
        if (m_SortingOrder != null) m_SortingOrder.SortingOrder = 0;
        // Who lays it back into its place has thought better of it, or only touched it.
        if (isPlayed && !Area.Parent!.WorldRect().Contains(screenPos)) PlayCard(screenPos);
        else GoBackToHand(isRefused: false);
        OnCardDragEnd?.Invoke(this);
    }

    public void PlayCard(Vector2 dropScreenPos) => Finish(OnPlayingCard?.Invoke(this, dropScreenPos) ?? EPlayCardResult.InvalidArea);

    public void PlayCard(EPlayCardResult cardResult)
    {
        TQLog.Log("BattleAI", $"Card result {cardResult}");
        Finish(cardResult);
    }

    /// <summary>Out of sight, and back in its place.</summary>
    public void ResetCard()
    {
        LetGo(HeldAt, isPlayed: false);
        if (m_BackToHandTimer.TQActive) m_BackToHandTimer.StopTimer();
        m_IsSpent = false;
        Object.SetActive(false);
        Area.AnchoredPosition = Vector2.Zero;
        Object.LocalScale = Vector3.One;
    }

    void IDragBegin.OnDragBegin(PointerEvent e) => PickUp(e.Position);
    void IDrag.OnDrag(PointerEvent e) => Carry(e.Position);
    void IDragEnd.OnDragEnd(PointerEvent e) => LetGo(e.Position);

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_ColorOutline, "ColorOutline");
        FindComponent(out m_BuddyAvatar, "BuddyAvatar");
        m_CardSymbol = Object.GetBelow<CardSymbolUI>(includeInactive: true);
        (m_CanvasGroup, m_SortingOrder) = (Get<CanvasGroup>(), Get<ChangeUISortingOrder>());
        m_CanvasGroup.IsValid("BuddyCard.CanvasGroup");
        m_SortingOrder.IsValid("BuddyCard.ChangeUISortingOrder");
        m_CardSymbol.IsValid("BuddyCard.CardSymbol");
        (m_Linked, m_OnField) = (Object.Find("Linked"), Object.Find("OnField"));
        m_BackToHandTimer = ComponentContainer.AddTQComponent<TQTimer>();
        (m_BackToHandTimer.SetValue, m_BackToHandTimer.OnEnd, m_BackToHandTimer.CallOnEndAtShutdown) = (GoBackToHand, EndBackToHand, false);
    }

    void Finish(EPlayCardResult result)
    {
        m_IsSpent = result != EPlayCardResult.InvalidArea;
        if (!m_IsSpent) GoBackToHand(isRefused: true);
        else AnimActivator.PlayAnimations(Object, result == EPlayCardResult.Play ? c_Play : c_Discard, mirrored: true, onEndAnimation: ResetCard);
    }

    void GoBackToHand(bool isRefused)
    {
        Interactible = false;
        m_DropLocalPos = Area.AnchoredPosition;
        Object.LocalScale = Vector3.One;
        m_BackToHandTimer.StartTimer(c_BackToHandAnimDuration, ETimerStyle.SmoothStep, growValue: true, EDeltaTime.Unscaled);
        if (isRefused) AnimActivator.PlayAnimations(Object, c_Refused);
    }

    void GoBackToHand(float progress) => Area.AnchoredPosition = Vector2.Lerp(m_DropLocalPos, Vector2.Zero, Math.Clamp(progress, 0, 1));

    void EndBackToHand()
    {
        Area.AnchoredPosition = Vector2.Zero;
        Interactible = true;
    }
}
