using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Netplay;

namespace PawBrawl.Desktop.Gallery;

/// <summary>The arena's things, to be played: "Mining" begins at a deposit.</summary>
public sealed class ArenaExhibit : Exhibit
{
    public override IEnumerable<string> Names => ["Mining"];

    public override void Show(string name)
    {
        PlayedStage.Open("LD02");
        _ = Play(new(1.8f, 0, 18.2f));
    }

    static async Task Play(Vector3 start)
    {
        if (await SparringMatch.Start(new StartArguments(EGameMode.Single, "gallery")) is not { } match) return;
        PlayedStage.Follow(match.AddPlayer(match.Runner.LocalPlayer, EPawBrawlTeam.Blue, start));
        Log.Info("Gallery: the fight is on");
    }
}
