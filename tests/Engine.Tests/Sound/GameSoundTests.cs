using PawBrawl.Engine.Sound;
using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Tests.Sound;

/// <summary>The game's own sounds, measured.</summary>
public sealed class GameSoundTests
{
    [Fact]
    public void Every_recipe_reaches_the_level_of_its_family_without_clicks()
    {
        var book = new RecipeBook("Master", SoundTestBank.Read("Master.txt"));
        Assert.NotEmpty(book.Recipes);

        var faults = new List<string>();
        Parallel.ForEach(book.Recipes.Where(recipe => recipe.Music == null), recipe =>
        {
            var samples = RecipeRenderer.Render(recipe);
            var loud = Loudness.Loudest(samples);
            var seconds = samples.Length / (double)SoundFormat.SampleRate;
            void Check(bool isRight, string fault)
            {
                if (!isRight) lock (faults) faults.Add($"{recipe.Event}{recipe.Variant}: {fault}");
            }

            Check(Math.Abs(loud - recipe.Loudness) < 1, $"{loud:f1} dB instead of {recipe.Loudness:f1}");
            Check(samples.Max(Math.Abs) < .9, "clips");
            Check(seconds <= (recipe.Longest ?? recipe.Family.Longest), $"lasts {seconds:f2} s");
            Check(recipe.Loop > 0 || Math.Abs(samples[0]) < .02 && Math.Abs(samples[^1]) < .004, "begins or ends with a click");
            Check(recipe.Loop == 0 || Math.Abs(samples[0] - samples[^1]) <= 1.2 * Steepest(samples), "its loop has a seam");
        });
        Assert.Empty(faults);
    }

    static float Steepest(float[] samples)
    {
        var most = 0f;
        for (var i = 1; i < samples.Length; i++) most = Math.Max(most, Math.Abs(samples[i] - samples[i - 1]));
        return most;
    }

    /// <summary>Half a minute of a match, kept as match.wav beside the tests for whoever wants to listen.</summary>
    [Fact]
    public void A_match_is_clear_of_clipping_and_its_families_stand_in_order()
    {
        using var bank = SoundTestBank.Game();
        var music = bank.Play("PawBrawl_Music_Gameplay");
        music.SetParameter("MatchState", "pre-match");
        bank.Seconds(2);
        bank.Play("PawBrawl_Announcement_GamePhase_MatchStart");
        music.SetParameter("MatchState", "main");
        bank.Seconds(2);

        string[][] blows =
        [
            ["PawBrawl_Player_Weapon_HammerSwing", "PawBrawl_Player_Hit_Hammer"],
            ["PawBrawl_Player_Weapon_ArrowShoot", "PawBrawl_Player_Hit_RangedArrow"],
            ["PawBrawl_Buddy_Reduruza_Attack", "PawBrawl_Buddy_Reduruza_Hit"],
            ["PawBrawl_Player_SummonBuddy", "PawBrawl_Buddy_Vuzizo_SkillDash"],
            ["PawBrawl_Crystal_MeleeHit", "PawBrawl_Pickup_CrystalCollect"],
        ];
        for (var i = 0; i < 45; i++)
        {
            if (i == 20) music.SetParameter("MatchState", "crunch");
            if (i % 15 == 14) bank.Play("PawBrawl_Player_Knockout");
            foreach (var blow in blows[i % blows.Length])
            {
                bank.Play("Voduz_FootSteps_VoduzRun");
                bank.Play(blow);
                bank.Seconds(.24);
            }
        }
        bank.Play("PawBrawl_Player_MVP");
        bank.Seconds(4);

        bank.Heard.Save(Path.Combine(AppContext.BaseDirectory, "match.wav"));
        Assert.True(bank.Heard.Samples.Max(Math.Abs) < .9, "clips");
        Assert.True(bank.Engine.Squeezed < 3, $"the limiter took {bank.Engine.Squeezed:f1} dB");

        string[] order =
        [
            "PawBrawl_Announcement_KO_KO_1", "PawBrawl_Player_OwnHit", "PawBrawl_Player_Hit_RangedBasketball", "PawBrawl_Buddy_Vuzizo_SkillDash", "PawBrawl_Pickup_HealCollect",
            "PawBrawl_Player_Weapon_HammerSwing", "Voduz_FootSteps_VoduzRun",
        ];
        music.Stop();
        bank.Seconds(3);
        var levels = order.Select(name =>
        {
            var from = bank.Heard.Seconds;
            bank.Play(name);
            bank.Seconds(2.5);
            return Loudness.Loudest(bank.Heard.Mono(from));
        }).ToArray();
        Assert.Equal(levels.OrderDescending(), levels);
    }
}
