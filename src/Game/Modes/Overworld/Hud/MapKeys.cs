using PawBrawl.App.Flow;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;

namespace PawBrawl.Modes.Overworld.Hud;

/// <summary>
/// Keys and pad on the map, where they fly and so cannot go from button to button: Return or A explores, Escape or B leads back.
/// A menu over the map has them for itself.
/// </summary>
public sealed class MapKeys : TQBehaviour
{
    /// <summary>Looks for a land while it is on.</summary>
    [Setting] string m_Explore = "ActionWorldToggle";

    Toggle? m_Toggle;
    bool m_HasKeys;

    protected override void OnStart()
    {
        base.OnStart();
        if (FindComponent<Toggle>(out var toggle, m_Explore)) m_Toggle = toggle;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        bool hadKeys = m_HasKeys;
        TakeKeys(GameAppState.ActiveSubFsm?.TopState is OverworldPlayState { IsTopStateInHierarchy: true });
        // What has just closed a menu is not meant for the map.
        if (!hadKeys || !m_HasKeys || m_Toggle == null || !m_Toggle.Object.ActiveInHierarchy) return;
        if (!m_Toggle.IsOn && (GamepadController.GetButtonDown(EKey.Return) || GamepadController.GetButtonDown(EKey.JoystickButton0))) m_Toggle.IsOn = true;
        if (!GamepadController.GetButtonDown(EKey.Escape) && !GamepadController.GetButtonDown(EKey.JoystickButton0 + (int)EPadButton.East)) return;
        if (m_Toggle.IsOn) m_Toggle.IsOn = false;
        else Get<OverworldGameUI>()?.SimulateButtonPress("HomeButton");
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        TakeKeys(false);
    }

    void TakeKeys(bool takes)
    {
        if (takes == m_HasKeys) return;
        m_HasKeys = takes;
        if (UserInterface.Current is { } ui) ui.Focus.IsOff = takes;
    }
}
