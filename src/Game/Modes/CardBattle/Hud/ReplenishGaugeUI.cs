/*
 * Shows how close the player is to new cards, and unlocks the button for them. The gauge has two
 * states, filling and full, and ShowFull is the one place that switches between them. OnFull
 * enters the full state, and only a meter of 0 or less leaves it; other changes just move the
 * slider.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>Fills until new cards can be drawn; a card that is dropped on it helps.</summary>
public sealed class ReplenishGaugeUI : TQBehaviour
{
    const string c_Replenishing = "OnReplenishing", c_Replenished = "OnReplenished";

    Slider m_ReplenishGaugeSlider = null!;
    Button m_ResetButton = null!;
    BattlePlayerData? m_PlayerData;

    [NotSetting]
    public BattlePlayerData? PlayerData
    {
        get => m_PlayerData;
        set
        {
            // The same player again would only redraw the gauge, so nothing is done.
            if (m_PlayerData == value) return;
            if (m_PlayerData != null)
            {
                m_PlayerData.OnReplenishMeterChanged -= OnChanged;
                m_PlayerData.OnReplenishMeterFull -= OnFull;
            }
            m_PlayerData = value;
            if (value == null) return;
            value.OnReplenishMeterChanged += OnChanged;
            value.OnReplenishMeterFull += OnFull;
            // Draws the present meter, since the event only tells of later changes.
            OnChanged(value, value.ReplenishMeter);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_ReplenishGaugeSlider, "FillArea");
        FindComponent(out m_ResetButton, "ResetButton");
        ShowFull(false);
    }

    protected override void OnDestroyed()
    {
        PlayerData = null;
        base.OnDestroyed();
    }

    void OnChanged(BattlePlayerData player, float meter)
    {
        if (meter <= 0) ShowFull(false);
        if (m_ReplenishGaugeSlider != null) m_ReplenishGaugeSlider.Value = meter;
    }

    void OnFull(BattlePlayerData player)
    {
        ShowFull(true);
        // The full state has its own animation, so the slider is emptied for the next round.
        if (m_ReplenishGaugeSlider != null) m_ReplenishGaugeSlider.Value = 0;
    }

    void ShowFull(bool full)
    {
        // The two animations are counterparts: exactly one of them is played mirrored, whichever
        // the state.
        AnimActivator.PlayAnimations(Object, c_Replenished, mirrored: !full);
        AnimActivator.PlayAnimations(Object, c_Replenishing, mirrored: full);
        if (m_ResetButton != null) m_ResetButton.Interactable = full;
    }
}
