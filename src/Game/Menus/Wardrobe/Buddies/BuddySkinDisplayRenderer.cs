/*
 * Shows the buddy wearing the chosen skin, with its name, its rarity and the buttons that fit.
 * Init sets the buddy, OnBuddySkinChanged takes each new choice, and Refresh works out the base
 * class's flags again before UpdateButtons shows or hides the buttons. Call Refresh also when the
 * team data or the inventory has changed, since the flags are not updated by themselves.
 */
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Match.Screens;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>The buddy in the look that was picked. Only one of the team can keep it.</summary>
public sealed class BuddySkinDisplayRenderer : StageDisplayRenderer<BuddySkinCatalogItemData>
{
    FriendlyID? m_Buddy;
    BuddyRenderer? m_BuddyRdr;
    SceneObject? m_Advice;

    protected override string EquippedTextId => "Ui_Worn";

    static BuddiesGameTeamDataManager Team => BuddiesGameTeamDataManager.Instance;

    bool IsInTeam => m_Buddy != null && Team.IsBuddyAlreadyInTeam(m_Buddy);

    public void Init(FriendlyID buddy)
    {
        m_Buddy = buddy;
        m_BuddyRdr?.GenerateBuddy(buddy);
    }

    /// <param name="skin">None for the buddy's own look.</param>
    public void OnBuddySkinChanged(BuddySkinCatalogItemData? skin, string? skinName, EItemRarity rarity)
    {
        m_CurrentSelectedItem = skin;
        m_BuddyRdr?.UpdateSkin(skin?.FriendlyID?.ToString());
        // The own look has no skin name, so the buddy's name stands in for it.
        ShowItem(skin, skinName ?? Localization.NameOf(m_Buddy?.ToString()));
        ShowRarity(rarity);
        Refresh();
    }

    public void Refresh()
    {
        if (m_Buddy == null) return;
        // No skin means the buddy's own look, which is always owned and, two lines below, never
        // for sale. A real skin counts as owned only if an inventory manager is there and has it.
        m_IsOwned = m_CurrentSelectedItem == null || ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(m_CurrentSelectedItem.FriendlyID) == true;
        m_IsEquiped = Team.IsSkinEquiped(m_Buddy, m_CurrentSelectedItem?.FriendlyID);
        m_IsInShop = m_CurrentSelectedItem != null;
        UpdateButtons();
    }

    /// <summary>It likes what it wears now.</summary>
    public void Rejoice() => m_BuddyRdr?.PlayAnimation(BuddyRenderer.EAnimType.Victory);

    public override void EnableNoSelectionMode(bool enable)
    {
        base.EnableNoSelectionMode(enable);
        m_EquipBtn.Live()?.Object.SetActive(!enable && m_IsOwned && IsInTeam);
    }

    protected override void UpdateButtons()
    {
        base.UpdateButtons();
        // Set after the base call so that this rule has the last word. An owned skin shows the
        // equip button if the buddy is in the team and the advice if it is not; a skin that is not
        // owned shows neither.
        m_EquipBtn.Live()?.Object.SetActive(!m_IsNothingChosen && m_IsOwned && IsInTeam);
        m_Advice.Live()?.SetActive(m_IsOwned && !IsInTeam);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (Root!.Find("Buddy") is { } place) m_BuddyRdr = AddStateRenderer<BuddyRenderer>(place);
        m_Advice = Root.Find("Description");
    }
}
