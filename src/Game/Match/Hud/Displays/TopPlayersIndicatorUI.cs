using System.Globalization;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>The best players, and the own place among all.</summary>
public sealed class TopPlayersIndicatorUI : TQBehaviour
{
    Text? m_PlayerRankText, m_PlayerRankSuffixText, m_PlayerCountText;
    PlayerRankSlot[] m_TopPlayerSlots = [];

    public static string GetRankSuffix(int rank) => Localization.GetLocalizedText(rank is >= 1 and <= 3 ? $"PlaceEnding_{rank}" : "PlaceEnding_n");

    public static string GetPlayerName(VoduzNetworker? player) =>
        player == null ? "" : player.IsLocalPlayer ? Localization.GetLocalizedText("Standing_You") : player.NetworkPlayerStatus.Live()?.PlayerName ?? "";

    public void Refresh()
    {
        if (!VoduzNetworker.IsMainPlayerSet || GlobalScoreManager.Instance.Live() is not { } scores) return;
        var players = scores.GetLeaderboard().OrderBy(static p => p.CrystalCount).ThenBy(p => p.Team == scores.CurrentLeadingTeam).Reverse().ToArray();
        for (int i = 0; i < m_TopPlayerSlots.Length && i < players.Length; i++)
        {
            m_TopPlayerSlots[i].Setup(PlaceOf(players[i]), GetPlayerName(players[i]), players[i].IsLocalPlayer, players[i].Team == VoduzNetworker.MainPlayer.Team);
            m_TopPlayerSlots[i].SetCrystalScore(players[i].CrystalCount);
        }
        int own = PlaceOf(VoduzNetworker.MainPlayer);
        Write(m_PlayerRankText, own.ToString(CultureInfo.InvariantCulture));
        Write(m_PlayerRankSuffixText, GetRankSuffix(own));
        Write(m_PlayerCountText, "/" + players.Length.ToString(CultureInfo.InvariantCulture));

        // Of equals the one who led first wins: nobody else is told that he is the first.
        int PlaceOf(VoduzNetworker player) => scores.GetRank(player)
            + (player.Team != scores.CurrentLeadingTeam && Array.Exists(players, other => other.Team == scores.CurrentLeadingTeam && other.CrystalCount == player.CrystalCount) ? 1 : 0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_PlayerRankText = Object.Find("PlayerRankText")?.Get<Text>();
        m_PlayerRankSuffixText = Object.Find("PlayerRankSuffixText")?.Get<Text>();
        m_PlayerCountText = Object.Find("PlayerCountText")?.Get<Text>();
        m_TopPlayerSlots = [.. Object.GetAll<PlayerRankSlot>(includeInactive: true)];
        if (m_TopPlayerSlots.Length == 0) TQLog.Error("BattleGUI.TopPlayerSlots not founds");
    }

    /// <summary>The scene makes its interface before all else.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        if (GlobalScoreManager.Instance.Live() is { } scores) scores.OnScoreUpdate += Refresh;
        if (GameplayEventsManager.Instance.Live() is not { } events) return;
        if (events.IsGameStarted) Refresh();
        else events.OnStartGame += Refresh;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (GlobalScoreManager.Instance.Live() is { } scores) scores.OnScoreUpdate -= Refresh;
        if (GameplayEventsManager.Instance.Live() is { } events) events.OnStartGame -= Refresh;
    }

    static void Write(Text? text, string value)
    {
        if (text != null) text.Value = value;
    }
}
