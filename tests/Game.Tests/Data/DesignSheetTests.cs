using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Sound;

namespace PawBrawl.Game.Tests.Data;

public sealed class DesignSheetTests : IDisposable
{
    const string c_Folder = "Static/RapidSheetData/RSD/";
    const string c_SkillColumns = "Name,DamageFormula,StatusNames";

    readonly ContentGame m_Content = new(
        (c_Folder + "LevelDesign.csv", "Name,Contexts\nShelter,Game|Debug\nTest,Debug\nOverworld,Game\nArena,Game"),
        (c_Folder + "Settings.csv", "StartLoopLevelIndex\n1"),
        (c_Folder + "SoundVolume.csv", "Name,Volume\nBoss_Roar1,0.5"),
        (c_Folder + "Status.csv", "Name,Type,Duration\nShort,Stun,1.2"),
        (c_Folder + "Skills.csv", $"{c_SkillColumns}\nDefaultAttack,STR*4,\nSlam,STR*3+DEX/2,Short\nOdd,STR*Luck,"),
        (c_Folder + "SkillsProjectile.csv", "Name,DamageFormula,Speed\nDefaultAttack,1,3\nBolt,DEX,9"),
        (c_Folder + "BuddiesBattle.csv", "Buddy,Strength,Dexterity,EntrySkill,AutoAttack,ActiveSkill,Ultimate\nRidev,10,5,Slam,Bolt,Odd,Gone"),
        (c_Folder + "CaptureNet.csv", "Net,EasyRange,NormalRange,HardRange,ImpossibleRange\nBase,1,2,3,4|5\nGold,1|2|3,5,,"),
        (c_Folder + "CaptureTryCount.csv", "BuddySpawnRate,BuddyTryCount\n0.1,1\n0.5,3\n1,6"),
        (c_Folder + "BotSituation.csv", "Buddy,Ultimates,Attack,Health\nRidev,,2,5\nZuririr,,4,1\n,Aegis,0,6"));

    public void Dispose() => m_Content.Dispose();

    [Fact]
    public void Levels_depend_on_the_context_and_go_round_from_the_chosen_one()
    {
        Assert.Equal(["0 - Shelter", "1 - Test", "2 - Overworld", "3 - Arena"], LevelDesignRSD.CompileLevelNames());
        var context = new SceneObject("Setup").Add<PawBrawl.Data.Sheets.Exploration.TQSetup_Context>();
        Assert.Equal(["0 - Shelter", "1 - Overworld", "2 - Arena"], LevelDesignRSD.CompileLevelNames());
        Assert.Equal(["Shelter", "Overworld", "Arena", "Overworld", "Arena", "Overworld"], Enumerable.Range(0, 6).Select(i => LevelDesignRSD.GetLevel(i, loop: true)!.Name));
        Assert.Null(LevelDesignRSD.GetLevel(3, loop: false));
        Assert.Null(LevelDesignRSD.GetLevel(-1, loop: true));

        LevelDesignRSD.SetCurrentLevel(1, loop: true);
        context.LevelContext = ELevelContext.Debug;
        Assert.Equal("Test", LevelDesignRSD.CurrentLevel!.Name);
    }

    [Fact]
    public void Skills_are_found_across_both_sheets_and_calculated_from_the_character()
    {
        var buddy = BuddiesBattleRSD.GetBuddy(EBuddy.Ridev)!;
        var slam = buddy.GetSkill(EBattleCharacterSkill.EntrySkill)!;
        Assert.Equal(("Slam", 32.5f, 1.2f), (slam.Name, slam.ComputeDamage(buddy), slam.GetStatusRSDs().Single().Duration));
        Assert.IsType<SkillsProjectileRSD>(buddy.GetSkill(EBattleCharacterSkill.AutoAttack));
        Assert.Equal(40, buddy.GetSkill(EBattleCharacterSkill.Ultimate)!.ComputeDamage(buddy));
        Assert.Equal(0, buddy.GetSkill(EBattleCharacterSkill.ActiveSkill)!.ComputeDamage(buddy));
        Assert.Contains("Damage formula = STR*Luck", Assert.Single(m_Content.Game.TakeErrors()));
    }

