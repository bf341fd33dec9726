using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.Matching;

/// <summary>What the player brings into the match, a tab for each thing.</summary>
public sealed partial class MainMenuLobbyMatchingMenuState
{
    const string c_Weapon = "Weapon", c_Ultimate = "Ultimate", c_Buddy = "Buddy";

    /// <summary>Units by which the team makes room for what it brings.</summary>
    const float c_Aside = 1.85f;

    /// <summary>The first of the buddies.</summary>
    const int c_FirstTab = 2;

    TabsRenderer? m_TabsRdr;
    FriendlyID? m_Weapon, m_Ultimate;
    BuddySlot?[] m_BuddiesTeam = [];

    void ShowLoadout()
    {
        var equipment = FashionGameDataManager.Instance.FashionData?.Equipment;
        (m_Weapon, m_Ultimate) = (FriendlyID.Get(equipment?.IDWeapon), FriendlyID.Get(equipment?.IDUltimate));
        m_BuddiesTeam = BuddiesGameTeamDataManager.Instance.BuddiesTeam?.BuddiesSlot ?? [];
        if (MainMenuLobbyMenuState.Lent.Live() is { } stage) stage.Aside = c_Aside;
        else m_GuiPrefab!.Find("Backdrop")?.SetActive(true);
        if (m_GuiPrefab!.Find("TabsArea") is not { } area) return;
        area.SetActive(true);
        m_TabsRdr = AddStateRenderer<TabsRenderer>(area);
        m_TabsRdr.RegisterTabs(CreateContent, c_FirstTab, ShowIcon);
    }

    TabsContentRenderer? CreateContent(SceneObject panel)
    {
        if (panel.Name is c_Weapon or c_Ultimate)
        {
            var equipment = m_TabsRdr!.AddContent<EquipmentInfosPanelContentTabRenderer>(panel);
            if (panel.Name == c_Weapon) equipment.InitializeContent(m_Weapon, EPanelType.Weapon);
            else equipment.InitializeContent(m_Ultimate, EPanelType.Ultimate);
            return equipment;
        }
        if (!panel.Name.StartsWith(c_Buddy)) return null;
        var buddy = m_TabsRdr!.AddContent<BuddyInfosPanelContentTabRenderer>(panel);
        buddy.InitializeContent(FriendlyID.Get(SlotOf(panel)?.IDBuddy), FriendlyID.Get(SlotOf(panel)?.IDSkin));
        return buddy;
    }

    void ShowIcon(SceneObject tab)
    {
        var picture = tab.Name switch
        {
            c_Weapon => MainLobbyHelper.GetInventoryItemSprite(m_Weapon),
            c_Ultimate => MainLobbyHelper.GetInventoryItemSprite(m_Ultimate),
            _ => SlotOf(tab) is { IDBuddy: { } buddy } slot ? BuddyResourcesHelper.GetBuddyZoomed(buddy, slot.IDSkin) : null,
        };
        if (picture == null) return;
        foreach (string name in (ReadOnlySpan<string>)["Icon", "IconActive"])
            if (tab.Find(name)?.Get<Image>() is { } icon) icon.Sprite = picture;
    }

    /// <summary>Buddy1 is the first.</summary>
    BuddySlot? SlotOf(SceneObject place) => int.TryParse(place.Name.AsSpan(c_Buddy.Length), out int number) ? m_BuddiesTeam.ElementAtOrDefault(number - 1) : null;
}
