using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Screens;

/// <summary>What a player fights with, as pictures: three buddies, a weapon and an ultimate. Places that a panel lacks are left out.</summary>
public sealed class EquippedActionsPanelRenderer : StateRenderer
{
    SceneObject? m_SquaredAttackBuddyIcon, m_SquaredDefendBuddyIcon, m_SquaredHarvestBuddyIcon, m_WeaponIcon, m_UltimateIcon;

    public void SetBuddiesImage(FriendlyID? buddy1, string? skin1, FriendlyID? buddy2, string? skin2, FriendlyID? buddy3, string? skin3)
    {
        SetBuddyAvatarIconSprite(m_SquaredAttackBuddyIcon, buddy1, skin1);
        SetBuddyAvatarIconSprite(m_SquaredDefendBuddyIcon, buddy2, skin2);
        SetBuddyAvatarIconSprite(m_SquaredHarvestBuddyIcon, buddy3, skin3);
    }

    public void SetWeaponImage(FriendlyID? weapon) => SetIcon(m_WeaponIcon, "ActionIcon", weapon == null ? null : MainLobbyHelper.GetWeaponImage(weapon));
    public void SetUltimateImage(FriendlyID? ultimate) => SetIcon(m_UltimateIcon, "ActionIcon", ultimate == null ? null : MainLobbyHelper.GetUltimateImage(ultimate));

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_SquaredAttackBuddyIcon = Root!.Find("SquaredAttackBuddyIcon");
        m_SquaredDefendBuddyIcon = Root.Find("SquaredDefendBuddyIcon");
        m_SquaredHarvestBuddyIcon = Root.Find("SquaredHarvestBuddyIcon");
        m_WeaponIcon = Root.Find("WeaponIcon");
        m_UltimateIcon = Root.Find("UltimateIcon");
    }

    static void SetBuddyAvatarIconSprite(SceneObject? slot, FriendlyID? buddy, string? skin)
    {
        if (slot == null || buddy == null) return;
        SetIcon(slot, "BuddyImg", BuddyResourcesHelper.GetBuddyZoomed(buddy.ToString(), skin));
        if (slot.Find("Mask")?.Get<Image>() is { } mask) (mask.Color, mask.LowerColor) = (BuddyClassHelper.GetColorClear(buddy), BuddyClassHelper.GetColorDark(buddy));
    }

    static void SetIcon(SceneObject? slot, string name, Sprite? picture)
    {
        if (picture != null && slot.Live()?.Find(name)?.Get<Image>() is { } image) image.Sprite = picture;
    }
}