    [Fact]
    public void A_pull_puts_new_rows_in_place_of_the_old_ones()
    {
        Assert.Equal("Slam", BattleCharacterSkillsRSD.GetCharacterSkill("Slam")!.Name);
        m_Content.Write(c_Folder + "Skills.csv", $"{c_SkillColumns}\nDefaultAttack,7,\nBite,2,");
        RSD.PullData();
        Assert.Equal("Bite", BattleCharacterSkillsRSD.GetCharacterSkill("Bite")!.Name);
        Assert.Equal("7", BattleCharacterSkillsRSD.GetCharacterSkill("Slam")!.DamageFormula);
    }

    [Fact]
    public void A_sheet_spoilt_while_the_game_runs_changes_nothing()
    {
        Assert.Equal("Slam", SkillsRSD.GetSkill("Slam")!.Name);
        m_Content.Write(c_Folder + "Skills.csv", $"{c_SkillColumns}\nBite,2,\"Short");
        m_Content.Game.Until(() => m_Content.Game.HasLogged("a quote is opened and never closed"));
        Assert.Equal("Slam", SkillsRSD.GetSkill("Slam")!.Name);
        m_Content.Game.TakeErrors();
    }

    [Fact]
    public void A_row_changed_while_the_game_runs_is_what_its_sound_asks_for()
    {
        SoundVolumeRSD.Init();
        float Loud(string name) => SoundEngine.Current.VolumeOf!(name);
        Assert.Equal((.5f, 1f), (Loud("Boss_Roar1"), Loud("Menu_Cancel")));
        m_Content.Write(c_Folder + "SoundVolume.csv", "Name,Volume\nBoss_Roar1,2.5");
        m_Content.Game.Until(() => Loud("Boss_Roar1") == 2.5f);
    }

    [Theory]
    [InlineData(ENetType.Base, 2, true, EDifficultyQTE.Medium)]
    [InlineData(ENetType.Base, 6, false, EDifficultyQTE.Impossible)]
    [InlineData(ENetType.Gold, 3, true, EDifficultyQTE.Easy)]
    [InlineData(ENetType.Gold, 4, true, EDifficultyQTE.Impossible)] // no list names it
    [InlineData(ENetType.Gold, 6, false, EDifficultyQTE.Impossible)]
    public void Nets_catch_up_to_an_age(ENetType net, int age, bool isCatchable, EDifficultyQTE difficulty)
    {
        var row = CaptureNetRSD.GetNetInfo(net)!;
        Assert.Equal((isCatchable, difficulty), (row.IsBubbyCatchable(age), row.GetBuddyDifficulty(age)));
    }

    [Fact]
    public void Rare_buddies_allow_fewer_tries() =>
        Assert.Equal([1, 1, 3, 6, 6], new[] { 0, 0.1f, 0.11f, 0.9f, 2 }.Select(CaptureTryCountRSD.GetTryCount));

    [Fact]
    public void Bots_choose_what_is_rated_above_their_threshold_and_cannot_change_the_sheet()
    {
        FriendlyID ridev = "Ridev", zuririr = "Zuririr";
        Assert.Equal([zuririr], BotSituationRSD.GetBuddiesForSituation(EBotParallelAction.Attack, 2, [ridev, null, zuririr]));
        Assert.Empty(BotSituationRSD.GetUltimatesForSituation(EBotParallelAction.Health, 6, "Aegis"));
        BotSituationRSD.GetConf(ridev)!.Attack = 9;
        Assert.Equal(2, BotSituationRSD.GetConf(ridev)!.Attack);
        Assert.Null(BotSituationRSD.GetConf("Nobody"));
        Assert.Contains("Item Nobody not found", Assert.Single(m_Content.Game.TakeErrors()));
    }
}
