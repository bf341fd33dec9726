using System.Globalization;
using PawBrawl.App.Collectables;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Sound;

namespace PawBrawl.Benchmarks.Listening;

/// <summary>
/// How loud the game is to who plays it: menus, a match to its results, a gift, a catch, a card battle. With HEARD=FOLDER the recording stays there, and beside it
/// the list of all that sounded.
/// </summary>
public sealed class SoundMixBenchmark : Benchmark
{
    /// <summary>LUFS that nothing may pass, and dB between the loudest place and the softest.</summary>
    const double c_Loudest = -14, c_Spread = 6;

    /// <summary>dB. So much softer than the effects the music is no longer heard.</summary>
    const double c_Drowned = 6;

    /// <summary>Seconds in which an equal sound may not begin again, less a frame, and of a call in which its words are said.</summary>
    const double c_Apart = 0.05 - 1 / 60.0, c_WordsFrom = 0.2, c_WordsTo = 1;

    readonly Dictionary<string, double> m_Levels = [];

    public override IEnumerable<Figure> Measure()
    {
        using var game = new HeardGame();
        Figure Loudness(string place, (double From, double To) when) => new($"{place}: loudness", m_Levels[place] = game.Recorder.Meter.Of(when.From, when.To), "LUFS", c_Loudest);
        Figure Burst(string what, (double From, double To) when) => new($"{what}: its loudest .4 s", game.Recorder.Meter.Loudest(when.From, when.To), "LUFS", c_Loudest);

        game.Play("newcomer");
        yield return Loudness("menu", game.Play("wait 1800"));
        yield return Loudness("shop", game.Play("screen EssentialShop", "wait 900"));
        game.Play("screen MainMenuLobby", "wait 60");
        CollectableInventoryManager.CollectWithAnim(ECollectableType.Coin, 50, new(640, 360), spread: true);
        yield return Burst("gift of 50 crystals", game.Play("wait 180"));

        game.Play("match LD02 1", "at Battlefield 60s", "botplay", "wait 60");
        var fight = game.Play("wait 4200");
        var crunch = game.Play("clock 40", "wait 2280");
        yield return Loudness("match", fight);
        yield return Loudness("match, crunch time", crunch);
        yield return Loudness("results", game.Play("at MVP 60s", "at ResultScreen 60s", "wait 600"));
        game.Play("press HomeButton", "at PBMainLobby 60s");

        game.Play("scene ActionWorld", "hand sure", "wild Fluffkin 1 alone", "wait 60");
        yield return Loudness("land", game.Play("wait 600"));
        var capture = game.Play("catch TimingBar Easy");
        yield return Loudness("catch", capture);
        yield return Burst("catch", capture);
        yield return Loudness("map", game.Play("scene Overworld", "wait 900"));
        game.Play("battle raid watch");
        yield return Loudness("card battle", game.Play("wait 1800"));

        yield return new("loudest place against the softest", m_Levels.Values.Max() - m_Levels.Values.Min(), "dB", c_Spread);
        yield return new("most that the limiter took", SoundEngine.Current.Squeezed, "dB", 2);
        yield return new("highest point between samples", game.Recorder.Peak(), "dB", -0.5);
        yield return new("seconds of the match in which effects drown the music", 100 * Drowned(game, fight.From, crunch.To), "%", 50);
        yield return new("match while the announcer speaks, against him", AgainstWords(game, fight.From, crunch.To), "dB", -6);
        yield return new("sounds that begin twice within 50 ms", Twice(game.Sounds), "", 0);
        Keep(game);
    }

    static double Drowned(HeardGame game, double from, double to) =>
        game.Music.EachSecond(from, to).Zip(game.Effects.EachSecond(from, to)).Average(static second => second.First < second.Second - c_Drowned ? 1.0 : 0);

    /// <summary>The middle of all calls.</summary>
    static double AgainstWords(HeardGame game, double from, double to)
    {
        var calls = game.Sounds.Where(sound => sound.At >= from && sound.At < to && (sound.Event.Contains("_KO_") || sound.Event.Contains("_GamePhase_"))).Select(call =>
        {
            double words = game.Clear.Mean(call.At + c_WordsFrom, call.At + c_WordsTo), all = game.Recorder.Meter.Mean(call.At + c_WordsFrom, call.At + c_WordsTo);
            return 10 * Math.Log10(Math.Max(1e-3, Math.Pow(10, (all - words) / 10) - 1));
        }).Order().ToArray();
        return calls[calls.Length / 2];
    }

    static int Twice(List<HeardSound> sounds) =>
        sounds.GroupBy(static sound => sound.Event).Sum(static equal => equal.Zip(equal.Skip(1)).Count(static pair => pair.Second.At - pair.First.At < c_Apart));

    static void Keep(HeardGame game)
    {
        if (Environment.GetEnvironmentVariable("HEARD") is not { Length: > 0 } folder) return;
        Directory.CreateDirectory(folder);
        game.Recorder.Save(Path.Combine(folder, "heard.wav"));
        File.WriteAllLines(Path.Combine(folder, "heard.tsv"), game.Sounds.Select(static sound => string.Create(CultureInfo.InvariantCulture, $"{sound.At:0.000}\t{sound.Event}\t{sound.Volume:0.00}\t{sound.Far:0.00}")));
    }
}
