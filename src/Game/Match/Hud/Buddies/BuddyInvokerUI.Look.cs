using System.Collections;
using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Effects;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Hud.Buddies;

/// <summary>What its states look like: the face says what can be done, the ring what is going on.</summary>
public sealed partial class BuddyInvokerUI
{
    readonly Dictionary<EBuddyInvokerUIState, Sprite?> m_Backgrounds = [], m_Borders = [];
    Image m_BackgroundImg = null!, m_BorderImg = null!, m_BuddyColoredImg = null!, m_BuddyLockImg = null!, m_RecallCircleImg = null!;
    GaugeAnimator m_HealthGaugeAnim = null!;
    Text m_CountDownText = null!;
    SceneObject m_HealthBar = null!, m_RingLightFx = null!, m_Veil = null!;
    EBuddyInvokerUIState m_CurrentUIState = EBuddyInvokerUIState.None;
    Routine? m_ScaleCoroutine;
    bool m_IsCancelIconEnabled;

    public void SetVisual(EBuddyInvokerUIState state)
    {
        SetRecallCircleSize(0);
        if (state == m_CurrentUIState) return;
        DisplayBars(false);
        if (m_BackgroundImg != null && m_Backgrounds.GetValueOrDefault(state) is { } background) m_BackgroundImg.Sprite = background;
        if (m_BorderImg != null && m_Borders.GetValueOrDefault(state) is { } border) m_BorderImg.Sprite = border;
        m_CurrentUIState = state;
        bool rests = state is EBuddyInvokerUIState.CoolDown or EBuddyInvokerUIState.KO or EBuddyInvokerUIState.Inactive;
        DisplayLockImg(rests);
        ShowLockOrNumber();
        if (state == EBuddyInvokerUIState.Recall) StartRingLightEffect();
        // One that rests goes on counting, whatever else it looks like.
        else if (state != EBuddyInvokerUIState.CoolDown && CurrentState is not BuddyInvokerUIStateCooldown) SetCountDownText(state == EBuddyInvokerUIState.KO ? "KO" : " ");
    }

    /// <summary>Off, it looks as if nothing could be done; on, as its state does.</summary>
    public void SetActive(bool active)
    {
        if (!active) SetVisual(EBuddyInvokerUIState.Inactive);
        else if (CurrentState is { } state)
        {
            SetVisual(state.View);
            if (state.View == EBuddyInvokerUIState.Recall) ShowHealth();
        }
    }

    public void SetCountDownText(string text)
    {
        if (m_CountDownText == null) return;
        m_CountDownText.Value = text;
        m_CountDownText.Role = text == "KO" ? "coral" : "";
        ShowLockOrNumber();
    }

    /// <summary>A lock behind a number says nothing new.</summary>
    void ShowLockOrNumber() =>
        m_BuddyLockImg.Live()?.Object.SetActive(m_CurrentUIState == EBuddyInvokerUIState.Inactive && string.IsNullOrWhiteSpace(m_CountDownText.Live()?.Value));

    public void DisplayBars(bool enable)
    {
        m_HealthBar.Live()?.SetActive(enable);
        m_RingLightFx.Live()?.SetActive(enable);
    }

    public void DisplayLockImg(bool enable)
    {
        m_BuddyLockImg.Live()?.Object.SetActive(enable);
        m_Veil.Live()?.SetActive(enable);
    }

    public void SetAmountHealth(float amount, bool isImmediate) => m_HealthGaugeAnim.Live()?.SetFillAmount(amount, isImmediate);
    public void ResetBarsFillAmount() => SetAmountHealth(1, true);

    /// <summary>Of the buddy that is out. Full until that has arrived here.</summary>
    public void ShowHealth()
    {
        DisplayBars(true);
        ResetBarsFillAmount();
        foreach (var buddy in BuddyNetworker.Buddies)
            if (buddy.Unit == Unit) buddy.GetAbility<BuddyLifeOnButton>()?.Refresh(isImmediate: true);
    }

    /// <summary>What is left to hold until the buddy is called back; 0 hides the ring.</summary>
    public void SetRecallCircleSize(float sizeRatio)
    {
        if (m_RecallCircleImg == null) return;
        m_RecallCircleImg.FillAmount = sizeRatio;
        if (m_RecallCircleImg.Object.Active != sizeRatio > 0) m_RecallCircleImg.Object.SetActive(sizeRatio > 0);
    }

    public void StartRingLightEffect() => AnimActivator.PlayAnimations(Object, "RingLightFx");
    public void PlayRecallBump() => AnimActivator.PlayAnimations(Object, "RecallBumping");

    public void SetActiveCancelIcon(bool enable)
    {
        if (enable == m_IsCancelIconEnabled) return;
        m_IsCancelIconEnabled = enable;
        AnimActivator.PlayAnimations(Object, "ScalingCancelIcon", mirrored: !enable);
    }

    /// <param name="onComplete">Not called on a hidden button, which keeps its size.</param>
    public void ScalingButton(float scale, float duration, Action? onComplete)
    {
        m_ScaleCoroutine?.Stop();
        if (Object.ActiveInHierarchy) m_ScaleCoroutine = StartRoutine(Scale(new Vector3(scale), duration, onComplete));
    }

    IEnumerator Scale(Vector3 to, float duration, Action? onComplete)
    {
        var from = Object.LocalScale;
        for (float time = World.Clock.Delta; time < duration; time += World.Clock.Delta)
        {
            Object.LocalScale = Vector3.Lerp(from, to, time / duration);
            yield return null;
        }
        Object.LocalScale = to;
        onComplete?.Invoke();
    }

    void FindParts()
    {
        FindComponent(out m_BackgroundImg, "BackgroundImage");
        FindComponent(out m_BorderImg, "BuddyInvokerBorder");
        FindComponent(out m_BuddyColoredImg, "BuddyColored");
        FindComponent(out m_BuddyLockImg, "BuddyLock");
        FindComponent(out m_RecallCircleImg, "RecallCircle");
        FindComponent(out m_HealthGaugeAnim, "HealthBarGauge");
        FindComponent(out m_CountDownText, "CountDownText");
        FindGameObject(out m_HealthBar, "HealthBar");
        FindGameObject(out m_RingLightFx, "RingLightFx");
        FindGameObject(out m_Veil, "Veil", logError: false);
        if (FindComponent<TQShinyEffect>(out var shine, "CustomShinyEffect")) ShinyEffect = shine;
        for (var state = EBuddyInvokerUIState.Invocation; state < EBuddyInvokerUIState.Count; state++)
        {
            m_Backgrounds[state] = PawBrawlRessourcesHelper.LoadInvokerBackgrounds(state.ToString());
            m_Borders[state] = PawBrawlRessourcesHelper.LoadInvokerBorder(state.ToString());
        }
        SetCountDownText(" ");
    }
}
