using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.League;

/// <summary>The best players of the season, the first three on larger rows. Their portraits come when the rows are there already.</summary>
public sealed class LeaderBoardRenderer : StateRenderer
{
    const string c_NoPhoto = "Icons/user";

    /// <summary>Rows that are seen without scrolling, and those that come in each frame after them: all at once would hold up the picture.</summary>
    const int c_Seen = 6, c_EachFrame = 4;

    readonly Queue<ZenithLeagueLeaderboardData> m_Unshown = [];
    SceneObject m_ProfileCardTemplate = null!, m_TopProfileCardTemplate = null!;
    ZenithLeagueLeaderboardData? m_Selected;
    Sprite? m_NoPhoto;

    /// <summary>The player wants to know more of him.</summary>
    public event Action<ZenithLeagueLeaderboardData>? OnProfileButtonClicked;

    /// <summary>He was chosen, or his portrait has come since; with the picture that there is.</summary>
    public event Action<ZenithLeagueLeaderboardData, Sprite?>? OnCardProfileClicked;

    /// <summary>The leader is chosen at first.</summary>
    public void Initialize(List<ZenithLeagueLeaderboardData>? players)
    {
        m_NoPhoto = MainLobbyHelper.LoadSprite(c_NoPhoto);
        foreach (var player in players ?? []) m_Unshown.Enqueue(player);
        GenerateCards(c_Seen);
    }

    public override void Update()
    {
        base.Update();
        GenerateCards(c_EachFrame);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindGameObject(out m_ProfileCardTemplate, "ProfileCardTemplate", setActive: false);
        FindGameObject(out m_TopProfileCardTemplate, "TopProfileCardTemplate", setActive: false);
    }

    void GenerateCards(int count)
    {
        for (; count > 0 && m_Unshown.TryDequeue(out var player); count--) GenerateCard(player);
    }

    void GenerateCard(ZenithLeagueLeaderboardData player)
    {
        var template = player.RankPosition < 4 ? m_TopProfileCardTemplate : m_ProfileCardTemplate;
        if (template == null) return;
        var row = template.Copy(Root);
        row.SetActive(true);
        var card = row.Get<LeaderBoardProfileCardUI>();
        if (!card.IsValid("LeaderBoardMenuState.GenerateCards.LeaderBoardProfileCardUI")) return;
        card!.Data = player;
        card.ApplyAvatarPhoto(m_NoPhoto);
        card.OnProfileBtnClick = () => OnProfileButtonClicked?.Invoke(player);
        card.OnToggleClick = () => Select(player, card.AvatarSprite);
        if (m_Selected == null)
        {
            row.Get<Toggle>()?.SetSilently(true);
            Select(player, m_NoPhoto);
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
