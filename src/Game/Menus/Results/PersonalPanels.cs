using System.Globalization;
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Results;

/// <summary>A line for each mission.</summary>
public sealed class PBMissionsContentRenderer : TabsContentRenderer
{
    SceneObject? m_MissionPanelPrefab;

    public void Init(UIPanelMission[] missions)
    {
        foreach (var mission in missions)
            if (m_MissionPanelPrefab.Live()?.Copy(Root) is { } line)
            {
                line.SetActive(true);
                line.GetOrAdd<MissionPanelHandler>().UpdateContent(mission);
            }
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindGameObject(out m_MissionPanelPrefab!, "MissionPanelPrefab", setActive: false);
    }
}

/// <summary>What came in, and how far the three buddies are.</summary>
public sealed class PBRewardContentRenderer : TabsContentRenderer
{
    const string c_RewardRankedPointsTextId = "MainMenuLobby_RewardEarnRankedPts", c_RewardBuddyXpTextId = "MainMenuLobby_RewardBuddyXp";

    SceneObject? m_BuddyRecapPrefab, m_UITeamRecapContainer;

    public void Init(UIPanelRewards rewards)
    {
        Write("RewardRankedPoints", Localization.GetLocalizedText(c_RewardRankedPointsTextId, rewards.RankPts));
        Write("RewardCrystalPoints", "+ " + rewards.Crystals.ToString(CultureInfo.InvariantCulture));
        Write("RewardBuddiesXp", Localization.GetLocalizedText(c_RewardBuddyXpTextId, rewards.BuddyXp));
        foreach (var buddy in rewards.BuddyTeam)
            if (m_BuddyRecapPrefab.Live()?.Copy(m_UITeamRecapContainer) is { } line)
            {
                line.SetActive(true);
                line.GetOrAdd<BuddyXpRecapHandler>().UpdateContent(buddy);
            }
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindGameObject(out m_UITeamRecapContainer!, "BuddiesRecap");
        FindGameObject(out m_BuddyRecapPrefab!, "BuddyXpRecapPrefab", setActive: false);
    }

    void Write(string name, string text)
    {
        if (FindComponent<Text>(out var label, name)) label.Value = text;
    }
}
