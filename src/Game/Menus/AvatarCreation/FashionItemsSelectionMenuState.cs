/*
 * Shows the player's clothes in a tabbed list, built when the prefab has loaded. It does not
 * override OnNextButtonClicked, so the player may go on without choosing anything.
 */
using PawBrawl.App.Flow;
using PawBrawl.Menus.Wardrobe;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>All clothes that the player has, by part of the body.</summary>
[StateOf<AvatarCreationMenuState>]
public sealed class FashionItemsSelectionMenuState() : BaseAvatarCreationMenuState(EPBAppState.FashionItemsSelectionMenu)
{
    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        // Without this node the screen opens with no list, and next still works.
        if (m_GuiPrefab!.Find("FashionTabTabContent") is not { } root) return;
        var fashion = AddStateRenderer<FashionItemsSelectionRenderer>(root);
        fashion.Init(Fsm!);
        fashion.Open();
    }
}
