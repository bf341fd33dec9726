using System.Globalization;
using PawBrawl.App.Interactions;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Services.Input;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>Over a head: name, crystals, life and shield, and what its player has to say. From a pool, bound to a unit for as long as that is there.</summary>
public sealed class PawBrawlStats : TQBehaviour
{
    const string c_Fade = "FadingInfoStats", c_Message = "ShowMessage";

    IMainStats? m_MainStats;
    Slider? m_LifeSlider;
    GaugeAnimator? m_LifeGaugeAnim, m_ShieldGaugeAnim;
    SceneObject? m_ShieldGauge, m_CircleTargetOutline, m_BarTargetOutline, m_DebugUI;
    Text? m_Nametext, m_CrystalText, m_DebugLifeText;
    Image? m_StatusIcon, m_MessageImage;
    WorldToScreenUI? m_WorldToScreenUI;
    bool m_Inited, m_IsAlreadyFadeOut;
    int m_ShownCrystals = -1;
    Routine? m_MessageEnd;

    public EWorldToScreenType WorldToScreenType { get; private set; } = EWorldToScreenType.Count;

    public void SetMainStats(IMainStats stats, EWorldToScreenType type)
    {
        InitializeComponents();
        if (m_MainStats != null) m_MainStats.OnStatsChange -= RefreshStats;
        (m_MainStats, WorldToScreenType, m_Inited) = (stats, type, false);
        // A totem has the plate of an avatar, but carries nothing.
        if (type is EWorldToScreenType.VoduzAllyStats or EWorldToScreenType.VoduzEnemyStats) ShowCrystals(stats is not UnitNetworker { PBType: not EPBType.Avatar });
        stats.OnStatsChange += RefreshStats;
        RefreshStats();
    }

    public void RefreshStats()
    {
        if (m_MainStats is not { } stats) return;
        if (m_DebugLifeText != null && m_DebugLifeText.Object.ActiveInHierarchy) m_DebugLifeText.Value = stats.Life.ToString(CultureInfo.InvariantCulture);
        SetCrystalText(stats.CrystalCount);
        RefreshSlider(m_LifeSlider, stats.Life, stats.LifeMax);
        // No animation of lost life for a unit that has just come into sight, except at 0: the end of that one hides the plate.
        if (m_LifeSlider != null) m_LifeGaugeAnim.Live()?.SetFillAmount(m_LifeSlider.Value, immediate: !m_Inited && stats.Life > 0);
        RefreshShield(stats);
        if (m_Nametext != null) m_Nametext.Value = stats.ShownName;
    }

    /// <summary>An eye shows the player that his own side is hidden.</summary>
    public void RefreshStatus(bool isHidden) => Show(m_StatusIcon.Live()?.Object, isHidden);

    public void ActivateTargetOutline(bool shown)
    {
        Show(m_CircleTargetOutline, shown);
        Show(m_BarTargetOutline, shown);
    }

    /// <param name="duration">Seconds.</param>
    public void DisplayCommunication(FriendlyID id, float duration)
    {
        if (m_MessageImage == null) return;
        if (m_MessageImage.Object.Find("Icon")?.Get<Image>() is { } picture) picture.Sprite = MainLobbyHelper.GetInventoryItemSprite(id);
        AnimActivator.PlayAnimations(m_MessageImage.Object, c_Message);
        // Stops the timer of the message before, which would hide this one too early.
        m_MessageEnd?.Stop();
        m_MessageEnd = CoroutineManager.Delay(duration, () => AnimActivator.PlayAnimations(m_MessageImage.Live()?.Object, c_Message, mirrored: true,
            onEndAnimation: () => m_MessageImage.Live()?.Object.SetActive(false)), this);
    }

    public void FadeIn(Action? onComplete)
    {
        ResetFadeOut();
        ResetGauges();
        AnimActivator.PlayAnimations(Object, c_Fade, onEndAnimation: onComplete);
    }

    /// <summary>Only the first one takes its time.</summary>
    public void FadeOut(Action? onComplete)
    {
        if (m_IsAlreadyFadeOut)
        {
            onComplete?.Invoke();
            return;
        }
        m_IsAlreadyFadeOut = true;
        AnimActivator.PlayAnimations(Object, c_Fade, mirrored: true, onEndAnimation: onComplete);
    }

    public void ReleaseWithFadeOut()
    {
        if (m_MainStats != null) m_MainStats.OnStatsChange -= RefreshStats;
        m_MainStats = null;
        FadeOut(Release);
    }

