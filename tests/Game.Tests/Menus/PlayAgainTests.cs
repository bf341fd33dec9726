/*
 * Checks that the results screen shows each player's answer to playing again beside the right
 * portrait, also after someone has left. The test keeps a finished match with two players, spawns
 * a party record for each, and lets the renderer fill two places under a root object. Shown turns
 * the visible places into text, which is compared before and after one record is despawned.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Game.Tests.Match;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Menus.Party;
using PawBrawl.Menus.Results;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Parties;
using TQMulti.Data;

namespace PawBrawl.Game.Tests.Menus;

public sealed class PlayAgainTests
{
    [Fact]
    public void Each_answer_stands_beside_the_face_of_who_gave_it_also_when_others_have_left()
    {
        using var arena = new ArenaGame();
        string[] names = ["Ada", "Ben"];
        PBPlayDataManager.Instance.Keep(EArenaGameMode.TeamVersus, [.. names.Select(static name => new PlayerStatusData { PlayerName = name, AvatarThumbnail = new(name, "box") })], new Dictionary<EPawBrawlTeam, int>(), EPawBrawlTeam.Red);
        var records = names.Select((name, number) =>
        {
            // The records belong to players 5 and 6, so a player's number can't be mistaken for a
            // place in the list, which is 0 or 1.
            var record = arena.Match.Runner.Spawn(World.Assets.Load<SceneObject>("PawBrawl/Party/FusionPartyPlayerData")!, input: new PlayerRef(number + 5)).Get<FusionPartyPlayerData>()!;
            // The name is set by reflection and equals the PlayerName kept above, the one thing
            // both sets of data share.
            typeof(FusionPartyPlayerData).GetProperty(nameof(FusionPartyPlayerData.PlayFabDisplayName))!.SetValue(record, name);
            return record;
        }).ToList();
        arena.Frames(3);
        records[1].PlayAgain = EPlayAgainState.Accepted;

        var root = new SceneObject("Answers");
        foreach (int number in new[] { 0, 1 }) World.Assets.Load<SceneObject>("UI/PawBrawl/Menu/Play/Result/Answer")!.Copy(root).Name = $"PlayerPlayAgainInfo_0{number}";
        var answers = new TQObject().AddTQComponent<ResultPlayAgainStateRenderer>();
        answers.SetRoot(root);
        // Ada has not answered, so her text is the name, a space and nothing, which makes two
        // spaces before the bar.
        Assert.Equal("Ada  | Ben again", Shown());
        records[0].Despawn();
        arena.Frames(3);
        answers.UpdateChecksStates();
        Assert.Equal("Ben again", Shown());
        arena.TakeErrors(); // it belongs to no screen here

        // Hidden places are skipped, so a player who left vanishes from the text instead of
        // leaving a gap.
        string Shown() => string.Join(" | ", root.Children.Where(static place => place.Active).Select(static place => $"{place.Find("Portrait")!.Get<Image>()!.Sprite?.Name} {(place.Find("Check")!.Active ? "again" : "")}"));
    }
}
