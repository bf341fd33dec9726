using System.Collections;
using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.ActionWorld.Capture.Games;
using PawBrawl.Modes.ActionWorld.Capture.Hud;
using PawBrawl.Modes.ActionWorld.Capture.States;
using EFiringGesture = PawBrawl.Services.Input.Uninput.EFiringGesture;

namespace PawBrawl.Modes.ActionWorld.Capture.Practice;

/// <summary>
/// Plays the small games of a capture with keys and a finger as a person would: it is a little early or late, forgets an
/// arrow, trembles. For tests, measurements and pictures.
/// </summary>
public sealed class PracticeHand : TQBehaviour
{
    const int c_Finger = 1;

    /// <summary>Of an average hand. Seconds early or late; wrong arrows, growing with their number; taps a second.</summary>
    const double c_Late = 0.042, c_Forgets = 0.003, c_Taps = 6.1, c_TapsVary = 0.45;

    /// <summary>Sideways, for each unit of speed; and how fast it dares to go for each unit of room.</summary>
    const double c_Trembles = 0.0156, c_Pace = 20, c_Fastest = 400;

    /// <summary>Seconds to find somebody in a crowd, and more for each one in it; seconds to point at him; wrong ones of all.</summary>
    const double c_Looks = 0.3, c_LooksEach = 0.045, c_Points = 0.32, c_WrongOnes = 0.04;

    Random m_Random = new(1);
    QuickTimeEvent? m_Game;
    Routine? m_Play;

    /// <summary>How clumsy it is: 1 is average, 0 never fails, at 9 it hardly ever succeeds.</summary>
    [NotSetting] public double Clumsiness { get; set; } = 1;

    [NotSetting] public int Seed { set => m_Random = new(value); }

