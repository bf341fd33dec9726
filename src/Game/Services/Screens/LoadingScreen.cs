using PawBrawl.UI.Controls;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.Services.Screens;

public enum ELoadingScreen { MainTitle, Tiling, Invisible, Count }

/// <summary>
/// Covers the screen while something loads. Shows are counted: it goes when as many hides have come, or a forced one.
/// </summary>
public sealed class LoadingScreen : TQBehaviourPersistantSingleton<LoadingScreen>
{
    const float c_ShowDelay = 1;

    /// <summary>Seconds after which a player would wonder whether anything still happens.</summary>
    const float c_Patience = 6;

    static bool s_Init;

    readonly Dictionary<ELoadingScreen, LoadingScreenCanvas> m_LoadingScreenCanvas = [];
    ECanvasSortingLayer m_Layer;
    int m_LoadingStack;
    LoadingScreenCanvas? m_CurrentLoadingScreen;
    Routine? m_DelayCoroutine, m_Patience;
    SceneObject? m_BetterSplashscreenTransitionBackground;
    int m_Shows;

    /// <summary>What the player waits for.</summary>
    string m_Message = "";

    public bool IsLoading => m_CurrentLoadingScreen is { } look && look && look.Object.Active;

    /// <summary>Whether it covers the screen; false also where there is none, as on a match server.</summary>
    public static bool IsShowing => IsInstanciated && Instance.IsLoading;

    public void Show(string customMessage = "", Action? onEndAnimation = null, ELoadingScreen? look = null, bool isTopPriorityScreen = false)
    {
        Select(look ?? ELoadingScreen.MainTitle);
        m_CurrentLoadingScreen.Live()?.ActiveLoadingLogoHidden(look == null);
        if (!isTopPriorityScreen) ShowMessage(customMessage);
        ShowInternal(isTopPriorityScreen, onEndAnimation);
    }

    /// <summary>A wait without words leaves those of the one that it joins.</summary>
    void ShowMessage(string message)
    {
        if (message.Length > 0) m_Message = message;
        else message = m_Message;
        m_CurrentLoadingScreen.Live()?.ShowWithCustomMessage(message);
        CoroutineManager.StopCoroutine(m_Patience);
        m_Patience = CoroutineManager.DelayRealtime(c_Patience, () => m_CurrentLoadingScreen.Live()?.ShowWithCustomMessage($"{message}\n{Localization.GetLocalizedText("LoadingSlowly")}".Trim()),
            mode: ECoroutinePersistanceMode.Persistent);
    }

    /// <summary>With the delay a short load shows nothing. Without it two hides are needed.</summary>
    public void ShowWithProgressBar(bool useDelay = true, ELoadingScreen look = ELoadingScreen.MainTitle)
    {
        if (m_LoadingStack == 0)
        {
            Select(look);
            if (useDelay) m_DelayCoroutine = CoroutineManager.Delay(c_ShowDelay, ShowDelayed, mode: ECoroutinePersistanceMode.Persistent);
            m_CurrentLoadingScreen.Live()?.ShowWithProgressBar(look == ELoadingScreen.Tiling);
        }
        if (!useDelay) ShowInternal(true, null);
        m_LoadingStack++;
    }

    public void ShowDownloadScreen(Action? onEndAnimation = null, ELoadingScreen look = ELoadingScreen.MainTitle)
    {
        if (m_LoadingStack == 0)
        {
            Select(look);
            m_CurrentLoadingScreen.Live()?.ShowDownloadingScreen(Localization.GetLocalizedText("Loading_Check"));
        }
        ShowInternal(true, onEndAnimation);
    }

    /// <param name="size">Bytes.</param>
    public void UpdateDownloadSize(float size) => m_CurrentLoadingScreen.Live()?.UpdateDownloadSize(size, Localization.GetLocalizedText("Loading_Size"));

