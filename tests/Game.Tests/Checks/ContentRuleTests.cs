/*
 * Puts one mistake at a time into a copy of the repository's content and checks that it is
 * reported with file, line and reason. The test reads the files, swaps one piece of text in
 * memory, builds a game from the result and runs the four checks over the loaded assets. Errors
 * from the checks and from the game itself go into one list, in which the expected report must
 * appear. The files on disk are not changed.
 */
using PawBrawl.Checks;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Programs;

namespace PawBrawl.Game.Tests.Checks;

/// <summary>The repository's own content with one slip in it each time.</summary>
public sealed class ContentRuleTests
{
    const string c_Sheets = "Static/RapidSheetData/RSD_PawBrawl/", c_Texts = "Static/Localization/English.texts", c_Skills = "PawBrawl/SkillSystem/Components/";

    /// <summary>
    /// Each row gives the file, the text to replace, the slip and the end of the expected report.
    /// For example, changing 85 to 850 for Viveruz breaks the bounds 65 to 145. The reports quote
    /// neighbouring content such as valid names and bounds, so a change to that content can require
    /// a new row text.
    /// </summary>
    [Theory]
    [InlineData(c_Sheets + "Buddies.csv", "Ridev,", "Ridevv,", "row 'Ridevv', Buddy: 'Ridevv' is not in the catalog; Ridev?")]
    [InlineData(c_Sheets + "BuddyStats.csv", "Vuzizo,Hunter,", "Vuzizo,Huntre,", "row 'Vuzizo', Class: 'Huntre' is not one of Hunter, Protector, Gatherer, Troublemaker, Supporter, None")]
    [InlineData(c_Sheets + "BuddyStats.csv", "Viveruz,Troublemaker,Follow,1,85,", "Viveruz,Troublemaker,Follow,1,850,", "Viveruz, HP: 850 is not between 65 and 145, as BoundsBuddyStats says")]
    [InlineData(c_Sheets + "BuddiesBattle.csv", "GroundSlam", "GroundSlan", "row 'Reduruza', EntrySkill: 'GroundSlan' is not in BattleCharacterSkillsRSD; GroundSlam?")]
    [InlineData(c_Sheets + "Skills.csv", "STR*3", "STT*3", "row 'GroundSlam', DamageFormula: 'STT*3' cannot be calculated from DEX, STR, VIT: Parameter STT not defined.")]
    [InlineData(c_Sheets + "SoundVolume.csv", "PawBrawl_Crystal_MeleeHit", "PawBrawl_Crystal_MeleHit", "row 'PawBrawl_Crystal_MeleHit', Name: 'PawBrawl_Crystal_MeleHit' is not in the sounds; PawBrawl_Crystal_MeleeHit?")]
    [InlineData(c_Sheets + "BattleSettle.csv", "1150,1050", "1150,1250", "each grade must take a higher score than the one below it")]
    [InlineData(c_Sheets + "Battle.csv", "ReplenishTime", "ReplenishTme", "ReplenishTme: BattleRSD has no such column; ReplenishTime?")]
    [InlineData("Catalog/catalog.csv", "FashionStore|FashionShopHeadwear", "FashionStore|FashonShopHeadwear", "Shops: 'FashonShopHeadwear' is not in the catalog; FashionShopHeadwear?")]
    [InlineData("Catalog/catalog.csv", "Boomrang,RangedWeapon", "Boomerang,RangedWeapon", "EVoduzWeapon does not name it")]
    [InlineData("Catalog/catalog.csv", "SetTrail,IAP", "SetTrail,CurrencyExchange", "there is another exchange already, and whoever presses a card gets the first one")]
    [InlineData("Services/titledata.json", "\"Ridev\"", "\"Rydev\"", "StarterPackItems.buddies[0]: 'Rydev' is not in the catalog")]
    [InlineData(c_Texts, "<Text id=\"AccountDeletionFailed\"", "<Text id=\"30sLeft\"", "text '30sLeft': it is there twice")]
    [InlineData(c_Skills + "Spells/Aegis.xml", "fx=\"AegisCharge\"", "fx=\"GoldenRune\"", "'GoldenRune' is not a name of ENetworkVFX")]
    [InlineData(c_Skills + "Spells/SecondWind.xml", "+ Missing", "+ Mising", "the amount '25 + Mising * 0.5' of 'Deep breath' cannot be calculated: Parameter Mising not defined.")]
    [InlineData(c_Skills + "Attack/Buddies/RidevAttack.xml", "range=\"2.4\"", "range=\"24\"", "its range 24 is 2.4 in BuddyStats")]
    public void A_slip_is_reported_with_its_place_and_what_was_expected(string file, string text, string slip, string report)
    {
        string content = ProgramOptions.FindContent(), whole = File.ReadAllText(Path.Combine(content, file));
        // Only the first occurrence is replaced, so the text in a row must be long enough to hit
        // the intended place first.
        int at = whole.IndexOf(text, StringComparison.Ordinal);
        // Without this check, a row whose text has vanished from the content would fail later with
        // an unclear message.
        Assert.True(at >= 0, $"{file} no longer holds '{text}'");
        // Names use forward slashes on any platform, so that the comparison with the file of the
        // row finds its match.
        var files = Directory.GetFiles(content, "*", SearchOption.AllDirectories)
            .Select(path => (Name: Path.GetRelativePath(content, path).Replace('\\', '/'), Text: File.ReadAllText(path)))
            .Select(f => f.Name == file ? (file, whole[..at] + slip + whole[(at + text.Length)..]) : f).ToArray();
        // The game has to be built before the checks run, because they read the assets from World.
        using var game = new ContentGame(files);
        var errors = new List<string>();
        foreach (var check in new IContentCheck[] { new SheetCheck(), new CatalogCheck(), new SkillCheck(), new TextCheck() }) check.Check(World.Get<Assets>(), error => errors.Add(error.ToString()));
        // Some slips may be noticed while the content loads and not by a check, so the errors of
        // the game count as well.
        errors.AddRange(game.Game.TakeErrors());
        int line = whole[..at].Count(static c => c == '\n') + 1;
        // One slip may cause several errors, so a single match is enough. The start fixes the
        // place and the end fixes the reason, and what stands between them is left open.
        Assert.Contains(errors, error => error.StartsWith($"{file}({line}): ") && error.EndsWith(report));
    }
}
