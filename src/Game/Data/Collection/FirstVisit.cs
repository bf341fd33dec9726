using PawBrawl.Data.Sheets.Exploration;

namespace PawBrawl.Data.Collection;

/// <summary>A new player begins with little, so that there is something to find. Whoever plays already keeps all he has.</summary>
public static class FirstVisit
{
    const int c_Youngest = 1;
    const string c_TestTeam = "Battle Test";

    /// <summary>Whoever opens a side mode calls this first.</summary>
    public static void Begin()
    {
        DataManager.InitFakeDatabase(Choose);
        // Earlier players have a second team that was never meant to be read.
        foreach (var team in DataManager.MyPlayerTeams)
            if (team.DisplayName == c_TestTeam || IsNumberedAbroad(team)) DataManager.SetData(Numbered(team));
    }

    /// <summary>The player has never named it, and has changed the language since.</summary>
    static bool IsNumberedAbroad(TeamData team)
    {
        string number = $" {team.TeamOrder + 1:00}";
        return team.DisplayName is { } name && name.EndsWith(number, StringComparison.Ordinal) && name != Numbered(team).DisplayName && Localization.InEveryLanguage("Squad").Contains(name[..^number.Length]);
    }

    /// <summary>Named as teams are that the player makes himself, until he finds a better name.</summary>
    static TeamData Numbered(TeamData team) => team with { DisplayName = $"{Localization.GetLocalizedText("Squad")} {team.TeamOrder + 1:00}" };

    /// <summary>Of all that was laid out: the fighters of the first team, while they are young, and a handful of nets.</summary>
    static void Choose()
    {
        var teams = DataManager.MyPlayerTeams;
        foreach (var team in teams.Skip(1))
        {
            DataManager.GetTeamBuddiesLink(team.ID).ForEach(DataManager.RemoveData);
            DataManager.RemoveData(team);
        }
        DataManager.SetData(Numbered(teams[0]));
        var fighters = DataManager.GetTeamBuddies(teams[0].ID);
        DataManager.MyPlayerBuddies.Except(fighters).ToList().ForEach(DataManager.RemoveData);
        foreach (var fighter in fighters) DataManager.SetData(fighter with { Age = c_Youngest });

        var bag = DataManager.MyInventoryData;
        bag.Elements.Clear();
        foreach (var (net, amount) in ((ENetType, int)[])[(ENetType.Base, -1), (ENetType.Bronze, 3), (ENetType.Silver, 1)]) bag.AddElement(new CaptureNetData(net), amount);
    }
}
