using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Modes.ActionWorld.Capture;
using PawBrawl.Modes.ActionWorld.Capture.States;

namespace PawBrawl.Game.Tests.Modes;

public sealed class CaptureTests(CaptureGame world) : IClassFixture<CaptureGame>
{
    public static TheoryData<ECaptureQTE, EDifficultyQTE> Games()
    {
        var all = new TheoryData<ECaptureQTE, EDifficultyQTE>();
        for (var game = ECaptureQTE.TimingBar; game < ECaptureQTE.Count; game++)
            for (var difficulty = EDifficultyQTE.Easy; difficulty < EDifficultyQTE.Count; difficulty++) all.Add(game, difficulty);
        return all;
    }

    [Theory]
    [MemberData(nameof(Games))]
    public void Each_game_can_be_won_and_lost(ECaptureQTE game, EDifficultyQTE difficulty)
    {
        var capture = world.Practice.Play(game, difficulty);
        float strength = capture.BuddyCapturePoint;
        world.Play(capture, clumsiness: 0, until: () => CaptureGame.StateOf(capture) == ECaptureState.BuddyTouched);
        Assert.True(capture.BuddyCapturePoint < strength);
        int tries = capture.TryCount;
        world.Play(capture, clumsiness: 30, until: () => capture.TryCount < tries);
        world.End(capture);
    }
}
