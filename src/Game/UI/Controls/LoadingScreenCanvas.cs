using System.Globalization;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Screens;

namespace PawBrawl.UI.Controls;

/// <summary>One look of the loading screen. Its parts are found by their names; those it lacks are passed over.</summary>
public sealed class LoadingScreenCanvas : TQBehaviour
{
    const string c_MessageText = "TooltipMessage_";
    const float c_Mebibyte = 1 << 20;

    static int m_MessageCount;

    [Setting] bool m_IsShowingLoadingLogo = true;
    [Setting] bool m_IsEmpty;

    ProgressBar? m_ProgressBar;
    SceneObject? m_MainBackGround, m_DownloadArea, m_UIBackground, m_LoadingLogo, m_LoadingLogoHidden, m_LoadingCustomTextArea;
    Text? m_DownloadSizeText, m_LoadingCustomText, m_LoadingInfosText;

    public void Initialize()
    {
        if (m_IsEmpty) return;
        m_ProgressBar = Part<ProgressBar>("ProgressBar", true);
        m_DownloadSizeText = Part<Text>("LoadingPercent", true);
        m_LoadingCustomText = Part<Text>("LoadingCustomText", true);
        m_LoadingCustomTextArea = Part("LoadingCustomTextArea", false);
        m_MainBackGround = Part("MainBackground");
        m_DownloadArea = Part("Download", true);
        if (m_DownloadArea != null && FindComponent<Text>(out var infos, "Text", root: m_DownloadArea)) m_LoadingInfosText = infos;
        m_UIBackground = Part("UIBackground", true);
        m_LoadingLogoHidden = Part("LoadingLogoHidden", false);
        m_LoadingLogo = Part("LoadingLogo", m_IsShowingLoadingLogo);
        m_ProgressBar.Live()?.Init();
        ShowDownloadArea(true);
        Object.SetActive(false);
    }

    public void ShowWithProgressBar(bool showTips)
    {
        ActiveLoadingLogoHidden(false);
        ShowMainBackGround(true);
        if (showTips)
        {
            ShowLoadingLogoAndMessage(true);
            ShowProgressBar(false, false);
            ShowDownloadArea(false);
        }
        else
        {
            // Hides the text that an earlier caller has set.
            Show(m_LoadingCustomTextArea, false);
            ShowProgressBar(true, false);
        }
        ShowUIBackground(true);
    }

    public void ShowWithCustomMessage(string message)
    {
        HideMainBackgroundAndProgressBar();
        ShowDownloadArea(false);
        ShowUIBackground(true);
        Show(m_LoadingCustomTextArea, message.Length > 0);
        if (m_LoadingCustomText != null) m_LoadingCustomText.Value = message;
    }

    public void ShowDownloadingScreen(string text)
    {
        ShowLoadingLogoAndMessage(false);
        ShowDownloadArea(true);
        ShowProgressBar(true, true);
        ShowUIBackground(false);
        if (m_DownloadSizeText != null) m_DownloadSizeText.Value = text;
    }

    /// <param name="value">Bytes; shown in whole mebibytes.</param>
    public void UpdateDownloadSize(float value, string format)
    {
        if (m_DownloadSizeText != null) m_DownloadSizeText.Value = string.Format(format, (value > 0 ? value / c_Mebibyte : 0).ToString("F0", CultureInfo.InvariantCulture));
    }

    public void ShowMainBackGround(bool show) => Show(m_MainBackGround, show);
    public void ShowDownloadArea(bool show) => Show(m_DownloadArea, show);
    public void ShowUIBackground(bool show) => Show(m_UIBackground, show);
    public void ActiveLoadingLogoHidden(bool show) => Show(m_LoadingLogoHidden, show);

    public void ShowProgressBar(bool enable, bool downloading)
    {
        if (m_ProgressBar == null) return;
        if (!enable) m_ProgressBar.Hide();
        else if (downloading) m_ProgressBar.ShowDownloadingProgress();
        else m_ProgressBar.ShowLoadingProgress();
    }

    public void ShowLoadingLogoAndMessage(bool enable)
    {
        if (!m_IsShowingLoadingLogo) return;
        Show(m_LoadingLogo, enable);
        if (m_LoadingCustomTextArea == null) return;
        var tip = GetRandomTooltipMessage();
        Show(m_LoadingCustomTextArea, enable);
        if (tip != null && m_LoadingCustomText != null) m_LoadingCustomText.Value = tip;
    }

    public void HideMainBackgroundAndProgressBar()
    {
        ShowProgressBar(false, false);
        ShowMainBackGround(false);
        ShowLoadingLogoAndMessage(false);
    }

    /// <summary>None without tips. A look is filled before it first awakes, so the tips may not be counted yet.</summary>
    public static string? GetRandomTooltipMessage()
    {
        if (m_MessageCount == 0 && AssetLoader.IsAssetPackageLoaded(EBundle.Static)) InitTooltipsMessage();
        string id = c_MessageText + (m_MessageCount > 0 ? Lehmer.Range(0, m_MessageCount) : 0);
        return m_MessageCount > 0 && Localization.GetLocalizedText(id, out string text) ? text : null;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (AssetLoader.IsAssetPackageLoaded(EBundle.Static)) InitTooltipsMessage();
        else Localization.OnLoadLanguage += InitTooltipsMessage;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Localization.OnLoadLanguage -= InitTooltipsMessage;
    }

    /// <summary>Tips are numbered from 0 without gaps.</summary>
    static void InitTooltipsMessage()
    {
        if (!AssetLoader.IsAssetPackageLoaded(EBundle.Static))
        {
            TQLog.Log("Static Bundle non loaded, but trying to initialize Tooltip message");
            return;
        }
        m_MessageCount = 0;
        while (Localization.Contains(c_MessageText + m_MessageCount, log: false)) m_MessageCount++;
    }

    SceneObject? Part(string name, bool? active = null) => FindGameObject(out var o, name, active) ? o : null;
    T? Part<T>(string name, bool active) where T : class => FindComponent<T>(out var c, name, active) ? c : null;

    static void Show(SceneObject? o, bool show)
    {
        if (o != null) o.SetActive(show);
    }
}
