using PawBrawl.App.Flow;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Loadouts;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Profile;

/// <summary>The player himself, with all that he has done so far.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class PrivateProfileMenuState : BaseProfileMenuState
{
    const string c_Unknown = "-";

    FullProfileData? m_FullProfile;
    Text m_DaysOnlineTextfield = null!, m_TotalCrystalsTextfield = null!;
    PlayerProfileSeasonsRenderer? m_SeasonsRenderer;

    public PrivateProfileMenuState() : base(EPBAppState.PrivateProfileMenu) => (m_MenuTitleID, m_HasCollectables) = ("PrivatePlayerProfileTitle", true);

    public static void Show(FSM fsm, FullProfileData profile, Action? onExitState = null)
    {
        if (Open<PrivateProfileMenuState>(fsm, EPBAppState.PrivateProfileMenu, onExitState) is { } screen) screen.m_FullProfile = profile;
    }

    public override void Enter()
    {
        if (m_FullProfile is { } me)
            m_Data = new()
            {
                PlayFabId = me.PlayFabId, PlayFabDisplayName = me.PlayFabDisplayName, TarvoUserName = me.TarvoUserName, Level = me.Level, AvatarSkyn = me.AvatarSkyn,
                LastLoginDate = me.LastLoginDate, FavoriteBuddies = me.FavoriteBuddies, ZenithLeagueCurrentRank = me.ZenithLeagueCurrentRank,
                SelectedWeapon = FashionGameDataManager.Instance.GetCurrentWeapon(),
            };
        base.Enter();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_FullProfile is not { } me) return;
        if (Finder.FindComponent(out m_DaysOnlineTextfield, m_GuiPrefab, "DaysOnText")) m_DaysOnlineTextfield.Value = Number(me.DaysOnLine);
        if (Finder.FindComponent(out m_TotalCrystalsTextfield, m_GuiPrefab, "CrystalCountText")) m_TotalCrystalsTextfield.Value = Number(me.LifetimeCrystals);
        m_SeasonsRenderer = AddStateRenderer<PlayerProfileSeasonsRenderer>(m_GuiPrefab);
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, "Enter", onEndAnimation: () =>
        {
            if (m_GuiPrefab == null) return;
            AnimActivator.PlayAnimations(m_GuiPrefab, "AfterEnter");
            m_SeasonsRenderer?.Initialize(m_FullProfile?.ZenithLeagueSeasonsPlayerData);
        });
    }

    static string Number(int? value) => value is { } number ? DisplayHelper.DisplayWithUnit((long)number) : c_Unknown;
}
