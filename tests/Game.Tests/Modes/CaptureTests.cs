using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Input;
using PawBrawl.Modes.ActionWorld.Capture;
using PawBrawl.Modes.ActionWorld.Capture.Games;
using PawBrawl.Modes.ActionWorld.Capture.Hud;
using PawBrawl.Modes.ActionWorld.Capture.States;
using EFiringGesture = PawBrawl.Services.Input.Uninput.EFiringGesture;

namespace PawBrawl.Game.Tests.Modes;

public sealed class CaptureTests : IClassFixture<CaptureGame>
{
    readonly CaptureGame m_World;

    /// <summary>The same mazes and crowds come each time.</summary>
    public CaptureTests(CaptureGame game) => (m_World, Lehmer.Seed) = (game, 1);

    public static TheoryData<ECaptureQTE, EDifficultyQTE> Games()
    {
        var all = new TheoryData<ECaptureQTE, EDifficultyQTE>();
        for (var game = ECaptureQTE.TimingBar; game < ECaptureQTE.Count; game++)
            for (var difficulty = EDifficultyQTE.Easy; difficulty < EDifficultyQTE.Count; difficulty++) all.Add(game, difficulty);
        return all;
    }

    [Theory]
    [MemberData(nameof(Games))]
    public void Each_game_can_be_won_lost_and_given_up(ECaptureQTE game, EDifficultyQTE difficulty)
    {
        var capture = m_World.Practice.Play(game, difficulty);
        float strength = capture.BuddyCapturePoint;
        m_World.Play(capture, clumsiness: 0, until: () => CaptureGame.StateOf(capture) == ECaptureState.BuddyTouched);
        Assert.True(capture.BuddyCapturePoint < strength);
        int tries = capture.TryCount;
        m_World.Play(capture, clumsiness: 90, until: () => capture.TryCount < tries);
        m_World.Game.Until(() => CaptureGame.StateOf(capture) == ECaptureState.QTE);
        GiveUp(capture);
        m_World.Game.Until(() => capture == null);
        Assert.Null(World.Find(game.ToString()));
    }

    [Fact]
    public void A_caught_creature_is_the_players_before_anybody_cheers()
    {
        var capture = m_World.Practice.Catch(EBuddy.Duzod, age: 1, ENetType.Gold);
        string id = capture.Buddy.BuddyData!.Value.ID;
        int knowledge = BuddyMarket.Knowledge;
        m_World.Play(capture, clumsiness: 0, until: () => CaptureGame.StateOf(capture) == ECaptureState.BuddyCaptured);
        Assert.Contains(DataManager.MyPlayerBuddies, buddy => buddy.ID == id);
        Assert.True(BuddyMarket.Knowledge > knowledge);
        Assert.Equal(0, capture.Net.CaptureNetData!.Amount);
        GiveUp(capture);
        Assert.Equal(ECaptureState.BuddyCaptured, CaptureGame.StateOf(capture));
        m_World.Game.Until(() => capture == null);
        Assert.Contains(DataManager.MyPlayerBuddies, buddy => buddy.ID == id);
        Assert.Equal(1, World.Clock.TimeScale, 2);
    }

    [Fact]
    public void One_that_the_net_cannot_hold_strikes_back_without_a_game()
    {
        var capture = m_World.Practice.Catch(EBuddy.Ridazov, age: 5, ENetType.Base);
        var seen = new HashSet<ECaptureState?>();
        m_World.Game.Until(() => capture == null || !seen.Add(CaptureGame.StateOf(capture)) && false, 20);
        Assert.Contains(ECaptureState.BuddyAttack, seen);
        Assert.DoesNotContain(ECaptureState.QTE, seen);
    }

