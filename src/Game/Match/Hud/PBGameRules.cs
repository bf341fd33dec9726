using System.Globalization;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Scoring;

namespace PawBrawl.Match.Hud;

/// <summary>Clock and scores at the top of the picture.</summary>
public sealed class PBGameRules : TQBehaviour
{
    protected override void OnStart()
    {
        base.OnStart();
        if (GlobalScoreManager.Instance.Live() is { } scores) scores.OnScoreUpdate += RefreshTeamsGoalCount;
        VoduzNetworker.OnMainPlayerSpawn += Begin;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (GlobalScoreManager.Instance.Live() is { } scores) scores.OnScoreUpdate -= RefreshTeamsGoalCount;
        VoduzNetworker.OnMainPlayerSpawn -= Begin;
    }

    void Begin()
    {
        if (Object.Find("Timer") is { } timer) NetworkTimer.Instance.Live()?.SetArenaTimerUI(timer.GetOrAdd<ArenaTimerUI>());
        RefreshTeamsGoalCount();
    }

    void RefreshTeamsGoalCount()
    {
        if (!VoduzNetworker.IsMainPlayerSet || GlobalScoreManager.Instance.Live() is not { } scores) return;
        var team = VoduzNetworker.MainPlayer.Team;
        Write("AllyCrystalCountText", scores.GetTeamScore(team));
        Write("OpponentCrystalCountText", scores.GetTeamOpponentScore(team));
    }

    void Write(string name, int count)
    {
        if (Object.Find(name)?.Get<Text>() is { } text) text.Value = count.ToString(CultureInfo.InvariantCulture);
    }
}
