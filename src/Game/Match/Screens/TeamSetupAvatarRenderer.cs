using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Online.Session;
using PawBrawl.UI.Effects;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;
using TQMulti.Data;

namespace PawBrawl.Match.Screens;

/// <summary>
/// A player as he stands before or after a match: his avatar in the scene behind the panel, his name and what he fights with.
/// What the panel lacks is left out.
/// </summary>
public sealed class TeamSetupAvatarRenderer : StateRenderer
{
    const float c_DissolveEffectDuration = 1.5f, c_GestureFade = 0.2f, c_Breath = 2;
    const string c_FadingNameAnim = "FadingAvatar", c_Gestures = "Emotes";

    NetworkPlayerStatus? m_Status;
    Text? m_AvatarNameText;
    SceneObject? m_PlayerRankPanel, m_RankIcon, m_EquippedActionsPanel;
    EquippedActionsPanelRenderer? m_EquippedActionsPanelRenderer;
    AvatarSkin? m_AvatarSkin;
    WeaponSkin? m_WeaponSkin;
    Pedestal? m_Pedestal;
    EPedestalState m_PedestalState = EPedestalState.Waiting;
    Area? m_RectTrParent;
    string m_Name = "";
    bool m_UpdateLayout, m_IsLocalPlayer;

    /// <summary>Its player's avatar begins to appear, and has appeared.</summary>
    public event Action? BeforeDissolveEffectEvt, AfterDissolveEffectEvt;

    /// <summary>None where the panel has no place for one.</summary>
    public SceneObject? AvatarGo { get; private set; }

    /// <summary>To be set before the root.</summary>
    public bool HasPedestal { get; set; } = true;

    /// <summary>From now on the panel follows what the player of that seat chooses.</summary>
    public void SetPlayerStatus(NetworkPlayerStatus status)
    {
        m_Status = status;
        m_IsLocalPlayer = status == NetworkPlayerStatus.GetLocalNetworkPlayerStatus();
        status.OnChangedPlayerNameEvt += SetAvatarName;
        status.OnChangedWeaponEvt += SetAvatarWeapon;
        status.OnChangedIsReadyEvt += OnChangedIsReady;
        SetAvatarName(status.PlayerName);
        OnChangedIsReady(status.IsReady);
        if (status.SkinConfigData is { } skin) m_AvatarSkin.Live()?.SetSkinAndLoadAssets(skin);
        SetAvatarWeapon(status.Weapon);
        if (m_EquippedActionsPanelRenderer is not { } equipped) return;
        status.ChangedBuddies += equipped.SetBuddiesImage;
        status.OnChangedWeaponEvt += equipped.SetWeaponImage;
        status.OnChangedUltimateEvt += equipped.SetUltimateImage;
        equipped.SetBuddiesImage(status.Buddy1, status.BuddySkin1, status.Buddy2, status.BuddySkin2, status.Buddy3, status.BuddySkin3);
        equipped.SetWeaponImage(status.Weapon);
        equipped.SetUltimateImage(status.Ultimate);
    }

    /// <summary>As the player was at the end of a match.</summary>
    public void SetPlayerData(PlayerStatusData data)
    {
        m_IsLocalPlayer = data.IsMainPlayer;
        SetAvatarName(data.PlayerName ?? "");
        if (data.SkinConfigData is { } skin) m_AvatarSkin.Live()?.SetSkinAndLoadAssets(skin);
        if (data.Weapon != null) SetAvatarWeapon(data.Weapon);
        if (m_EquippedActionsPanelRenderer is not { } equipped) return;
        equipped.SetBuddiesImage(data.Buddy1, data.BuddySkin1?.ToString(), data.Buddy2, data.BuddySkin2?.ToString(), data.Buddy3, data.BuddySkin3?.ToString());
        equipped.SetWeaponImage(data.Weapon);
        equipped.SetUltimateImage(data.Ultimate);
    }

    /// <summary>As the services know the player; what they do not know is left out.</summary>
    public void SetWithLocalData(PublicProfileData profile)
    {
        m_IsLocalPlayer = profile.PlayFabId == ClientPlayFabManager.PlayFabId;
        m_AvatarSkin.Live()?.SetSkinAndLoadAssets(profile.AvatarSkyn is { } json ? new AvatarSkinConfigData(json.ToString()) : AvatarSkinConfigData.GenerateDefaultSkin());
        SetIsReady(true, isAvatarReady: false);
        SetAvatarName(profile.PlayFabDisplayName ?? "");
        FriendlyID? weapon = profile.SelectedWeapon;
        if (weapon != null) SetAvatarWeapon(weapon);
        if (m_EquippedActionsPanelRenderer is not { } equipped) return;
        FriendlyID?[] buddies = [.. (profile.SelectedBuddies ?? []).Select(FriendlyID.Get), null, null, null];
        equipped.SetBuddiesImage(buddies[0], buddies[0], buddies[1], buddies[1], buddies[2], buddies[2]);
        equipped.SetWeaponImage(weapon);
        equipped.SetUltimateImage(profile.SelectedUltimate);
    }

    public void SetAvatarName(string name)
    {
        m_Name = name;
        if (m_AvatarNameText != null) (m_AvatarNameText.Value, m_AvatarNameText.Role) = (name, m_IsLocalPlayer ? "me" : "");
    }

    public void SetAvatarWeapon(FriendlyID weapon) => m_WeaponSkin.Live()?.DisplayWeapon(weapon, alternativeLook: false);

    public void OnChangedIsReady(bool isReady) => SetIsReady(isReady);