    [Fact]
    public void It_gets_away_when_all_tries_are_lost()
    {
        var capture = m_World.Practice.Catch(EBuddy.Vuzizo, age: 3, ENetType.Base);
        int tries = capture.TryCount, missed = 0;
        ECaptureState? last = null;
        m_World.Play(capture, clumsiness: 30, until: () =>
        {
            var state = CaptureGame.StateOf(capture);
            if (state != last && state == ECaptureState.BuddyMissed) missed++;
            last = state;
            return state == ECaptureState.BuddyEscaped;
        });
        Assert.Equal(tries - 1, missed);
        m_World.Game.Until(() => capture == null);
    }

    [Fact]
    public void A_wall_is_felt_however_quick_the_hand_is()
    {
        var capture = m_World.Practice.Play(ECaptureQTE.SurgeonQTE, EDifficultyQTE.Hard);
        var game = GameOf<SurgeonQTE>(capture);
        var (start, goal) = (game.DraggableItem.Object.Position, game.Path[0]);
        m_World.Devices.TellFinger(1, start.XY(), isDown: true);
        m_World.Game.Frames(2);
        m_World.Devices.TellFinger(1, goal.XY(), isDown: true);
        m_World.Game.Frames(2);
        m_World.Devices.TellFinger(1, goal.XY(), isDown: false);
        m_World.Game.Frames(2);
        Assert.False(game.IsOver);
        Assert.False(game.IsPerfect());
        // The board still shakes.
        Assert.InRange(System.Numerics.Vector3.Distance(start, game.DraggableItem.Object.Position), 0, game.Room * 3);
        m_World.End(capture);
    }

    [Theory]
    [InlineData(5, 0.3f)]
    [InlineData(7, 0.45f)]
    [InlineData(9, 0.6f)]
    [InlineData(12, 0.7f)]
    public void Each_maze_has_a_bend_and_left_is_as_likely_as_right(int rows, float chanceOfTurning)
    {
        const int c_Mazes = 20_000;
        int straight = 0, left = 0, right = 0;
        for (int i = 0; i < c_Mazes; i++)
        {
            MazePath.Generate(9, rows, chanceOfTurning, out var path);
            var steps = path.Zip(path.Skip(1), static (from, to) => to.X - from.X).ToArray();
            if (Array.TrueForAll(steps, static step => step == 0)) straight++;
            left += steps.Count(static step => step < 0);
            right += steps.Count(static step => step > 0);
        }
        Assert.Equal(0, straight);
        Assert.InRange((double)left / (left + right), 0.49, 0.51);
    }

    [Fact]
    public void A_pad_pulls_through_the_maze_and_points_into_the_crowd()
    {
        var capture = m_World.Practice.Play(ECaptureQTE.SurgeonQTE, EDifficultyQTE.Easy);
        var maze = GameOf<SurgeonQTE>(capture);
        Steer(() => maze.DraggableItem.Object.Position, maze.Path.Reverse().ToList(), () => maze.IsOver);
        Assert.True(maze.IsPerfect());
        m_World.End(capture);

        capture = m_World.Practice.Play(ECaptureQTE.BuddyFinderQTE, EDifficultyQTE.Easy);
        var crowd = GameOf<BuddyFinderQTE>(capture);
        m_World.Game.Frames(2);
        // It asks for what he has in his hands, before he touches it again.
        Assert.True(crowd.Object.Find("Prompt")!.Find("Pad")!.Active);
        m_World.Devices.Tell(EKey.JoystickButton0, true);
        m_World.Game.Frames(2);
        m_World.Devices.Tell(EKey.JoystickButton0, false);
        m_World.Game.Until(() => crowd.IsRunning);
        var wanted = crowd.PlayArea.Object.GetAll<BuddyFinderBuddiesHandler>().FindAll(static buddy => buddy.IsGood);
        var pointer = crowd.Object.Find("PadPointer")!;
        m_World.Game.Until(() =>
        {
            // Whoever is nearest now: some leave the picture on the way.
            var way = wanted.ConvertAll(buddy => (buddy.Object.Position - pointer.Position).XY()).MinBy(static way => way.Length());
            // The stick is pushed less the nearer it comes, so it stays a little behind who walks on.
            bool isThere = way.Length() < 30;
            m_World.Devices.TellSticks(isThere ? default : way.NormalizedSafe() * Math.Min(1, way.Length() / 60), default);
            m_World.Devices.Tell(EKey.JoystickButton0, isThere && World.Clock.Frame % 8 < 4);
            return crowd.BuddiesFound > 0 || crowd.IsOver;
        });
        m_World.Devices.TellSticks(default, default);
        m_World.Devices.Tell(EKey.JoystickButton0, false);
        int found = crowd.BuddiesFound;
        m_World.End(capture);
        Assert.Equal(1, found);
    }

