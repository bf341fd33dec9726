using System.Globalization;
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

/// <summary>A table of all players: oneself or the own team first, then the others, the best first.</summary>
public abstract class ResultScreenContentTabRenderer : StateRenderer
{
    const string c_Select = "ContentSelect";

    protected static readonly Color c_MVPTextColor = Color.Parse("FFC638");

    SceneObject m_PlayerSlotTemplate = null!, m_OpponentSlotTemplate = null!;

    /// <summary>All names are written in one size.</summary>
    TmpTextNormalizer? m_AvatarNameTextNormalizer;

    public void SelectTab()
    {
        // First what still hides it: that ends with the tab switched off.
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
        m_AvatarNameTextNormalizer.Live()?.AddText(Write(slot, "AvatarName", player.PlayerName ?? ""));
        slot.Find("ArrowImage")?.SetActive(player.IsMainPlayer);
        slot.Find("Outline")?.SetActive(player.IsMainPlayer);
        slot.Find("CrownIcon")?.SetActive(player.IsMVP);
        return slot;
    }

    protected static Text? Write(SceneObject slot, string name, string text)
    {
        if (slot.Find(name)?.Get<Text>() is not { } label) return null;
        label.Value = text;
        return label;
    }

    protected static Text? Write(SceneObject slot, string name, int number) => Write(slot, name, number.ToString(CultureInfo.InvariantCulture));

    /// <summary>What the avatar did.</summary>
    protected static void Write(SceneObject slot, string name, PlayerStatusData player, EPTStat stat) => Write(slot, name, player.VoduzStats.PTrackerStats[stat]);

    void CreateSlots()
    {
        var match = PBPlayDataManager.Instance;
        if (match.GetMainPlayerData() is not { } main) return;
        bool isTeamMatch = match.GameMode == EArenaGameMode.TeamVersus;
        foreach (var player in isTeamMatch ? Sorted(match.GetPlayersDataFromTeam(main.Team)) : [main]) CreateSlot(player, m_PlayerSlotTemplate, null);
        foreach (var player in Sorted(match.GetPlayersDataFromOponentTeam(main.Team) ?? [])) CreateSlot(player, m_OpponentSlotTemplate, null);
    }

    static IEnumerable<PlayerStatusData> Sorted(List<PlayerStatusData> players) => players.OrderByDescending(static player => player.VoduzStats.PTrackerStats[EPTStat.TotalScore]);
}
