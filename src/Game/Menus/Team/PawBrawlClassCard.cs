using System.Numerics;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Loadouts;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Team;

/// <summary>A buddy that the player owns. Those in his team are marked and a little larger.</summary>
public sealed class PawBrawlClassCard : BasePawBrawlClassCard
{
    const float c_UnselectedPreferredSize = 110, c_SelectedPreferredSize = 120;

    SceneObject? m_InTeamBackground, m_SelectedBackground, m_SelectedOutline;

    public bool IsInCurrentTeam { get; private set; }

    /// <summary>The player has picked it.</summary>
    public bool IsPicked { get; private set; }

    public void EnableSelectBackground(bool enable)
    {
        IsPicked = enable;
        m_SelectedBackground.Live()?.SetActive(enable);
    }

    public void UpdateCardSizeForTeamMember()
    {
        if (Data?.FriendlyID is not { } buddy || Root == null) return;
        IsInCurrentTeam = BuddiesGameTeamDataManager.Instance.IsBuddyAlreadyInTeam(buddy);
        m_InTeamBackground.Live()?.SetActive(IsInCurrentTeam);
        m_SelectedOutline.Live()?.SetActive(IsInCurrentTeam);
        Root.Get<Area>()!.SizeDelta = new Vector2(IsInCurrentTeam ? c_SelectedPreferredSize : c_UnselectedPreferredSize);
        AnimActivator.PlayAnimations(Root, c_ScalingCard);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_InTeamBackground, m_SelectedBackground, m_SelectedOutline) = (Root!.Find("InTeamBackground"), Root.Find("SelectedBackground"), Root.Find("SelectedOutline"));
    }

    protected override void ApplyBuddyData(FriendlyID buddy)
    {
        base.ApplyBuddyData(buddy);
        UpdateCardSizeForTeamMember();
    }
}

/// <summary>A buddy that the player does not own yet. Its button is always there, and its face does the same.</summary>
public sealed class LockedPawBrawlClassCard : BasePawBrawlClassCard
{
    public override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (toggle != CardToggle) return base.OnUIToggle(toggle, onOff);
        SilentSelected = false;
        TriggerHoldClickEvent();
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        EnableInfoButton(true);
    }
}

/// <summary>A buddy for who sees his first ones: the card alone, without a team. Waits for its first user.</summary>
public sealed class NovicePawBrawlClassCard : BasePawBrawlClassCard;
