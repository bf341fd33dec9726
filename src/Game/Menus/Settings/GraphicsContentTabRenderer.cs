using PawBrawl.App.Boot;
using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Menus.Settings;

/// <summary>How good the game looks and how smoothly it runs. What costs power is asked first.</summary>
public sealed class GraphicsContentTabRenderer : TabsContentRenderer
{
    const string c_ConfirmationPopupPath = "PawBrawl/Common/YesNoBluePopup", c_FullScreen = "FullScreenToggle";

    static readonly (string Name, EFPSTarget Target)[] s_Frames = [("Frames30", EFPSTarget.FPS_30), ("Frames60", EFPSTarget.FPS_60), ("FramesScreen", EFPSTarget.FPS_Screen)];

    SceneObject m_HPHighlight = null!, m_LPHighlight = null!;
    Toggle? m_FullScreen;
    bool m_WasFullScreen;

    static bool IsFullScreen => Visuals.Current.FullScreen?.Invoke(null) == true;

    public void ChangeQuality(EQualityLevel level)
    {
        SettingsState.ChangeQualityLevel(level);
        RefreshToggleHighlight();
    }

    public void SetFPSFromSave()
    {
        foreach (var (name, target) in s_Frames) Root.Live()?.Find(name)?.Get<Toggle>()?.SetSilently(target == MainSave.FPSTarget);
    }

    public void RefreshToggleHighlight()
    {
        m_HPHighlight.Live()?.SetActive(MainSave.QualityLevel == EQualityLevel.Medium);
        m_LPHighlight.Live()?.SetActive(MainSave.QualityLevel != EQualityLevel.Medium);
    }

    public void SetGraphicQualityWithWarning(EQualityLevel level)
    {
        if (level == MainSave.QualityLevel) return;
        if (level == EQualityLevel.Low || MainSave.DontAskQuality) ChangeQuality(level);
        else Ask("HighQualityWarning", () => ChangeQuality(EQualityLevel.Medium), () => ChangeQuality(EQualityLevel.Low));
    }

    public void SetFramerateWithWarning(EFPSTarget target)
    {
        if (target == MainSave.FPSTarget) return;
        if (PictureQuality.FramesOf(target) <= PictureQuality.FramesOf(MainSave.FPSTarget)) SettingsState.ChangeFPS(target);
        else Ask("HighFramerateWarning", () => SettingsState.ChangeFPS(target), SetFPSFromSave);
    }

    /// <summary>A key may have changed it.</summary>
    public override void Update()
    {
        base.Update();
        if (m_WasFullScreen != IsFullScreen) ShowFullScreen();
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("HighPerformance")) SetGraphicQualityWithWarning(EQualityLevel.Medium);
        else if (button.Name.Contains("LowPerformance")) SetGraphicQualityWithWarning(EQualityLevel.Low);
        else return false;
        AmplitudeAnalytics.Instance.LogSettingInfo(ESettingInfo.Hd_Changed);
        return true;
    }

    public override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        if (toggle.Name == c_FullScreen)
        {
            Visuals.Current.FullScreen?.Invoke(onOff);
            return true;
        }
        if (Array.Find(s_Frames, frames => frames.Name == toggle.Name) is not { Name: not null } chosen) return false;
        // The one that goes out tells nothing new.
        if (!onOff) return true;
        SetFramerateWithWarning(chosen.Target);
        AmplitudeAnalytics.Instance.LogSettingInfo(ESettingInfo.Fps_Changed);
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindGameObject(out m_HPHighlight, "HPHighlight");
        FindGameObject(out m_LPHighlight, "LPHighlight");
        m_FullScreen = Root!.Find(c_FullScreen)?.Get<Toggle>();
        RefreshToggleHighlight();
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        SetFPSFromSave();
        ShowFullScreen();
    }

    void ShowFullScreen()
    {
        m_WasFullScreen = IsFullScreen;
        m_FullScreen.Live()?.SetSilently(m_WasFullScreen);
    }

    /// <param name="onNo">Also when the question is closed: the controls must not promise what was not chosen.</param>
    static void Ask(string text, Action onYes, Action onNo) =>
        Main.PopUp(Localization.GetLocalizedText(text), title: Localization.GetLocalizedText("Confirmation"), onValidate: onYes, onCancel: onNo, onClose: onNo, popupVariant: c_ConfirmationPopupPath,
            yes: Localization.GetLocalizedText("Answer.TurnOn"), no: Localization.GetLocalizedText("Answer.NotNow"));
}
