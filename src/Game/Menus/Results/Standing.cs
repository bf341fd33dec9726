using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Online.Matchmaking;
using TQMulti.Data;

namespace PawBrawl.Menus.Results;

/// <summary>Writes how a match ended for the player into the part of that name: his place, or the crystals of both teams.</summary>
static class Standing
{
    static readonly string[] s_Medals = ["rank-gold", "rank-silver", "rank-bronze"];

    public static void Show(SceneObject? screen)
    {
        var match = PBPlayDataManager.Instance;
        if (screen.Live()?.Find("Standing") is not { } root || match.GetMainPlayerData() is not { } player) return;
        bool isTeamMatch = match.GameMode == EArenaGameMode.TeamVersus;
        // Nobody is told that he is the first of those who have nothing.
        root.SetActive(isTeamMatch || !match.IsDraw);
        root.Find("Alone")?.SetActive(!isTeamMatch);
        root.Find("Sides")?.SetActive(isTeamMatch);
        if (!isTeamMatch) ShowPlace(root, match.GetPlace(player));
        Write(root, "OwnCrystalText", match.GetTeamScore(player.Team));
        Write(root, "OwnSideText", match.GetTeamScore(player.Team));
        Write(root, "OtherSideText", Other(player.Team) is { } other ? match.GetTeamScore(other) : 0);
    }

    /// <summary>In one word.</summary>
    public static string Outcome(bool isWinning) => Localization.GetLocalizedText(isWinning ? "Winner" : PBPlayDataManager.Instance.IsDraw ? "Draw" : "Loser");

    /// <summary>What decided the match: where each fights for himself, his score; in a team, what he carried.</summary>
    public static int Crystals(PlayerStatusData player) =>
        PBPlayDataManager.Instance is { GameMode: not EArenaGameMode.TeamVersus } match ? match.GetTeamScore(player.Team) : player.CollectedCrystal;

    public static EPawBrawlTeam? Other(EPawBrawlTeam own) => PBPlayDataManager.Instance.PlayerStatusDatas.FirstOrDefault(player => player.Team != own)?.Team;

    public static void Write(SceneObject root, string name, int number) => Write(root, name, DisplayHelper.DisplayWithThousandsSeparator(number, "n0"));

    public static void Write(SceneObject root, string name, string text)
    {
        if (root.Find(name)?.Get<Text>() is { } label) label.Value = text;
    }

    /// <summary>The number of a place, gold for the first.</summary>
    public static void ShowMedal(SceneObject root, int place)
    {
        if (root.Find("Medal") is not { } medal) return;
        medal.SetActive(true);
        if (medal.Get<Image>() is { } face) face.Style = place <= s_Medals.Length ? s_Medals[place - 1] : "rank-place";
        Write(medal, "MedalText", place);
    }

    static void ShowPlace(SceneObject root, int place)
    {
        ShowMedal(root, place);
        Write(root, "PlaceText", Localization.GetLocalizedText("Place_Of", Localization.GetLocalizedText($"Place_{place}"), PBPlayDataManager.Instance.PlayerStatusDatas.Count));
    }
}