    [Theory]
    [InlineData(EKey.Space, false, 1)]
    [InlineData(EKey.Mouse0, true, 1)]  // it counts as a finger, too
    [InlineData(EKey.Mouse1, true, 1)]
    [InlineData(EKey.Mouse0, false, 0)] // on one of the bands
    [InlineData(EKey.JoystickButton0, false, 1)]
    public void One_press_is_one_tap(EKey key, bool isInside, int taps)
    {
        var capture = m_World.Practice.Play(ECaptureQTE.TappingQTE, EDifficultyQTE.Easy);
        m_World.Game.Until(() => CaptureGame.StateOf(capture) == ECaptureState.QTE);
        var heard = new List<EFiringGesture>();
        capture.CaptureUI.QTEInput.OnAction += heard.Add;
        m_World.Devices.TellMouse(isInside ? new(640, 360) : new(640, 30));
        m_World.Game.Frames(2);
        m_World.Devices.Tell(key, true);
        m_World.Game.Frames(3);
        m_World.Devices.Tell(key, false);
        m_World.Game.Seconds(0.5);
        Assert.Equal(Enumerable.Repeat(EFiringGesture.SingleTap, taps), heard);
        m_World.End(capture);
    }

    [Theory]
    [InlineData(0, 2, 3, 1)]
    [InlineData(2, 2, 3, 2)]
    [InlineData(3, 2, 3, 0)]
    public void A_place_for_a_try_is_open_used_up_or_closed(int place, int left, int most, int state) => Assert.Equal(state, CaptureNetBar.GetSlotState(place, left, most));

    [Fact]
    public void Who_is_preferred_mostly_comes_first()
    {
        var order = new PreferedRandom<int>(0.9f, 0.2f, 0.3f);
        int early = Enumerable.Range(0, 2000).Count(_ => order.RandomizePrefered([1], [2])[0] == 1);
        Assert.InRange(early / 2000.0, 0.86, 0.92);
        Assert.Equal([1, 1, 2, 3], order.RandomizePrefered([1, 1], [2, 3]).Order());
    }

    T GameOf<T>(Capture capture) where T : QuickTimeEvent
    {
        m_World.Game.Until(() => CaptureGame.StateOf(capture) == ECaptureState.QTE);
        return (T)((CaptureStateQTE)capture.StateMachine.TopState!).Game!;
    }

    /// <summary>With the stick, from corner to corner.</summary>
    void Steer(Func<System.Numerics.Vector3> at, List<System.Numerics.Vector3> way, Func<bool> until)
    {
        int next = 0;
        m_World.Game.Until(() =>
        {
            if ((way[next] - at()).Length() < 4 && next < way.Count - 1) next++;
            m_World.Devices.TellSticks((way[next] - at()).XY().NormalizedSafe(), default);
            return until();
        });
        m_World.Devices.TellSticks(default, default);
    }

    /// <summary>Holds the button as long as it asks for.</summary>
    void GiveUp(Capture capture)
    {
        m_World.Devices.Tell(EKey.Escape, true);
        m_World.Game.Seconds(1);
        m_World.Devices.Tell(EKey.Escape, false);
        m_World.Game.Frames(2);
    }
}
