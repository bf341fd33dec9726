/*
 * Dresses an avatar in 200 generated outfits and measures how long each takes until the skin
 * reports back, what stays in memory and how many come out incomplete. Two games run one after the
 * other on the same data folder, so the second finds what the first left there. Wear does the
 * changes and leaves its results in the fields, which Measure has to read before the next call
 * resets them.
 */
using PawBrawl.Data.Skins;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Sparring;

namespace PawBrawl.Benchmarks;

/// <summary>Somebody who tries on everything he has: each change must be there at once, and none may stay in memory.</summary>
public sealed class OutfitBenchmark : Benchmark
{
    const int c_Changes = 200;

    double m_Longest, m_Sum;
    int m_Missing;

    public override IEnumerable<Figure> Measure()
    {
        string folder = Directory.CreateTempSubdirectory("outfits").FullName;
        foreach (string start in new[] { "first start, models are built", "later starts" })
        {
            using var game = new TestGame(new GameOptions { Headless = false, ContentFolder = ProgramOptions.FindContent(), DataFolder = folder });
            game.AddContent();
            game.Loop.Add(new Visuals());
            RSD.SetRSDPath(SparringMatch.c_Sheets);
            var skin = World.Assets.Load<SceneObject>("Characters/Voduz/VoduzUI")!.Copy().Get<AvatarSkin>()!;
            // One change beforehand keeps the cost of the very first dressing out of the longest
            // time.
            Wear(game, skin, 1); // what he comes in with
            Wear(game, skin);
            yield return new($"{c_Changes} changes of outfit, {start}: the longest", m_Longest, "ms");
            if (start != "later starts") continue;
            // Taken after a run through the same outfits, so what a first wearing loads is already
            // in this number and only growth by repetition counts as kept.
            long before = GC.GetTotalMemory(forceFullCollection: true);
            Wear(game, skin);
            double kept = GC.GetTotalMemory(forceFullCollection: true) - before;
            yield return new($"{c_Changes} changes of outfit, each known: the longest", m_Longest, "ms", 50);
            yield return new($"{c_Changes} changes of outfit, each known: on average", m_Sum / c_Changes, "ms");
            yield return new($"{c_Changes} changes of outfit: kept in memory", kept / 1024, "KB", 256);
            yield return new($"{c_Changes} changes of outfit: pieces that are missing", m_Missing, "", 0);
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>A change is over when every piece can be seen, frames in between included.</summary>
    void Wear(TestGame game, AvatarSkin skin, int changes = c_Changes)
    {
        (m_Longest, m_Sum, m_Missing) = (0, 0, 0);
        for (int i = 0; i < changes; i++)
        {
            // Null means no answer yet, true that all pieces are there, false that some are
            // missing. Frames run until the callback has set it, which may also happen during the
            // call itself.
            bool? isWhole = null;
            // The name depends on the index alone, so every run asks for "Outfit 0" to "Outfit
            // 199" again.
            var config = AvatarSkinConfigData.GenerateRandomSkin("Outfit " + i);
            var clock = System.Diagnostics.Stopwatch.StartNew();
            skin.SetSkinAndLoadAssets(config, whole => isWhole = whole);
            while (isWhole == null) game.Frames();
            double time = clock.Elapsed.TotalMilliseconds;
            (m_Longest, m_Sum) = (Math.Max(m_Longest, time), m_Sum + time);
            if (isWhole == false) m_Missing++;
        }
    }
}
