using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.League;

/// <summary>The best players of the season, the first three on larger rows. Their portraits come when the rows are there already.</summary>
public sealed class LeaderBoardRenderer : StateRenderer
{
    const string c_NoPhoto = "Icons/user";

    SceneObject m_ProfileCardTemplate = null!, m_TopProfileCardTemplate = null!;
    List<ZenithLeagueLeaderboardData> m_LeaderBoardData = [];
    ZenithLeagueLeaderboardData? m_Selected;

    /// <summary>The player wants to know more of him.</summary>
    public event Action<ZenithLeagueLeaderboardData>? OnProfileButtonClicked;

    /// <summary>He was chosen, or his portrait has come since; with the picture that there is.</summary>
    public event Action<ZenithLeagueLeaderboardData, Sprite?>? OnCardProfileClicked;

    /// <summary>The leader is chosen at first.</summary>
    public void Initialize(List<ZenithLeagueLeaderboardData>? players)
    {
        m_LeaderBoardData = players ?? [];
        var noPhoto = MainLobbyHelper.LoadSprite(c_NoPhoto);
        foreach (var player in m_LeaderBoardData) GenerateCard(player, noPhoto);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindGameObject(out m_ProfileCardTemplate, "ProfileCardTemplate", setActive: false);
        FindGameObject(out m_TopProfileCardTemplate, "TopProfileCardTemplate", setActive: false);
    }

    void GenerateCard(ZenithLeagueLeaderboardData player, Sprite? noPhoto)
    {
        var template = player.RankPosition < 4 ? m_TopProfileCardTemplate : m_ProfileCardTemplate;
        if (template == null) return;
        var row = template.Copy(Root);
        row.SetActive(true);
        var card = row.Get<LeaderBoardProfileCardUI>();
        if (!card.IsValid("LeaderBoardMenuState.GenerateCards.LeaderBoardProfileCardUI")) return;
        card!.Data = player;
        card.ApplyAvatarPhoto(noPhoto);
        card.OnProfileBtnClick = () => OnProfileButtonClicked?.Invoke(player);
        card.OnToggleClick = () => Select(player, card.AvatarSprite);
        if (player == m_LeaderBoardData[0])
        {
            row.Get<Toggle>()?.SetSilently(true);
            Select(player, noPhoto);
        }
        AvatarPortraits.Ask(player.AvatarSkyn, card, photo =>
        {
            card.ApplyAvatarPhoto(photo);
            if (m_Selected == player) Select(player, photo);
        });
    }

    void Select(ZenithLeagueLeaderboardData player, Sprite? photo)
    {
        m_Selected = player;
        OnCardProfileClicked?.Invoke(player, photo);
    }
}