    public void ResetFadeOut() => m_IsAlreadyFadeOut = false;
    public void Release() => m_WorldToScreenUI.Live()?.Release();

    /// <summary>It was hurt.</summary>
    public void LifeSliderWhiteFlash() => AnimActivator.PlayAnimations(m_LifeSlider.Live()?.Object, "Flash");

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ResetFadeOut();
        // Gauges ignore new values while they are hidden, so they are set again.
        m_Inited = false;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (m_DebugUI == null) return;
        m_DebugUI.SetActive(CheatActivator.CheatEnabled);
        CheatActivator.OnCheatActivated += ShowDebug;
        CheatActivator.OnCheatDeactivated += HideDebug;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Inited || m_MainStats is not EntityNetworker { InNetworkPipeline: true } || m_MainStats.LifeMax <= 0) return;
        RefreshStats();
        m_Inited = true;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_MainStats != null) m_MainStats.OnStatsChange -= RefreshStats;
        CheatActivator.OnCheatActivated -= ShowDebug;
        CheatActivator.OnCheatDeactivated -= HideDebug;
    }

    void InitializeComponents()
    {
        if (m_WorldToScreenUI == null)
        {
            m_WorldToScreenUI = Get<WorldToScreenUI>();
            m_WorldToScreenUI.IsValid("PawBrawlStats.m_WorldToScreenUI");
            m_LifeSlider = Find<Slider>("LifeSlider");
            m_LifeGaugeAnim = Find<GaugeAnimator>("LifeFillImage");
            m_ShieldGauge = Object.Find("ShieldGauge");
            m_ShieldGaugeAnim = Find<GaugeAnimator>("ShieldCircleFiller");
            (m_CircleTargetOutline, m_BarTargetOutline, m_DebugUI) = (Object.Find("CircleTargetOutline"), Object.Find("BarTargetOutline"), Object.Find("DebugUI"));
            (m_Nametext, m_CrystalText, m_DebugLifeText) = (Find<Text>("NameText"), Find<Text>("CrystalText"), Find<Text>("DebugLifeText"));
            (m_StatusIcon, m_MessageImage) = (Find<Image>("StatusIcon"), Find<Image>("Message"));
            if (m_LifeSlider != null) m_LifeSlider.ShowsFill = false;
            if (m_LifeGaugeAnim != null)
            {
                m_LifeGaugeAnim.ForceInitialization();
                m_LifeGaugeAnim.OnGaugeEmpty = () => FadeOut(null);
            }
            if (m_ShieldGauge == null) TQLog.Error("No Shield Finder have been find. Please check the MainStats UI");
            m_ShieldGaugeAnim.Live()?.ForceInitialization();
        }
        ActivateTargetOutline(false);
        RefreshStatus(false);
        Show(m_MessageImage.Live()?.Object, false);
    }

    void ResetGauges()
    {
        m_LifeGaugeAnim.Live()?.SetFillAmount(1, immediate: true);
        m_ShieldGaugeAnim.Live()?.SetFillAmount(0, immediate: true);
    }

    void RefreshShield(IMainStats stats)
    {
        if (m_ShieldGauge == null || m_ShieldGaugeAnim == null) return;
        bool changes = m_ShieldGauge.Active != stats.Shield > 0;
        Show(m_ShieldGauge, stats.Shield > 0);
        if (stats.Shield > 0) m_ShieldGaugeAnim.SetFillAmount(PBGameRules.GetRatioValue(stats.Shield, stats.ShieldMax), changes);
    }

    void SetCrystalText(int crystals)
    {
        if (m_CrystalText == null || crystals == m_ShownCrystals) return;
        m_ShownCrystals = crystals;
        m_CrystalText.Value = DisplayHelper.DisplayWithThousandsSeparator(crystals, "n0");
    }

    void ShowCrystals(bool shown)
    {
        Show(Object.Find("Crystal"), shown);
        Show(m_CrystalText.Live()?.Object, shown);
    }

    void ShowDebug() => Show(m_DebugUI, true);
    void HideDebug() => Show(m_DebugUI, false);

    static void RefreshSlider(Slider? slider, float value, float max)
    {
        if (slider != null && PBGameRules.GetRatioValue(value, max) is >= 0 and var ratio) slider.Value = ratio;
    }

    static void Show(SceneObject? o, bool shown)
    {
        if (o != null && o.Active != shown) o.SetActive(shown);
    }

    T? Find<T>(string name) where T : class => Object.Find(name)?.Get<T>();
}
