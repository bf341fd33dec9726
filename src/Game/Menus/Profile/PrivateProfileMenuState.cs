/*
 * Shows the player his own profile: the public part through the base class, and with it his days
 * online, crystals and seasons. Show may bring the full profile along; if not, Enter hides the
 * page, asks the services and shows it when the answer comes. The seasons are filled in after the
 * enter animation, after that answer, and again when the language changes. m_FullProfile must be
 * set before ShowPlayer runs, which reads it unchecked.
 */
using PawBrawl.App.Flow;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;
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
        // Set before base.Enter, because OnPrefabLoaded shows the player only if it finds m_Data.
        // Null also clears what an earlier visit left.
        m_Data = m_FullProfile != null ? PublicPartOf(m_FullProfile) : null;
        base.Enter();
        // Exit must take this off again, or a closed screen would go on asking at each change of
        // language.
        Localization.OnLoadLanguage += AskForSeasons;
        if (m_Data != null) return;
        // Whoever comes by another way than the career has brought nothing along.
        Finder.FindGameObject(out var page, m_GuiPrefab, "Safe", setActive: false);
        MainLobbyGraphQLRequestsManager.QueryGetPrivateProfile(me =>
        {
            // An answer that comes after the screen has closed is dropped.
            if (!Active || page == null || me == null) return;
            m_FullProfile = me;
            page.SetActive(true);
            ShowPlayer(m_Data = PublicPartOf(me));
            // ShowPlayer creates the seasons renderer, so this can only come after it.
            m_SeasonsRenderer?.Initialize(me.ZenithLeagueSeasonsPlayerData);
        }, LeaveWithoutAnswer);
    }

    public override void Exit()
    {
        Localization.OnLoadLanguage -= AskForSeasons;
        base.Exit();
        (m_FullProfile, m_SeasonsRenderer) = (null, null);
    }

    /// <summary>Their names come from the services, in the language of now.</summary>
    void AskForSeasons() => MainLobbyGraphQLRequestsManager.QueryGetPrivateProfile(me =>
    {
        // Only the seasons are drawn again; ShowPlayer would add its renderers and the model a
        // second time. As the assignment stands inside the ?. call, m_FullProfile changes only if
        // there is a seasons renderer.
        if (Active && me != null) m_SeasonsRenderer?.Initialize((m_FullProfile = me).ZenithLeagueSeasonsPlayerData);
    }, null);

    /// <summary>The career would ask for the same, and get no answer either.</summary>
    protected override void GoToPreviousState()
    {
        if (m_FullProfile != null) base.GoToPreviousState();
        else GoTo(EPBAppState.MainMenuLobby);
    }

    protected override void ShowPlayer(PublicProfileData player)
    {
        base.ShowPlayer(player);
        var me = m_FullProfile!;
        if (Finder.FindComponent(out m_DaysOnlineTextfield, m_GuiPrefab, "DaysOnText")) m_DaysOnlineTextfield.Value = Number(me.DaysOnLine);
        // Exactly one day gets a caption of its own; an unknown number keeps the usual one.
        if (me.DaysOnLine == 1 && m_GuiPrefab!.Find("DaysOnCaption")?.Get<Text>() is { } caption) caption.Value = Localization.GetLocalizedText("PrivateProfileMenu.FirstDay");
        if (Finder.FindComponent(out m_TotalCrystalsTextfield, m_GuiPrefab, "CrystalCountText")) m_TotalCrystalsTextfield.Value = Number(me.LifetimeCrystals);
        // It stays at zeros until Initialize is called, so the figures do not count up during the
        // enter animation.
        m_SeasonsRenderer = AddStateRenderer<PlayerProfileSeasonsRenderer>(m_GuiPrefab);
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, "Enter", onEndAnimation: () =>
        {
            // The screen may have closed while the animation played.
            if (m_GuiPrefab == null) return;
            AnimActivator.PlayAnimations(m_GuiPrefab, "AfterEnter");
            m_SeasonsRenderer?.Initialize(m_FullProfile?.ZenithLeagueSeasonsPlayerData);
        });
    }

    /// <summary>
    /// Online is simply true, as the player is looking at it himself; LastSeen then never reaches
    /// the dates. The weapon comes from FashionGameDataManager, not from the profile.
    /// </summary>
    static PublicProfileData PublicPartOf(FullProfileData me) => new()
    {
        PlayFabId = me.PlayFabId, PlayFabDisplayName = me.PlayFabDisplayName, TarvoUserName = me.TarvoUserName, Level = me.Level, AvatarSkyn = me.AvatarSkyn,
        LastLoginDate = me.LastLoginDate, Online = true, FavoriteBuddies = me.FavoriteBuddies, ZenithLeagueCurrentRank = me.ZenithLeagueCurrentRank,
        SelectedWeapon = FashionGameDataManager.Instance.GetCurrentWeapon(),
    };

    /// <summary>
    /// Unknown is a dash, while a known 0 is written as a figure.
    /// </summary>
    static string Number(int? value) => value is { } number ? DisplayHelper.DisplayWithUnit((long)number) : c_Unknown;
}
