using PawBrawl.App.Flow;
using PawBrawl.Menus.Wardrobe;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>Whole outfits, for whoever does not want to choose piece by piece.</summary>
[StateOf<AvatarCreationMenuState>]
public sealed class AttireSelectionMenuState() : BaseAvatarCreationMenuState(EPBAppState.AttireSelectionMenu)
{
    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_GuiPrefab!.Find("AttireCardList") is { } root) AddStateRenderer<AttireContentTabRenderer>(root).Init();
    }
}