    static InputDevices Devices => World.Get<InputDevices>();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var game = (Capture.Current.Live()?.StateMachine.TopState as CaptureStateQTE)?.Game.Live();
        if (ReferenceEquals(game, m_Game)) return;
        CoroutineManager.StopCoroutine(m_Play);
        LetGo();
        m_Game = game;
        if (game != null) m_Play = CoroutineManager.StartCoroutine(Play(game), owner: this);
    }

    protected override void OnDestroyed()
    {
        CoroutineManager.StopCoroutine(m_Play);
        LetGo();
        base.OnDestroyed();
    }

    /// <summary>It may be stopped in the middle of a press.</summary>
    static void LetGo()
    {
        if (World.Loop.TryGet<InputDevices>() is not { } devices) return;
        devices.TellFinger(c_Finger, default, isDown: false);
        devices.Tell(EKey.Space, false);
    }

    IEnumerator Play(QuickTimeEvent game) => game switch
    {
        TimingBar bar => TapInTime(bar, bar.GetProgressRatio, bar.SelectedGoal),
        TimingCircle circle => TapInTime(circle, () => circle.CurrentRatio, circle.SelectedGoal),
        SwipeQTE swipes => Repeat(swipes),
        SurgeonQTE maze => Pull(maze),
        TappingQTE tapping => TapOften(tapping),
        BuddyFinderQTE crowd => Find(crowd),
        _ => throw new NotSupportedException(game.ToString()),
    };

    /// <summary>Sees the mark pass the goal twice in one direction, and so knows when it will again.</summary>
    IEnumerator TapInTime(QuickTimeEvent game, Func<float> ratio, float goal)
    {
        yield return Seconds(0.3);
        double first = double.NaN, again = double.NaN;
        for (float last = ratio(); double.IsNaN(again); last = ratio())
        {
            yield return null;
            if (last >= goal || ratio() < goal) continue;
            // Between two frames, as an eye sees it.
            double at = World.Clock.RealTime - World.Clock.RealDelta * (ratio() - goal) / (ratio() - last);
            (first, again) = double.IsNaN(first) ? (at, double.NaN) : (first, 2 * at - first);
        }
        double tap = again + Normal(c_Late * Clumsiness);
        while (World.Clock.RealTime + World.Clock.RealDelta < tap) yield return null;
        yield return Tap(EKey.Space);
    }

    IEnumerator Repeat(SwipeQTE game)
    {
        yield return Tap(EKey.Space);
        int length = game.Gestures.Count;
        for (int next = 0; !game.IsOver;)
        {
            while (!game.CanSwipe)
            {
                if (game.IsOver) yield break;
                yield return null;
            }
            yield return Seconds(0.25);
            bool forgets = m_Random.NextDouble() < c_Forgets * Clumsiness * (length - 1) * (length - 1);
            var right = game.Gestures[next];
            var shown = forgets ? (EFiringGesture)((int)(right + m_Random.Next(2)) % 4 + 1) : right;
            yield return Swipe(shown);
            if (shown == right) next = Math.Min(next + 1, length - 1);
        }
    }

    IEnumerator Swipe(EFiringGesture way)
    {
        var at = World.Get<UserInterface>().ScreenSize / 2;
        var step = way switch { EFiringGesture.LeftMove => -Vector2.UnitX, EFiringGesture.RightMove => Vector2.UnitX, EFiringGesture.UpMove => Vector2.UnitY, _ => -Vector2.UnitY };
        for (int i = 0; i < 5; i++)
        {
            Devices.TellFinger(c_Finger, at + step * i * 25, isDown: true);
            yield return null;
        }
        Devices.TellFinger(c_Finger, at, isDown: false);
        yield return null;
        yield return null;
    }

    /// <summary>Slower where there is less room, as everybody does.</summary>
    IEnumerator Pull(SurgeonQTE game)
    {
        yield return Seconds(0.6);
        var item = game.DraggableItem.Object;
        float scale = item.Get<Area>()!.Canvas!.ScaleFactor, cell = Vector3.Distance(game.Path[0], game.Path[1]) / scale;
        while (!game.IsOver)
        {
            // As fast as is safe, or as the time that is left asks for.
            double hurry = (game.Path.Count - 1) * cell / Math.Max(0.1, 0.8 * game.TimeLeft);
            double speed = Math.Min(c_Fastest, Math.Max(hurry, game.Room * c_Pace)) * Math.Max(1, Clumsiness / 2);
            var (at, drift) = (item.Position.XY(), Vector2.Zero);
            Devices.TellFinger(c_Finger, at, isDown: true);
            yield return null;
            yield return null;
            for (int next = game.Path.Count - 2; next >= 0 && !game.IsOver;)
            {
                var way = game.Path[next].XY() - at;
                float step = (float)speed * scale * World.Clock.RealDelta;
                if (way.Length() <= step && --next >= 0) continue;
                at += way.NormalizedSafe() * Math.Min(step, way.Length());
                // Trembling is corrected within a few tenths of a second.
                float share = Math.Min(1, World.Clock.RealDelta / 0.15f);
                float reach = (float)(c_Trembles * speed * Clumsiness) * scale;
                drift = drift * (1 - share) + new Vector2(Normal(reach), Normal(reach)) * MathF.Sqrt(2 * share);
                Devices.TellFinger(c_Finger, at + drift, isDown: true);
                yield return null;
                if (Vector2.Distance(item.Position.XY(), at) > cell * scale) break;
            }
            Devices.TellFinger(c_Finger, at, isDown: false);
            yield return Seconds(0.4);
        }
    }

    IEnumerator TapOften(TappingQTE game)
    {
        yield return Seconds(0.5);
        double pace = Math.Max(1, c_Taps + Normal(c_TapsVary)) / Math.Max(1, Clumsiness / 3), due = 0;
        // Stopping in time needs as much luck as care.
        int stops = Clumsiness <= 0 || m_Random.NextDouble() < 0.5 ? 0 : -1;
        while (!game.IsOver && game.TappingLeft > stops)
        {
            due += 1 / pace;
            yield return Tap(EKey.Space);
            for (due -= 2 * World.Clock.RealDelta; due > 0; due -= World.Clock.RealDelta) yield return null;
        }
    }

    IEnumerator Find(BuddyFinderQTE game)
    {
        yield return Tap(EKey.Space);
        while (!game.IsRunning) yield return null;
        while (!game.IsOver)
        {
            var crowd = game.PlayArea.Object.GetAll<BuddyFinderBuddiesHandler>().FindAll(static buddy => buddy.CanMove);
            yield return Seconds(Math.Max(0.1, c_Looks + c_LooksEach * crowd.Count + Normal(0.12)) * Math.Max(0.5, Clumsiness));
            bool isWrong = m_Random.NextDouble() < c_WrongOnes * Clumsiness * Clumsiness;
            var screen = new Rect(0, 0, World.Get<UserInterface>().ScreenSize.X, World.Get<UserInterface>().ScreenSize.Y);
            var seen = crowd.FindAll(buddy => buddy.IsGood != isWrong && buddy.CanMove && screen.Contains(buddy.Object.Position.XY()));
            if (seen.Count == 0) continue;
            var chosen = seen[m_Random.Next(seen.Count)].Object;
            yield return Seconds(c_Points);
            Devices.TellFinger(c_Finger, chosen.Position.XY(), isDown: true);
            yield return null;
            yield return null;
            Devices.TellFinger(c_Finger, chosen.Position.XY(), isDown: false);
            yield return null;
        }
    }

    /// <summary>Not on what lies over the game.</summary>
    static IEnumerator Tap(EKey key)
    {
        while (!QTEInput.IsPlayed) yield return null;
        Devices.Tell(key, true);
        yield return null;
        Devices.Tell(key, false);
        yield return null;
    }

    static IEnumerator Seconds(double seconds)
    {
        yield return Wait.RealSeconds((float)seconds);
    }

    float Normal(double reach) => (float)(reach * Math.Sqrt(-2 * Math.Log(1 - m_Random.NextDouble())) * Math.Cos(2 * Math.PI * m_Random.NextDouble()));
}
