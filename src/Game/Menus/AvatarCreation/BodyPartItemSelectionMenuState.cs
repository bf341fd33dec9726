using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Menus.Wardrobe;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>Shapes for one part of the avatar, worn at once in the colour that part has.</summary>
[StateOf<AvatarCreationMenuState>]
public sealed class BodyPartItemSelectionMenuState() : BaseAvatarCreationMenuState(EPBAppState.BodyPartItemSelectionMenu)
{
    EAvatarSkinBodyPart m_BodyPart;
    Color? m_Color;

    public void SetBodyPart(EAvatarSkinBodyPart part) => m_BodyPart = part;

    public override void Enter()
    {
        Init();
        base.Enter();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_GuiPrefab!.Find("BodyPartTabs") is { } root) GenerateBodyPartRenderer(root);
    }

    void Init()
    {
        if (FashionGameDataManager.Instance.GetAvatarSkin()?.SkinItems.GetValueOrDefault(m_BodyPart) is { } piece) m_Color = piece.Color ?? SkinColors.GetDefaultColor(m_BodyPart);
    }

    void GenerateBodyPartRenderer(SceneObject root)
    {
        var items = AddStateRenderer<PBSkinPartsTabContentRenderer>(root);
        items.OnSkinPartCardSelectionChanged += OnSkinPartCardSelectionChanged;
        items.Init(m_BodyPart);
        // Nobody can buy anything yet.
        items.ApplyFilter(EItemFilter.Owned);
        items.Open();
    }

    void OnSkinPartCardSelectionChanged(BaseCatalogItemCardRenderer card, EAvatarSkinBodyPart part)
    {
        if (card.Data is AvatarSkinCatalogItemData item) FashionGameDataManager.Instance.GetAvatarSkin()?.SetSkinItem(new(item.BodyPart, item.FriendlyID, m_Color), updateSkin: true);
    }
}
