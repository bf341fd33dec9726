/*
 * Shows and hides a background and a message together as the adventure's events ask, and starts
 * with both hidden.
 */
using PawBrawl.App.MetaGames;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>The road waits: what brings the next steps, and the way there.</summary>
public sealed class VivuvevIvovaruvaNextStepOverlay : TQBehaviour
{
    SceneObject m_BlackOverlay = null!, m_NextStepMessageContainer = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_BlackOverlay, "Background", setActive: false);
        FindGameObject(out m_NextStepMessageContainer, "NextStepMessageContainer", setActive: false);
        // The events belong to a type and outlive this object, so each handler added here needs
        // its counterpart in OnDestroyed.
        VivuvevIvovaruvaEventHandlers.OnShowBuddyAdventureNextStepsOverlayEvent += Show;
        VivuvevIvovaruvaEventHandlers.OnHideBuddyAdventureNextStepsOverlayEvent += Hide;
    }

    protected override void OnDestroyed()
    {
        VivuvevIvovaruvaEventHandlers.OnShowBuddyAdventureNextStepsOverlayEvent -= Show;
        VivuvevIvovaruvaEventHandlers.OnHideBuddyAdventureNextStepsOverlayEvent -= Hide;
        base.OnDestroyed();
    }

    /// <summary>
    /// Both objects are switched on before the animations are started. Showing twice changes
    /// nothing about them but starts the message's animations again.
    /// </summary>
    void Show()
    {
        m_BlackOverlay.Live()?.SetActive(true);
        m_NextStepMessageContainer.Live()?.SetActive(true);
        AnimActivator.PlayAnimations(m_NextStepMessageContainer.Live(), "");
    }

    void Hide()
    {
        m_BlackOverlay.Live()?.SetActive(false);
        m_NextStepMessageContainer.Live()?.SetActive(false);
    }
}
