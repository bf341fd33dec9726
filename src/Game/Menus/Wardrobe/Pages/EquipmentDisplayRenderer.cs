/*
 * Shows the text and buttons of a weapon or ultimate and lets the avatar present it.
 * InitializeEquipment sets the item and calls Refresh, which works out the equipped flag and then
 * updates the description and text; each loadout change runs Refresh again. The two sealed classes
 * extend UpdateDescription to reach the avatar, but only while shown. Each remembers the last id
 * it presented, so a refresh of the same item does not start the presentation anew.
 */
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>A weapon or an ultimate: what it does, and the avatar with it.</summary>
public abstract class EquipmentDisplayRenderer : StageDisplayRenderer<CatalogItemData>
{
    protected WardrobeAvatar? m_Avatar;
    Text? m_DescriptionText;
    SceneObject? m_DescriptionRoot;

    public void Init(WardrobeAvatar? avatar) => m_Avatar = avatar;

    /// <summary>
    /// Ownership comes from the caller and is not worked out again by Refresh.
    /// </summary>
    public void InitializeEquipment(CatalogItemData? item, bool isOwned)
    {
        (m_CurrentSelectedItem, m_IsOwned) = (item, isOwned);
        Refresh();
    }

    public void Refresh()
    {
        string id = m_CurrentSelectedItem?.FriendlyID?.ToString() ?? "";
        // Both slots are compared, so the same check serves weapons and ultimates. The length test
        // keeps a display without an item from matching a slot with an empty id.
        m_IsEquiped = id.Length > 0 && FashionGameDataManager.Instance.FashionData?.Equipment is { } equipment && (equipment.IDWeapon == id || equipment.IDUltimate == id);
        UpdateDescription();
        UpdateText();
    }

    /// <summary>The page is seen: the avatar shows the item, or what the player has.</summary>
    public abstract void SetShown(bool shown);

    public override void EnableNoSelectionMode(bool enable)
    {
        base.EnableNoSelectionMode(enable);
        m_DescriptionRoot.Live()?.SetActive(!enable);
    }

    public override void Shutdown()
    {
        base.Shutdown();
        // Undoes the subscription from OnSetRoot, so no loadout change reaches a display that is
        // shut down.
        if (FashionGameDataManager.IsInstanciated) FashionGameDataManager.Instance.OnLoadoutChanged -= Refresh;
    }

    protected virtual void UpdateDescription()
    {
        // Without an item the stage and buttons are left alone; only the text is emptied, by
        // UpdateText.
        if (m_CurrentSelectedItem == null) return;
        ShowItem(m_CurrentSelectedItem);
        UpdateButtons();
    }

    protected virtual void UpdateText()
    {
        if (m_DescriptionText != null) m_DescriptionText.Value = m_CurrentSelectedItem?.Description?.GetLocalizedText() ?? "";
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_DescriptionText, m_DescriptionRoot) = (Root!.Find("DescriptionText")?.Get<Text>(), Root.Find("Description"));
        FashionGameDataManager.Instance.OnLoadoutChanged += Refresh;
    }
}

/// <summary>The avatar holds it and strikes now and then.</summary>
public sealed class WeaponDisplayRenderer : EquipmentDisplayRenderer
{
    /// <summary>
    /// Id the avatar was last told to hold; null makes the next update hold the item again.
    /// </summary>
    FriendlyID? m_WeaponID;
    bool m_IsShown;

    public override void SetShown(bool shown)
    {
        m_IsShown = shown;
        // Forgotten on every change: hiding empties the avatar's hands, so the same weapon must be
        // given again when the page returns.
        m_WeaponID = null;
        if (shown) UpdateDescription();
        else m_Avatar?.Hold(null);
    }

    protected override void UpdateDescription()
    {
        base.UpdateDescription();
        // If the loadout changes while "A" is shown, Refresh comes here with "A" again and stops.
        // Picking "B" goes on.
        if (!m_IsShown || m_CurrentSelectedItem?.FriendlyID is not { } id || id == m_WeaponID) return;
        m_WeaponID = id;
        m_Avatar?.Hold(id.ToString());
    }
}

/// <summary>What it does surrounds the avatar.</summary>
public sealed class UltimateDisplayRenderer : EquipmentDisplayRenderer
{
    const string c_Effects = "PawBrawl/Ultimates/";

    /// <summary>
    /// Id of the effect last put round the avatar, cleared with each SetShown so that it is loaded
    /// again on return.
    /// </summary>
    FriendlyID? m_UltimateID;
    bool m_IsShown;

    public override void SetShown(bool shown)
    {
        m_IsShown = shown;
        m_UltimateID = null;
        if (shown) UpdateDescription();
        else m_Avatar?.Surround(null);
    }

    protected override void UpdateDescription()
    {
        base.UpdateDescription();
        if (!m_IsShown || m_CurrentSelectedItem?.FriendlyID is not { } id || id == m_UltimateID) return;
        m_UltimateID = id;
        // The asset path is the folder plus the item's id, and a missing effect is not logged as
        // an error. The id check above also spares loading it again on each refresh.
        m_Avatar?.Surround(AssetLoader.LoadAsset<SceneObject>(EBundle.UI, c_Effects + id, logError: false));
    }
}
