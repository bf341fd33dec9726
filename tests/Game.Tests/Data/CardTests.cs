using System.Text.Json.Nodes;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Menus.Wardrobe;

namespace PawBrawl.Game.Tests.Data;

/// <summary>The figures on cards are those that fights use.</summary>
public sealed class CardTests : IDisposable
{
    const string c_Skills = "PawBrawl/SkillSystem/Components/", c_Weapons = c_Skills + "Attack/VoduzWeapons/";

    readonly ContentGame m_Content = new(
        (c_Weapons + "HammerAttack.xml", "<SSAttack attackRate=\"1.25\">" + Effects("") + "</SSAttack>"),
        (c_Weapons + "BoomrangAttack.xml", "<SSAttack shotProjectile=\"Boomrang\"/>"),
        (c_Weapons + "RubberArrowsAttack.xml", "<SSAttack shotProjectile=\"RubberArrows\"/>"),
        (c_Weapons + "BasketBallAttack.xml", "<SSAttack shotProjectile=\"BasketBall\"/>"),
        (c_Skills + "Projectiles/Boomrang.xml", "<Object><SSProjectile><Trajectory><Boomerang activated=\"true\"/></Trajectory>" + Effects("") + "</SSProjectile></Object>"),
        (c_Skills + "Projectiles/RubberArrows.xml", "<Object><SSProjectile>" + Effects("<SuperCharge activated=\"true\" addValue=\"3\"/>") + "</SSProjectile></Object>"),
        (c_Skills + "Projectiles/BasketBall.xml", "<Object><SSProjectile><Invocations><Invocation spell=\"BasketBallAOE\"/></Invocations></SSProjectile></Object>"),
        (c_Skills + "Spells/BasketBallAOE.xml", "<Object><SSSpell><OnTargetsActions><Action><InstantEffect targets=\"Avatar\"><Effect type=\"Damage\" value=\"9\"/></InstantEffect></Action></OnTargetsActions></SSSpell></Object>"),
        ("Static/RapidSheetData/RSD/UltimatesInfos.csv", "Ultimate,Categories,ChargeCost\nAegis,Defensive|Utility,45"));

    public void Dispose() => m_Content.Dispose();

    static string Effects(string more) =>
        $"<Effects><Effect targets=\"Avatar\"><Effect type=\"Damage\" value=\"7\">{more}</Effect></Effect><Effect targets=\"Crystal\"><Effect type=\"ReduceCrystal\" value=\"2\"/></Effect></Effects>";

    static T Card<T>(string item, string type, string properties = "{}") where T : CatalogItemData => Assert.IsAssignableFrom<T>(CatalogItemData.NewCatalogItem(new BackendCatalogItem
    {
        Id = item, AlternateIds = [new("FriendlyId", item)], ContentType = type, Title = [], Description = [], DisplayProperties = JsonNode.Parse(properties)!.AsObject(),
    }));

    [Theory]
    [InlineData("Hammer", "7", "2", "1.25/s")]
    [InlineData("Boomrang", "2 x 7", "2 x 2", "1/s")]       // out and back
    [InlineData("RubberArrows", "7-10", "2", "1/s")]      // grows while you wait
    [InlineData("BasketBall", "9", null, "1/s")]            // the burst hurts, not the ball
    public void A_weapons_card_says_what_its_attack_does(string weapon, string damage, string? mining, string rate)
    {
        var card = Card<WeaponBaseCatalogItemData>(weapon, "RangedWeapon");
        Assert.Equal((damage, mining, rate), (card.UIDamage, card.UIMining, card.UIAttackRate));
    }

    [Fact]
    public void An_ultimates_card_says_what_its_sheet_says_unless_the_services_know_better()
    {
        var card = Card<UltimateCatalogItemData>("Aegis", "Ultimate");
        Assert.Equal((45, "Defensive Utility"), (card.UIChargeCost, string.Join(' ', card.UICategories!)));
        card = Card<UltimateCatalogItemData>("Aegis", "Ultimate", """{"UIChargeCost":30, "UICategories":["Harvest"]}""");
        Assert.Equal((30, "Harvest"), (card.UIChargeCost, string.Join(' ', card.UICategories!)));
    }

    [Fact]
    public void Ones_own_name_cards_come_first_and_those_of_later_levels_last()
    {
        NameCardItemData[] cards =
        [
            Card<NameCardItemData>("Late", "NameCard", """{"UnlockLevel":40}"""), Card<NameCardItemData>("Early", "NameCard", """{"UnlockLevel":5}"""), Card<NameCardItemData>("Sold", "NameCard"),
            Card<NameCardItemData>("Second", "NameCard", """{"SortingOrder":1,"UnlockLevel":9}"""), Card<NameCardItemData>("First", "NameCard", """{"SortingOrder":1}"""), Card<NameCardItemData>("DefaultNameCard", "NameCard"),
        ];
        var order = CustomisationMenuState.InOrder(cards, static card => card.FriendlyID == "First" || card.FriendlyID == "Second");
        Assert.Equal("DefaultNameCard First Second Sold Early Late", string.Join(' ', order.Select(static card => card.FriendlyID)));
    }
}
