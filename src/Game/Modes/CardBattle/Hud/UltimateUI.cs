/*
 * Shows the team's ultimate meter as a ring and offers a toggle once it is ready. The team's
 * events lead in: OnMeterChanged fills the ring, OnReady unlocks the toggle, and a meter back at 0
 * locks it again. SetUltimateReady makes both changes of state. Others learn from
 * UltimateActivated whether the player has switched it on.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Teams;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>The team's ultimate: once it is full it can be switched on, for the next card of a buddy on the field.</summary>
public sealed class UltimateUI : TQBehaviour
{
    /// <summary>The gauge is half a ring.</summary>
    const float c_Full = 0.5f;

    Toggle? m_UltimateToggle;
    Image m_UltimateGaugeFillImage = null!;
    SceneObject? m_UltimateReady;
    TeamBattleData? m_TeamData;

    public bool UltimateActivated => m_UltimateToggle is { IsDestroyed: false, IsOn: true };

    [NotSetting]
    public TeamBattleData? TeamData
    {
        get => m_TeamData;
        set
        {
            // Only the subscriptions move over. The new team's meter is not read, so the ring
            // changes with its next event.
            if (m_TeamData != null)
            {
                m_TeamData.OnUltimateReady -= OnReady;
                m_TeamData.OnUltimateMeterChanged -= OnMeterChanged;
            }
            m_TeamData = value;
            if (value == null) return;
            value.OnUltimateReady += OnReady;
            value.OnUltimateMeterChanged += OnMeterChanged;
        }
    }

    /// <summary>As if it was pressed; nothing before it is ready.</summary>
    public void Switch()
    {
        if (m_UltimateToggle is { IsDestroyed: false, IsInteractable: true }) m_UltimateToggle.IsOn = !m_UltimateToggle.IsOn;
    }

    public void SetUltimateReady(bool ready)
    {
        AnimActivator.PlayAnimations(m_UltimateReady, "Ultimate", mirrored: !ready);
        if (m_UltimateToggle != null) m_UltimateToggle.Interactable = ready;
        // Becoming ready leaves the ring and the toggle's value alone. The rest is only for the
        // way back: an empty ring, and a toggle that does not stay on while it is locked.
        if (ready) return;
        if (m_UltimateGaugeFillImage != null) m_UltimateGaugeFillImage.FillAmount = 0;
        if (m_UltimateToggle != null) m_UltimateToggle.IsOn = false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_UltimateToggle = Get<Toggle>();
        if (m_UltimateToggle.IsValid("UltimateToggle")) m_UltimateToggle.Changed += static on => new SoundEvent(on ? EFmodEvent.Battle_Deck_OnUltimateEnabled1 : EFmodEvent.Battle_Deck_OnUltimateDisabled1).Play();
        FindGameObject(out m_UltimateReady, "UltimateReady");
        // Starts out locked and empty, whatever state the scene was saved in.
        if (FindComponent(out m_UltimateGaugeFillImage, "UltimateGaugeFill")) SetUltimateReady(false);
    }

    protected override void OnDestroyed()
    {
        TeamData = null;
        base.OnDestroyed();
    }

    void OnReady(TeamBattleData team)
    {
        new SoundEvent(EFmodEvent.Battle_Deck_OnUltimateReady1).Play();
        SetUltimateReady(true);
    }

    void OnMeterChanged(TeamBattleData team, float meter)
    {
        // A meter of 1 fills half the ring, and 0.5 a quarter.
        if (m_UltimateGaugeFillImage != null) m_UltimateGaugeFillImage.FillAmount = meter * c_Full;
        if (meter <= 0) SetUltimateReady(false);
    }
}
