/*
 * Builds the wardrobe page for clothes and turns a picked card into a change of the worn avatar
 * skin. The base class asks IsElementAllowed about each body part and calls CreateRendererHandler
 * for the panels that pass. The content made there is entered in m_DictRdrToKey, where
 * OnTabChanged finds the body part to announce.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>What the player has to wear, a tab for each part of the body for which he has something. A press puts it on.</summary>
public sealed class FashionItemsSelectionRenderer : FashionTabTabContentRenderer<EAvatarSkinBodyPart>
{
    public event Action<EAvatarSkinBodyPart>? BodyPartChanged;

    /// <summary>
    /// Lets through Hair and the range from UpperBody up to, but not including, Count; any other
    /// part gets no tab even if it has skins.
    /// </summary>
    public static bool IsBodyPartAllowed(EAvatarSkinBodyPart part) => part is EAvatarSkinBodyPart.Hair or (>= EAvatarSkinBodyPart.UpperBody and < EAvatarSkinBodyPart.Count);

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_TitleKeyID = "Fashion";
    }

    protected override bool IsElementAllowed(EAvatarSkinBodyPart part) => IsBodyPartAllowed(part) && AvatarSkinConfigData.GetSkins(part).Count > 0;
    protected override Sprite? GetIcon(EAvatarSkinBodyPart part) => MainLobbyHelper.GetSkinBodyPartIcon(part);

    protected override TabsContentRenderer CreateRendererHandler(SceneObject panel, EAvatarSkinBodyPart part)
    {
        var content = m_Tabs!.AddContent<PBSkinPartsTabContentRenderer>(panel);
        content.OnSkinPartCardSelectionChanged += static (card, _) =>
        {
            var worn = FashionGameDataManager.Instance.GetAvatarSkin();
            if (card.IsDefault) worn?.RemoveBodyPart(((AvatarSkinCatalogItemData)card.Data).BodyPart);
            else if (card is { OwnerShip: not EOwnerShip.LOCKED, Data: AvatarSkinCatalogItemData item }) worn?.SetSkinItem(new(item.BodyPart, item.FriendlyID, worn.SkinItems.GetValueOrDefault(item.BodyPart)?.Color ?? SkinColors.GetDefaultColor(item.BodyPart)), updateSkin: true);
        };
        content.Init(part);
        content.ApplyFilter(EItemFilter.Owned);
        // Without this entry a change to the tab would neither set the title nor raise
        // BodyPartChanged.
        m_DictRdrToKey[content] = part;
        return content;
    }

    protected override void OnTabChanged(TabsContentRenderer content)
    {
        base.OnTabChanged(content);
        if (m_DictRdrToKey.TryGetValue(content, out var part)) BodyPartChanged?.Invoke(part);
    }
}
