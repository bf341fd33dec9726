using PawBrawl.App.Flow;
using PawBrawl.Data.Skins;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>Choices for one part of the avatar, worn at once.</summary>
/// <param name="list">Where its template has them.</param>
public abstract class BodyPartSelectionMenuState(EPBAppState reference, string list) : BaseAvatarCreationMenuState(reference)
{
    protected EAvatarSkinBodyPart BodyPart { get; private set; }

    /// <summary>What the avatar had there when the screen opened.</summary>
    protected SkinData? Worn { get; private set; }

    /// <summary>Before it opens.</summary>
    public void SetBodyPart(EAvatarSkinBodyPart part) => BodyPart = part;

    public override void Enter()
    {
        Worn = FashionGameDataManager.Instance.GetAvatarSkin()?.SkinItems.GetValueOrDefault(BodyPart);
        base.Enter();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_GuiPrefab!.Find(list) is { } root) ShowChoices(root);
    }

    protected abstract void ShowChoices(SceneObject root);
}
