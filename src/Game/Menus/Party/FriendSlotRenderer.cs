using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Screens;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Party;

/// <summary>One place of a party: a plus that invites while it is free, else the friend who stands there.</summary>
public sealed class FriendSlotRenderer : StateRenderer
{
    const string c_PlusButton = "PlusButton", c_RemovePlayerButton = "RemovePlayerButton";

    /// <summary>Copied for each friend who takes the place.</summary>
    SceneObject? m_SetupAvatar;
    SceneObject? m_RemovePlayerButton, m_PlusIcon, m_LeaderIcon;
    TeamSetupAvatarRenderer? m_SetupAvatarRenderer;
    PublicProfileData? m_ProfileData;

    /// <summary>Somebody stands there.</summary>
    public bool IsLocked { get; private set; }

    /// <summary>The first place always has somebody: whoever opens the screen waits there for his own picture.</summary>
    public bool IsFirst
    {
        get;
        set
        {
            field = value;
            m_PlusIcon.Live()?.SetActive(!value && !IsLocked);
        }
    }

    /// <summary>None while the place is free.</summary>
    public string? MemberId => IsLocked ? m_ProfileData?.PlayFabId : null;

    /// <summary>Nothing happens to a place that is taken.</summary>
    public void LockSlot(PublicProfileData profile)
    {
        if (IsLocked) return;
        AddAvatarRendererState(profile);
        IsLocked = true;
    }

    /// <summary>Shows what the friend takes along by now, if he has changed it.</summary>
    public void UpdateLoadout(PublicProfileData profile)
    {
        if (!IsLocked || m_SetupAvatarRenderer is not { } avatar || LoadoutOf(profile) == LoadoutOf(m_ProfileData!)) return;
        m_ProfileData = profile;
        avatar.SetWithLocalData(profile);
    }

    public void ShowState(FusionPartyPlayerData member) => m_SetupAvatarRenderer?.Root.Live()?.Find("State")?.Get<PartyMemberState>()?.Show(member);

    /// <summary>Free at once; the task ends when the friend can no longer be seen.</summary>
    public Task UnlockSlot(Action? onEnd = null)
    {
        if (!IsLocked) return Task.CompletedTask;
        IsLocked = false;
        m_PlusIcon.Live()?.SetActive(!IsFirst);
        m_RemovePlayerButton.Live()?.SetActive(false);
        var (gone, leaving) = (new TaskCompletionSource<bool>(), m_SetupAvatarRenderer!);
        (m_SetupAvatarRenderer, m_LeaderIcon) = (null, null);
        leaving.PlayDisconnectAnimation(() =>
        {
            if (m_ParentState != null) RemoveStateRenderer(leaving);
            onEnd?.Invoke();
            gone.SetResult(true);
        });
        return gone.Task;
    }

    /// <summary>The leader wears a crown, and sees a button on all others that sends them away.</summary>
    public void SetLeadingAndKickIcon(bool isLeading)
    {
        m_LeaderIcon.Live()?.SetActive(isLeading);
        bool canKick = !isLeading && FusionPartyManager.IsLeader;
        m_RemovePlayerButton.Live()?.SetActive(canKick);
        if (canKick && m_RemovePlayerButton != null) RegisterUICallback(m_RemovePlayerButton, false);
        if (isLeading) CoroutineManager.DelayOneFrame(() => AnimActivator.PlayAnimations(Root.Live(), "ScalingLeadingIcon"));
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains(c_PlusButton)) return false;
        InvitePartyMenuState.Show(m_ParentState!.Fsm!, null);
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_RemovePlayerButton = Root!.FindAll(c_RemovePlayerButton).FirstOrDefault();
        m_RemovePlayerButton.Live()?.SetActive(false);
        m_PlusIcon = Root.Find(c_PlusButton);
        if (FindGameObject(out var avatar, "BaseSetupAvatar", setActive: false)) m_SetupAvatar = avatar;
    }

    static string LoadoutOf(PublicProfileData profile) => string.Join(' ', [.. profile.SelectedBuddies ?? [], profile.SelectedWeapon, profile.SelectedUltimate, profile.AvatarSkyn?.ToString()]);

    void AddAvatarRendererState(PublicProfileData profile)
    {
        m_PlusIcon.Live()?.SetActive(false);
        m_ProfileData = profile;
        if (m_SetupAvatar == null) return;
        var place = m_SetupAvatar.Copy(m_SetupAvatar.Parent);
        place.SetActive(true);
        m_LeaderIcon = place.Find("LeaderIcon");
        m_LeaderIcon.Live()?.SetActive(false);
        m_SetupAvatarRenderer = AddStateRenderer<TeamSetupAvatarRenderer>(place);
        m_SetupAvatarRenderer.SetWithLocalData(profile);
    }
}
