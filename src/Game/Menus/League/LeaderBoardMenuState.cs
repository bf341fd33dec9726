/*
 * Shows the season's leaderboard, with the player's own row and a panel for the chosen player.
 * Show opens the screen and hands over the player's entry; Enter asks for the list, and
 * OnPrefabLoaded finds the parts and connects the row events. The answer fills the renderer, a
 * chosen row fills the panel through UpdateSelectedPlayerUIElements, and a profile button fetches
 * the full profile before its menu opens. Answers can come after the player has left, so the
 * callbacks check Active first.
 */
using System.Globalization;
using PawBrawl.App.Flow;
using PawBrawl.App.League;
using PawBrawl.App.Panels;
using PawBrawl.App.Screens;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Profile;
using PawBrawl.Menus.Rewards;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.League;

/// <summary>The top players of the season. The player's own place stays in view below them; whoever is chosen is shown beside them.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class LeaderBoardMenuState : BaseMainLobbyMenuState
{
    /// <summary>
    /// Null when the caller has no entry for the player; his own row is then hidden.
    /// </summary>
    ZenithLeagueLeaderboardData? m_PlayerData;
    ProfileCardUI m_PlayerProfileUI = null!;
    LeaderBoardRenderer? m_Rdr;
    SceneObject m_SelectedProfileContainer = null!;
    Image m_RankImage = null!, m_AvatarImage = null!;
    Text m_TitleText = null!, m_RankPositionText = null!, m_RankScoreText = null!, m_UsernameText = null!;
    InventoryItemRewardList m_Rewards = null!;

    public LeaderBoardMenuState() : base(EPBAppState.LeaderBoardMenu, "ZenithLeague") => (m_MenuTitleID, m_HasCollectables, m_HasMailButton, m_HasRedDot) = ("ZenithLeague", true, true, true);

    /// <param name="player">The player's own entry.</param>
    public static void Show(FSM fsm, ZenithLeagueLeaderboardData? player, Action? onExitState = null)
    {
        // Set on the opened screen, because OnPrefabLoaded reads it to fill the own row. When Open
        // gives no screen, nothing is kept.
        if (Open<LeaderBoardMenuState>(fsm, EPBAppState.LeaderBoardMenu, onExitState) is { } screen) screen.m_PlayerData = player;
    }

    public override void Enter()
    {
        base.Enter();
        MainLobbyGraphQLRequestsManager.QueryGetLeaderBoardData(OnGetLeaderBoardData, TellNoAnswer);
    }

    public override void Exit()
    {
        base.Exit();
        // Let go on leaving, so that a late answer finds no renderer to fill.
        m_Rdr = null;
    }

    /// <summary>Those that give nothing are left out.</summary>
    public static PossibleReward[] ConvertRewardDataToPosssibleReward(List<ZenithLeagueLeaderboardRewardData>? rewards) =>
        [.. (rewards ?? []).Select(static reward => PossibleReward.GetFrom(reward.Name, int.TryParse(reward.Quantity, CultureInfo.InvariantCulture, out int amount) ? amount : null)).OfType<PossibleReward>()];

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_GuiPrefab!.Find("Content") is { } content)
        {
            m_Rdr = AddStateRenderer<LeaderBoardRenderer>(content);
            // Connected as soon as the renderer exists, before any rows are made from the answer.
            m_Rdr.OnCardProfileClicked += UpdateSelectedPlayerUIElements;
            m_Rdr.OnProfileButtonClicked += OpenProfile;
        }
        if (Finder.FindComponent(out m_TitleText, m_GuiPrefab, "HeaderText")) DisplayTitleText();
        if (Finder.FindComponent(out m_PlayerProfileUI, m_GuiPrefab, "PlayerProfile"))
        {
            // Hidden without an entry; with one, the data is set before the portrait is asked for.
            m_PlayerProfileUI.Object.SetActive(m_PlayerData != null);
            if (m_PlayerData != null)
            {
                m_PlayerProfileUI.Data = m_PlayerData;
                TakeAvatarPhoto();
            }
        }
        // The panel starts hidden until a row is chosen. Without it the method ends here and the
        // fields below stay null, which is why UpdateSelectedPlayerUIElements checks the container
        // first.
        if (!Finder.FindGameObject(out m_SelectedProfileContainer, m_GuiPrefab, "SelectedProfile", setActive: false)) return;
        Finder.FindComponent(out m_RankImage, m_SelectedProfileContainer, "RankImage");
        Finder.FindComponent(out m_RankPositionText, m_SelectedProfileContainer, "RankIndexText");
        Finder.FindComponent(out m_RankScoreText, m_SelectedProfileContainer, "RankScoreText");
        Finder.FindComponent(out m_AvatarImage, m_SelectedProfileContainer, "AvatarImage");
        Finder.FindComponent(out m_UsernameText, m_SelectedProfileContainer, "UsernameText");
        Finder.FindComponent(out m_Rewards, m_SelectedProfileContainer, "InventoryItemRewardList");
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, "Enter");
    }

    protected override void GoToPreviousState() => CloseWithAnim();

    void OnGetLeaderBoardData(List<ZenithLeagueLeaderboardData> players)
    {
        // The list is used only while the screen is active and has its renderer.
        if (Active) m_Rdr?.Initialize(players);
    }

    /// <summary>
    /// A leaderboard entry is not a public profile, so the profile is fetched by id, behind a
    /// loading screen. A missing id is sent as an empty text.
    /// </summary>
    void OpenProfile(ZenithLeagueLeaderboardData player) =>
        MainLobbyGraphQLRequestsManager.QueryGetPublicProfile(player.PlayerId ?? "", profile => { if (Active) PublicProfileMenuState.Show(Fsm!, profile); }, hasLoadingScreen: true, TellNoAnswer);

    void TellNoAnswer()
    {
        if (Active) LobbyNotice.ShowNoAnswer();
    }

    void TakeAvatarPhoto()
    {
        // The photo may be ready only after the row is gone, so the row is checked again when it
        // comes. Without an avatar skin no photo is asked for.
        if (FashionGameDataManager.Instance.GetAvatarSkin() is { } skin) PhotoBooth.CreateAvatarPhotoBooth(skin, photo => m_PlayerProfileUI.Live()?.ApplyAvatarPhoto(photo));
    }

    void DisplayTitleText()
    {
        // Without season data the title keeps the text of the prefab.
        if (ZenithLeagueDataManager.Instance.SeasonData is { } season) m_TitleText.Value = Localization.GetLocalizedText("League_TopPlayers", season.SeasonCounter);
    }

    void UpdateSelectedPlayerUIElements(ZenithLeagueLeaderboardData? player, Sprite? photo)
    {
        // The panel stays as it is when no player comes, and its parts are touched only if the
        // container was found and still exists.
        if (player == null || m_SelectedProfileContainer == null) return;
        m_SelectedProfileContainer.SetActive(true);
        // Without a photo the image is switched off, so that the portrait of the player chosen
        // before doesn't remain.
        if (m_AvatarImage != null) (m_AvatarImage.Enabled, m_AvatarImage.Sprite) = (photo != null, photo);
        // A missing place leaves the text of the player chosen before; the same holds for the
        // points and the rank icon below.
        if (m_RankPositionText != null && player.RankPosition is { } place) m_RankPositionText.Value = Localization.GetLocalizedText("League_Rank", place);
        if (player.RankPoints is { } points)
        {
            if (m_RankScoreText != null) m_RankScoreText.Value = DisplayHelper.DisplayWithThousandsSeparator(points, "n0");
            if (m_RankImage != null && MainLobbyHelper.GetRankIcon(points, withPedestal: true) is { } icon) m_RankImage.Sprite = icon;
        }
        // The display name goes first, then the user name, then an empty text. An empty display
        // name counts as missing: "" with user name "Momo" shows "Momo".
        if (m_UsernameText != null) m_UsernameText.Value = (string.IsNullOrEmpty(player.PlayFabDisplayName) ? player.UserName : player.PlayFabDisplayName) ?? "";
        // The rewards are set for each chosen player, also when he has none: the empty array then
        // replaces the former ones.
        m_Rewards.Live()?.SetPossibleRewards(ConvertRewardDataToPosssibleReward(player.Rewards));
    }
}
