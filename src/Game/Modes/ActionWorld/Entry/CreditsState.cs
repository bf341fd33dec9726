/*
 * Shows the credits and scrolls them down by a timer. OnPrefabLoaded finds the scroll view and
 * sets a short delay, FrontUpdate counts it down and starts the timer, and the timer drives
 * SetAutoScrollValue. A touch or the wheel ends the delay or the timer for good. What to show and
 * which state to return to come in through the exchange values, which the close button sets back.
 */
using PawBrawl.App.Flow;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Settings;
using PawBrawl.Services.Input;

namespace PawBrawl.Modes.ActionWorld.Entry;

/// <summary>The credits of the old menus, which pass by themselves until somebody touches them.</summary>
[StateOf<GameAppState>]
public sealed class CreditsState : WorldMenuState
{
    const float c_Begins = 0.7f, c_SecondsAUnit = 0.014f;

    ScrollView m_ScrollRect = null!;
    Area m_Content = null!;
    TQTimer? m_AutoScroll;

    /// <summary>Below zero nothing waits to begin.</summary>
    float m_TimeBeforeAutoScroll = -1;

    public CreditsState() : base(EAppState.Credits, "") => m_SortingLayer = UI.Layout.ECanvasSortingLayer.ImportantUI;

    /// <summary>Only its button leads away.</summary>
    public override bool CanMoveTo(FSMState? nextState) => EGameState.Unloading.Equals(nextState?.Reference);

    public override void Exit()
    {
        base.Exit();
        RemoveTQComponent(ref m_AutoScroll);
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        // The delay is lowered only while it is not below zero, so the timer starts once, on the
        // frame that crosses it.
        if (m_TimeBeforeAutoScroll < 0 || (m_TimeBeforeAutoScroll -= World.Clock.Delta) >= 0 || m_Content == null) return;
        // Longer credits take longer at the same mean speed: a height of 1000 gives 14 seconds.
        m_AutoScroll?.StartTimer(m_Content.Height * c_SecondsAUnit, ETimerStyle.Linear, growValue: true);
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (!FindComponent<CreditsUI>(out var credits, "CreditsUI")) return;
        credits.PartnersOnly = ReadValue(EStateExchange.CreditsPartnersOnly, false);
        if (!FindComponent(out m_ScrollRect, "Scroll View", setActive: true) || !FindComponent(out m_Content, "Content", setActive: true)) return;
        m_AutoScroll = AddTQComponent<TQTimer>();
        (m_AutoScroll.CallOnEndAtShutdown, m_AutoScroll.SetValue) = (false, SetAutoScrollValue);
        m_TimeBeforeAutoScroll = c_Begins;
        m_ScrollRect.Changed += _ => OnScrollRectValueChanged();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("Close")) return false;
        // Count stands for no state to return to. It is written back afterwards, so that an old
        // value does not lead the next visit astray.
        if (ReadValue(EStateExchange.PreCreditsState, EAppState.Count) is var before and not EAppState.Count) Fsm!.SetState(before);
        WriteValue(EStateExchange.PreCreditsState, EAppState.Count);
        WriteValue(EStateExchange.CreditsPartnersOnly, false);
        CloseWithAnim();
        return true;
    }

    void SetAutoScrollValue(float part)
    {
        part = Math.Clamp(part, 0, 1);
        // Eases in and out, from 1 at the top to 0 at the bottom: a part of 0.25 gives about 0.84,
        // and 0.5 gives 0.5.
        if (m_ScrollRect != null) m_ScrollRect.NormalizedPosition = m_ScrollRect.NormalizedPosition with { Y = 1 - part * part * (3 - 2 * part) };
    }

    /// <summary>Whoever scrolls himself goes on alone.</summary>
    void OnScrollRectValueChanged()
    {
        // Only a single finger or a turned wheel counts as the player's scrolling, and only while
        // the delay or the timer still runs.
        if (Uninput.TouchCount != 1 && Uninput.Roll == 0 || m_TimeBeforeAutoScroll < 0 && m_AutoScroll is not { TQActive: true }) return;
        m_TimeBeforeAutoScroll = -1;
        if (m_AutoScroll is { TQActive: true }) m_AutoScroll.StopTimer(callOnEnd: true);
    }
}
