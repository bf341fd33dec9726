/*
 * Turns the bar's toggles into routines that unwind the active state machine down to the overworld
 * and, for party and settings, push a menu on top. OnUIToggle lets the renderers answer first,
 * then StepsFor picks the routine by the toggle's name. GoHome stops at the state that OnStart
 * stores, and does nothing before that.
 */
using System.Collections;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Panels;

/// <summary>The bar at the bottom of the overworld: home, party and settings. Home closes all menus above it, one by one.</summary>
public sealed class MainControlPanel : BaseUI
{
    object? m_ResumeState;

    public IEnumerator GoHome()
    {
        if (m_ResumeState == null || GameAppState.ActiveSubFsm is not { } fsm) yield break;
        foreach (var state in fsm.GetStates())
        {
            if (Equals(state.Reference, m_ResumeState)) yield break;
            if (state is not GenericAppState menu)
            {
                state.EndState();
                continue;
            }
            bool isClosed = false;
            menu.CloseWithAnim(() => isClosed = true);
            // Also ends when the state has stopped running, so a menu closed by other means
            // doesn't hold up the routine.
            yield return Wait.Until(() => isClosed || !fsm.IsStateRunning(state.Reference));
        }
    }

    public IEnumerator OpenMenu(EAppState menu)
    {
        if (GameAppState.ActiveSubFsm is not { } fsm || Equals(fsm.TopStateReference, menu)) yield break;
        yield return GoHome();
        fsm.SetState(menu, FSM.EStack.Push);
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_ResumeState = EGameScene.Overworld;
    }

    /// <summary>What one of them opened is closed when they are seen again.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        foreach (var toggle in Object.GetAll<Toggle>()) toggle.SetSilently(false);
    }

    protected override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        // Switching off builds the steps too, but an iterator runs none of its code until it is
        // started.
        if (StepsFor(toggle.Name) is not { } steps) return false;
        if (onOff) StartRoutine(steps);
        return true;
    }

    /// <summary>
    /// The first match counts: "PartyMenu" would open the party, as "Party" is tested before
    /// "Menu".
    /// </summary>
    IEnumerator? StepsFor(string name) =>
        name.Contains("Home") ? GoHome()
        : name.Contains("Party") ? OpenMenu(EAppState.PartyMenu)
        : name.Contains("Items") || name.Contains("Land") || name.Contains("Social") ? GoHome()
        : name.Contains("Menu") ? OpenMenu(EAppState.Settings) : null;
}
