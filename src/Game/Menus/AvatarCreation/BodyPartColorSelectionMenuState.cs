using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Menus.Wardrobe;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>Colours for one part of the avatar, worn at once.</summary>
[StateOf<AvatarCreationMenuState>]
public sealed class BodyPartColorSelectionMenuState() : BaseAvatarCreationMenuState(EPBAppState.BodyPartColorSelectionMenu)
{
    EAvatarSkinBodyPart m_BodyPart;
    SkinData? m_SkinData;

    public void SetBodyPart(EAvatarSkinBodyPart part) => m_BodyPart = part;

    public override void Enter()
    {
        m_SkinData = FashionGameDataManager.Instance.GetAvatarSkin()?.SkinItems.GetValueOrDefault(m_BodyPart);
        base.Enter();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_GuiPrefab!.Find("ColorCardListRenderer") is { } root) GenerateColorCardListRenderer(root);
    }

    void GenerateColorCardListRenderer(SceneObject root)
    {
        if (m_SkinData is not { } piece || SkinColors.GetColors(piece.BodyPart) is not { } colors) return;
        var list = AddStateRenderer<ColorCardListRenderer>(root);
        list.OnCardSelectionChanged += (card, isSelected) =>
        {
            if (isSelected && card is ColorCard) piece.Color = card.Data;
        };
        list.Initialize([.. colors], piece.Color is { } chosen ? [chosen] : [], mode: ESelectionMode.Unique);
    }
}