    /// <param name="isAvatarReady">Whether a ready player's avatar poses; it does without this.</param>
    public void SetIsReady(bool isReady, bool? isAvatarReady = null)
    {
        if (isReady) PlayAnimationBool("LobbyReady", isAvatarReady ?? true);
        ChangePedestalState(isReady ? EPedestalState.Ready : m_IsLocalPlayer ? EPedestalState.Local : EPedestalState.Waiting);
    }

    /// <summary>How he takes the end of a match: a winner is glad again and again, a loser stays on the ground.</summary>
    public void InitializeAnimation(bool winning)
    {
        if (winning) Cheer();
        else PlayAnimation("Defeat");
        ChangePedestalState(winning ? EPedestalState.Ready : EPedestalState.Waiting);
    }

    void Cheer() => PlayAnimation("Victory", () => CoroutineManager.Delay(c_Breath, Cheer));

    /// <param name="name">Of a gesture, such as Dance.</param>
    public void PlayAnimation(string name, Action? onEndAnimation = null)
    {
        if (FindAnimator() is { } animator) animator.Play(name, animator.FindLayer(c_Gestures), c_GestureFade, onEndAnimation);
    }

    public void PlayAnimationBool(string name, bool value) => FindAnimator().Live()?.SetBool(name, value);

    public void ChangePedestalState(EPedestalState state)
    {
        m_PedestalState = state;
        m_Pedestal.Live()?.ChangeState(state);
    }

    public void HideEquippedActionsPanel() => m_EquippedActionsPanel.Live()?.SetActive(false);
    public void ShowEquippedActionsPanel() => m_EquippedActionsPanel.Live()?.SetActive(true);
    public void HideNameAndRank() => m_PlayerRankPanel.Live()?.SetActive(false);
    public void ShowNameAndRank() => m_PlayerRankPanel.Live()?.SetActive(true);
    public void HideRank() => m_RankIcon.Live()?.SetActive(false);

    /// <summary>The player has gone; whoever shows the panel removes it then.</summary>
    public void PlayDisconnectAnimation(Action? onEndAnimation) => Fade(mirrored: true, onEndAnimation);

    public override void Shutdown()
    {
        base.Shutdown();
        if (m_Status is { } status)
        {
            status.OnChangedPlayerNameEvt -= SetAvatarName;
            status.OnChangedWeaponEvt -= SetAvatarWeapon;
            status.OnChangedIsReadyEvt -= OnChangedIsReady;
            if (m_EquippedActionsPanelRenderer is { } equipped)
            {
                status.ChangedBuddies -= equipped.SetBuddiesImage;
                status.OnChangedWeaponEvt -= equipped.SetWeaponImage;
                status.OnChangedUltimateEvt -= equipped.SetUltimateImage;
            }
        }
        AvatarGo.Live()?.Destroy();
        m_Pedestal.Live()?.Object.Destroy();
        Root.Live()?.Destroy();
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        if (m_UpdateLayout) m_RectTrParent.Live()?.LayoutNow();
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindComponents();
        Fade(mirrored: false, () =>
        {
            if (m_Pedestal == null) Appear();
            else
            {
                ChangePedestalState(m_PedestalState);
                m_Pedestal.PlayScalingAnimation(Appear);
            }
        });
    }

    void FindComponents()
    {
        m_RectTrParent = Root!.Parent.Live()?.Get<Area>();
        m_AvatarNameText = Root.Find("PlayerNameText")?.Get<Text>();
        SetAvatarName(m_Name);
        (m_PlayerRankPanel, m_RankIcon, m_EquippedActionsPanel) = (Root.Find("PlayerRankPanel"), Root.Find("RankIcon"), Root.Find("EquippedActionsPanel"));
        if (m_EquippedActionsPanel != null) m_EquippedActionsPanelRenderer = AddStateRenderer<EquippedActionsPanelRenderer>(m_EquippedActionsPanel);
        if (Root.Find("WorldAvatar") is not { } place || place.Children.Any() || PawBrawlRessourcesHelper.LoadVoduzAvatarUI() is not { } template) return;
        AvatarGo = place.GetOrAdd<ScreenUIToWorld>().CreateGameObject(template.Object, addDissolveEffect: true)!;
        m_AvatarSkin = AvatarGo.Get<AvatarSkin>();
        m_WeaponSkin = AvatarGo.Get<WeaponSkin>();
        if (m_WeaponSkin != null) m_WeaponSkin.EnableWeapon(!IsAfterMatch);
        if (!HasPedestal || (m_Pedestal = PawBrawlRessourcesHelper.GeneratePedestal("Pedestal")) == null) return;
        m_Pedestal.InitAtFirstFrame();
        m_Pedestal.AddObject(AvatarGo);
    }

    /// <summary>The best players of a match have laid down their weapons.</summary>
    static bool IsAfterMatch => GameManager.Instance is { GameScene: EGameScene.PBEndGame };

    void Appear()
    {
        if (AvatarGo == null) return;
        DissolveEffect.Play(AvatarGo, c_DissolveEffectDuration, () => AfterDissolveEffectEvt?.Invoke());
        BeforeDissolveEffectEvt?.Invoke();
    }

    /// <summary>Its neighbours make room meanwhile.</summary>
    void Fade(bool mirrored, Action? done)
    {
        m_UpdateLayout = true;
        AnimActivator.PlayAnimations(Root, c_FadingNameAnim, mirrored, () =>
        {
            m_UpdateLayout = false;
            done?.Invoke();
        });
    }

    Animator? FindAnimator() => AvatarGo.Live()?.GetBelow<Animator>();
}
