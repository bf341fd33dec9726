using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Online.Matchmaking;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;
using TQMulti.Data;

namespace PawBrawl.Menus.Results;

/// <summary>A table of all players, the best score first; before them the player himself, or his team.</summary>
public abstract class ResultScreenContentTabRenderer : StateRenderer
{
    const string c_Select = "ContentSelect";

    protected static readonly Color c_MVPTextColor = Color.Parse("FFC638");

    SceneObject m_PlayerSlotTemplate = null!, m_OpponentSlotTemplate = null!;

    /// <summary>All names are written in one size.</summary>
    TmpTextNormalizer? m_AvatarNameTextNormalizer;

    public void SelectTab()
    {
        // A hiding animation that still runs is stopped first, as its end switches the tab off.
        AnimActivator.StopAnimations(Root, c_Select);
        SetActive(true);
        AnimActivator.PlayAnimations(Root, c_Select);
    }

    public void UnselectTab(Action? onEnd = null) => AnimActivator.PlayAnimations(Root, c_Select, mirrored: true, () =>
    {
        SetActive(false);
        onEnd?.Invoke();
    });

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (!FindGameObject(out var own, "PlayerTeam") || !FindGameObject(out m_PlayerSlotTemplate, "PlayerSlotTemplate", setActive: false, root: own)) return;
        if (!FindGameObject(out var others, "OpponentTeam") || !FindGameObject(out m_OpponentSlotTemplate, "PlayerSlotTemplate", setActive: false, root: others)) return;
        m_AvatarNameTextNormalizer = Root!.Get<TmpTextNormalizer>();
        m_AvatarNameTextNormalizer.IsValid("ResultScreenContentTabRenderer.m_TmpTextNormalizer");
        CreateSlots();
        m_AvatarNameTextNormalizer.Live()?.ForceRefresh();
    }

    protected virtual SceneObject CreateSlot(PlayerStatusData player, SceneObject template, SceneObject? parent)
    {
        var slot = template.Copy(parent != null ? parent : template.Parent);
        slot.SetActive(true);
        if (player.AvatarThumbnail != null && slot.Find("AvatarImage") is { } portrait) portrait.GetOrAdd<Image>().Sprite = AvatarPortraits.Face(player.AvatarThumbnail);
        var shownName = Write(slot, "AvatarName", player.PlayerName ?? "");
        m_AvatarNameTextNormalizer.Live()?.AddText(shownName);
        slot.Find("ArrowImage")?.SetActive(player.IsMainPlayer);
        slot.Find("Outline")?.SetActive(player.IsMainPlayer);
        if (player.IsMainPlayer && slot.Find("AvatarName")?.Get<Text>() is { } name) name.Role = "me";
        bool hasWon = player == PBPlayDataManager.Instance.GetWinner();
        slot.Find("CrownIcon")?.SetActive(player.IsMVP);
        slot.Find("WinnerRow")?.SetActive(hasWon);
        slot.Find("WinnerMark")?.SetActive(hasWon);
        ShowHonours(slot, hasWon, player.IsMVP);
        return slot;
    }

    protected static Text? Write(SceneObject slot, string name, string text)
    {
        if (slot.Find(name)?.Get<Text>() is not { } label) return null;
        label.Value = text;
        return label;
    }

    protected static Text? Write(SceneObject slot, string name, int number) => Write(slot, name, DisplayHelper.DisplayWithThousandsSeparator(number, "n0"));

    /// <summary>What the avatar did.</summary>
    protected static void Write(SceneObject slot, string name, PlayerStatusData player, EPTStat stat) => Write(slot, name, player.VoduzStats.PTrackerStats[stat]);

    void CreateSlots()
    {
        var match = PBPlayDataManager.Instance;
        if (match.GetMainPlayerData() is not { } main) return;
        bool isTeamMatch = match.GameMode == EArenaGameMode.TeamVersus;
        if (!isTeamMatch)
        {
            if (!FindGameObject(out var everybody, "Everybody", setActive: true)) return;
            // Above the line that sets him apart from the others, who go by score.
            CreateSlot(main, m_PlayerSlotTemplate, everybody).SiblingIndex = 0;
            foreach (var player in Sorted(match.PlayerStatusDatas.Where(player => player != main))) CreateSlot(player, m_OpponentSlotTemplate, everybody);
            return;
        }
        ShowHead("OwnHead", main.Team);
        foreach (var player in Sorted(match.GetPlayersDataFromTeam(main.Team))) CreateSlot(player, m_PlayerSlotTemplate, null);
        if (Standing.Other(main.Team) is { } other) ShowHead("OtherHead", other);
        foreach (var player in Sorted(match.GetPlayersDataFromOponentTeam(main.Team) ?? [])) CreateSlot(player, m_OpponentSlotTemplate, null);
    }

    void ShowHead(string name, EPawBrawlTeam team)
    {
        if (Root!.Find(name) is not { } head) return;
        head.SetActive(true);
        Standing.Write(head, "SideTotalText", PBPlayDataManager.Instance.GetTeamScore(team));
        head.Find("Won")?.SetActive(PBPlayDataManager.Instance.LeadingTeam == team);
    }

    /// <summary>In words, since a crown alone could stand for either.</summary>
    static void ShowHonours(SceneObject slot, bool hasWon, bool isBest)
    {
        if (slot.Find("Honours") is not { } honours) return;
        honours.SetActive(hasWon || isBest);
        honours.Find("Won")?.SetActive(hasWon);
        honours.Find("Best")?.SetActive(isBest);
    }

    static IEnumerable<PlayerStatusData> Sorted(IEnumerable<PlayerStatusData> players) => players.OrderByDescending(PBPlayDataManager.Score);
}
