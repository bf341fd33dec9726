/*
 * Connects the controls for steering, vibration and the interface margin with the saved settings.
 * OnSetRoot puts the saved values into the controls silently, and the two handlers write the
 * player's changes back and apply them. The preview belongs to the settings menu, which is looked
 * up at each use, and it is played one way when the margin slider is taken and the other way when
 * it is let go. Shutdown undoes the slider's two subscriptions.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Match.Hud;
using PawBrawl.Online.Analytics;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Helpers;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Settings;

/// <summary>How the player steers. While he moves the controls' margin, a small picture shows what becomes of them.</summary>
public sealed class GameplayContentTabRenderer : TabsContentRenderer
{
    const string c_GameInput = "GameInput";

    /// <summary>Seconds that the small picture stays after a change that nobody holds.</summary>
    const float c_PictureTime = 1.5f;

    Toggle m_VibrateToggle = null!, m_GameplayInputInvertedToggle = null!, m_GameplayJoystickButtonToggle = null!, m_GameplayHoldToFireToggle = null!;
    PBSlider m_InterfaceMargin = null!;
    ScrollView m_ScrollRect = null!;

    /// <summary>
    /// Null unless the settings are the top state, and each call on it is then skipped.
    /// </summary>
    static SettingsState? Menu => GameAppState.ActiveSubFsm?.TopState as SettingsState;

    public override void Shutdown()
    {
        base.Shutdown();
        // OnSetRoot may not have found the slider, or may not have run; there is nothing to
        // unsubscribe then.
        if (m_InterfaceMargin == null) return;
        m_InterfaceMargin.OnPointerDownEvent -= InterfaceMarginDown;
        m_InterfaceMargin.OnPointerUpEvent -= InterfaceMarginUp;
    }

    public override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        string name = toggle.Name;
        if (name.Contains("Vibration"))
        {
            // Saved the other way round: the toggle on means NoVibration false. It is stored
            // before the vibration below, which therefore already meets the new setting.
            MainSave.NoVibration = !onOff;
            VibrationManager.Vibrate();
            Report(ESettingInfo.Vibration_Changed);
        }
        else if (name.Contains("GameplayInputInverted"))
        {
            TQLog.Info($"Settings GameplayInputInverted {onOff}");
            MainSave.GameplayInputInverted = onOff;
            // Reads the setting from the save, so it has to follow the assignment.
            Mirror();
            Menu?.PlayImposterAnimation(mirrored: false);
            // A toggle has no release that could end the preview, so a delay of 1.5 seconds does
            // it. The menu is looked up again when the time is over, so nothing happens if the
            // player has left the settings by then.
            CoroutineManager.DelayRealtime(c_PictureTime, static () => Menu?.PlayImposterAnimation(mirrored: true));
            Report(ESettingInfo.InputInverted_Changed);
        }
        else if (name.Contains("GameplayHoldToFire"))
        {
            TQLog.Info($"Settings GameplayHoldToFire {onOff}");
            MainSave.GameplayHoldToFire = onOff;
            Report(ESettingInfo.HoldToFire_Changed);
        }
        else if (name.Contains("GameplayJoystickButton"))
        {
            TQLog.Info($"Settings GameplayJoystickButton {onOff}");
            MainSave.GameplayJoystickButton = onOff;
            Report(ESettingInfo.JoystickInvoker_Changed);
        }
        else if (name.Contains("GPS")) MainSave.FreezeGPS = !onOff;
        else return false;
        return true;
    }

    public override bool OnUISlider(Slider slider, float value)
    {
        if (base.OnUISlider(slider, value)) return true;
        if (!slider.Name.Contains("InterfaceMarginSlider")) return false;
        // Stored before the preview and the match interface are told, as neither call is given the
        // value.
        MainSave.GameplayInterfaceMargin = value;
        Menu?.SetImposterMarginPBInterface();
        // Applies the margin at once if there is a game interface; otherwise it is just saved.
        PawBrawlGameUI.Instance.Live()?.SetInterfaceMargin();
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindComponent(out m_VibrateToggle, "VibrationToggle");
        FindComponent(out m_GameplayInputInvertedToggle, "GameplayInputInvertedToggle");
        FindComponent(out m_GameplayJoystickButtonToggle, "GameplayJoystickButtonToggle");
        FindComponent(out m_GameplayHoldToFireToggle, "GameplayHoldToFireToggle");
        FindComponent(out m_ScrollRect, "PBScrollView");
        // Without a device that can vibrate the whole row is hidden, not merely the toggle.
        FindGameObject(out _, "VibrationToggleWithText", setActive: VibrationManager.Device != null);
        // Set silently, here and below: showing a saved value must not run OnUIToggle, which would
        // store it again and report a change that nobody made.
        m_VibrateToggle.Live()?.SetSilently(!MainSave.NoVibration);
        m_GameplayInputInvertedToggle.Live()?.SetSilently(MainSave.GameplayInputInverted);
        m_GameplayHoldToFireToggle.Live()?.SetSilently(MainSave.GameplayHoldToFire);
        m_GameplayJoystickButtonToggle.Live()?.SetSilently(MainSave.GameplayJoystickButton);
        // Applies the saved hand to the layout as well, since the silent toggles above do not.
        Mirror();
        // The subscriptions need the slider, so this lookup comes last and a layout without it
        // loses nothing else.
        if (!FindComponent(out m_InterfaceMargin, "InterfaceMarginSlider")) return;
        m_InterfaceMargin.SetSilently(MainSave.GameplayInterfaceMargin);
        m_InterfaceMargin.OnPointerDownEvent += InterfaceMarginDown;
        m_InterfaceMargin.OnPointerUpEvent += InterfaceMarginUp;
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        // Puts the list at (0, 1) each time the tab is chosen, one frame later. The view may be
        // gone by then, which is why it is tested inside the callback.
        CoroutineManager.DelayOneFrame(() => { if (m_ScrollRect != null) m_ScrollRect.NormalizedPosition = System.Numerics.Vector2.UnitY; });
    }

    /// <summary>The controls of a running match know best: a row of keys has no hands.</summary>
    static void Mirror()
    {
        // With live controls the whole decision is left to them. Otherwise the layout group
        // "GameInput" is inverted or reset by the saved setting; the reset is needed to undo an
        // earlier inversion.
        if (PawBrawlUI.Instance.Live() is { } controls) controls.RefreshLayout();
        else if (MainSave.GameplayInputInverted) UIInverser.Inverse(c_GameInput);
        else UIInverser.Reset(c_GameInput);
    }

    static void InterfaceMarginDown(PointerEvent e) => Menu?.PlayImposterAnimation(mirrored: false);
    static void InterfaceMarginUp(PointerEvent e) => Menu?.PlayImposterAnimation(mirrored: true);
    static void Report(ESettingInfo what) => AmplitudeAnalytics.Instance.LogSettingInfo(what);
}
