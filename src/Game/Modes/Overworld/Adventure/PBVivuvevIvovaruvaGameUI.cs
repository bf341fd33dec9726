/*
 * Shows or hides the back button as animation events ask, and has the running game manager reload
 * the scene when new advancement data arrives, listening from OnCreate until OnDestroyed.
 */
using PawBrawl.App.MetaGames;
using PawBrawl.App.Scenes;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>The interface of the buddies' adventure.</summary>
public sealed class PBVivuvevIvovaruvaGameUI : PBMetaGameUI
{
    SceneObject m_BackBtn = null!;

    /// <summary>Nobody leaves while the figure walks.</summary>
    public void ShowBackButton(bool isShow) => m_BackBtn.Live()?.SetActive(isShow);

    protected override void OnCreate()
    {
        base.OnCreate();
        // Starts hidden, so the button is there only once ShowBackButton has been called with
        // true.
        FindGameObject(out m_BackBtn, "BackGroup", setActive: false);
        VivuvevIvovaruvaEventHandlers.OnTriggerBuddyAdventureAnimationEvent += ShowBackButton;
        if (PBVivuvevIvovaruvaGameManager.Instance.Live() is { } adventure) adventure.OnVivuvevIvovaruvaAdvancementDataReceived += Reload;
    }

    protected override void OnDestroyed()
    {
        // The event belongs to a type, not to an instance, and would go on calling this screen
        // after its end.
        VivuvevIvovaruvaEventHandlers.OnTriggerBuddyAdventureAnimationEvent -= ShowBackButton;
        if (PBVivuvevIvovaruvaGameManager.Instance.Live() is { } adventure) adventure.OnVivuvevIvovaruvaAdvancementDataReceived -= Reload;
        base.OnDestroyed();
    }

    static void Reload(AdventureAdvancementData data) => GameManager.Instance.Live()?.OnReload();
}
