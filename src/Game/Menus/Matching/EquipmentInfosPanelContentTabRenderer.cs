using PawBrawl.App.Cameras;
using PawBrawl.App.Items;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Menus.Wardrobe;
using PawBrawl.Online.Session;
using PawBrawl.UI.Effects;

namespace PawBrawl.Menus.Matching;

public enum EPanelType { Weapon, Ultimate }

/// <summary>The weapon or the ultimate that the player brings.</summary>
public sealed class EquipmentInfosPanelContentTabRenderer : TabsContentRenderer
{
    const string c_WeaponPath = "InLobby/{0}";
    const float c_DissolveTime = 0.5f;

    Text? m_TitleText, m_DescriptionText;
    ScreenUIToWorld? m_Suitw;
    SceneObject? m_Weapon;
    UltimateVideoPlayerRenderer? m_UltimateVideoRenderer;

    public void InitializeContent(FriendlyID? item, EPanelType panel)
    {
        if (item == null) return;
        if (ClientPlayFabManager.CatalogItemManager?.GetItemByFriendlyID(item.ToString()) is { } found)
        {
            if (m_TitleText != null) m_TitleText.Value = found.ItemName?.GetLocalizedText() ?? "";
            if (m_DescriptionText != null) m_DescriptionText.Value = found.Description?.GetLocalizedText() ?? "";
        }
        if (panel == EPanelType.Weapon)
        {
            Root!.Find("ItemPicture")?.Get<InventoryItemIcon>()?.SetItem(item);
            ShowWeapon(item);
        }
        else if (Root!.Find("BasePreviewVideo") is { } place)
        {
            m_UltimateVideoRenderer = AddStateRenderer<UltimateVideoPlayerRenderer>(place);
            m_UltimateVideoRenderer.UltimateID = item;
        }
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_TitleText, m_DescriptionText) = (Root!.Find("Title")?.Get<Text>(), Root.Find("DescriptionText")?.Get<Text>());
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        if (m_Weapon != null) Appear();
        else m_UltimateVideoRenderer?.UpdateVideo();
    }

    protected override void OnContentUnselected()
    {
        base.OnContentUnselected();
        m_Weapon.Live()?.SetActive(false);
    }

    void ShowWeapon(FriendlyID weapon)
    {
        m_Suitw = Root!.Find("ScreenUIToWorld")?.GetOrAdd<ScreenUIToWorld>();
        if (m_Suitw == null) return;
        if (AssetLoader.LoadAsset<SceneObject>(EBundle.Weapons, string.Format(c_WeaponPath, weapon)) is not { } template) return;
        m_Weapon = m_Suitw.CreateGameObject(template, addDissolveEffect: true);
        m_Weapon.Live()?.SetActive(false);
        MeshRendererManager.Instance.RenderGameObjectByRenderTexture(m_Weapon);
    }

    void Appear()
    {
        if (m_Weapon == null) return;
        m_Weapon.SetActive(true);
        DissolveEffect.Play(m_Weapon, c_DissolveTime);
    }
}
