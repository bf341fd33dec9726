using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Collection;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.CardBattle.Menus;

namespace PawBrawl.Modes.ActionWorld.Bag;

/// <summary>All buddies. The one that is chosen when the bag closes walks with the player.</summary>
public sealed class InventoryBuddiesContentTabRenderer : TabsContentRenderer
{
    BuddiesListRenderer? m_RenderList;
    VoduzBuddies? m_VoduzBuddies;
    string? m_PreviousID;

    public override void Shutdown()
    {
        if (m_RenderList?.SelectedCards is [var chosen, ..] && chosen.ID != m_PreviousID) m_VoduzBuddies.Live()?.SwitchBuddy(chosen.ID);
        base.Shutdown();
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_VoduzBuddies = VoduzManager.Player.Live()?.VoduzBuddies;
        m_RenderList = AddStateRenderer<BuddiesListRenderer>(Root);
        var active = m_VoduzBuddies.Live()?.ActiveBuddyData;
        m_PreviousID = active?.ID;
        m_RenderList.Initialize(DataManager.MyPlayerBuddies, active is { } walking ? [walking] : [], mode: ESelectionMode.Unique);
    }
}