    /// <param name="onEndAnimation">Called only when this hide closes the screen.</param>
    public void Hide(bool forceClose = false, Action? onEndAnimation = null)
    {
        if (m_LoadingStack == 0)
        {
            TQLog.Warning("LoadingScreen is already hidden", this);
            return;
        }
        m_LoadingStack = forceClose ? 0 : m_LoadingStack - 1;
        if (m_LoadingStack > 0) return;
        m_Message = "";
        HideSplash();
        CoroutineManager.StopCoroutine(m_DelayCoroutine);
        CoroutineManager.StopCoroutine(m_Patience);
        m_DelayCoroutine = m_Patience = null;
        if (!IsLoading)
        {
            onEndAnimation?.Invoke();
            return;
        }
        var look = m_CurrentLoadingScreen;
        int shows = m_Shows;
        Animate(mirrored: true, () =>
        {
            try { onEndAnimation?.Invoke(); }
            finally
            {
                // Shown again meanwhile, it stays.
                if (shows == m_Shows && look != null) look.Object.SetActive(false);
            }
        });
    }

    /// <summary>However often it was asked for, it goes.</summary>
    public static void Clear()
    {
        if (IsInstanciated && Instance.m_LoadingStack > 0) Instance.Hide(true);
    }

    public void HideDownloadScreen() => Hide(onEndAnimation: () => m_CurrentLoadingScreen.Live()?.ShowDownloadArea(false));

    /// <summary>Stays on its layer, for another camera.</summary>
    public static void SortAgain()
    {
        if (IsInstanciated) Instance.UpdateSortingOrder(Instance.m_Layer);
    }

    public void UpdateSortingOrder(ECanvasSortingLayer layer = ECanvasSortingLayer.LoadingScreen)
    {
        m_Layer = layer;
        CanvasUtility.SetSortingOrder(Object, layer, 0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (IsDestroyed || s_Init) return;
        for (var look = ELoadingScreen.MainTitle; look < ELoadingScreen.Count; look++)
        {
            if (!FindComponent<LoadingScreenCanvas>(out var canvas, $"{look}LoadingScreen")) continue;
            canvas.Initialize();
            m_LoadingScreenCanvas[look] = canvas;
        }
        Select(ELoadingScreen.MainTitle);
        UpdateSortingOrder(ECanvasSortingLayer.LoadingScreenTopPriority);
        FindGameObject(out m_BetterSplashscreenTransitionBackground!, "BetterSplashscreenTransitionBackground");
        s_Init = true;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        s_Init = false;
    }

    void ShowInternal(bool topPriority, Action? onEndAnimation)
    {
        if (m_LoadingStack > 0)
        {
            HideSplash();
            onEndAnimation?.Invoke();
        }
        else
            Animate(mirrored: false, () =>
            {
                HideSplash();
                onEndAnimation?.Invoke();
            });
        UpdateSortingOrder(topPriority ? ECanvasSortingLayer.LoadingScreenTopPriority : ECanvasSortingLayer.LoadingScreen);
        m_LoadingStack++;
    }

    void ShowDelayed()
    {
        m_DelayCoroutine = null;
        if (m_LoadingStack == 0) return;
        Animate(mirrored: false, null);
        UpdateSortingOrder(ECanvasSortingLayer.LoadingScreenTopPriority);
    }

    void Animate(bool mirrored, Action? done)
    {
        if (!mirrored)
        {
            m_Shows++;
            if (m_CurrentLoadingScreen is { } look && look) look.Object.SetActive(true);
        }
        AnimActivator.PlayAnimations(m_CurrentLoadingScreen is { } current && current ? current.Object : null, "", mirrored, done);
    }

    void Select(ELoadingScreen look)
    {
        if (!m_LoadingScreenCanvas.TryGetValue(look, out var next) || ReferenceEquals(next, m_CurrentLoadingScreen)) return;
        bool isCovering = IsLoading && m_LoadingStack > 0;
        if (IsLoading) m_CurrentLoadingScreen!.Object.SetActive(false);
        m_CurrentLoadingScreen = next;
        if (isCovering) next.Object.SetActive(true);
    }

    void HideSplash()
    {
        if (m_BetterSplashscreenTransitionBackground != null) m_BetterSplashscreenTransitionBackground.SetActive(false);
    }
}
