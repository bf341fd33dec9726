using System.Text.Json.Nodes;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Online.Modules;

namespace PawBrawl.Game.Tests.Data;

/// <summary>What an avatar may wear, and how looks are made by chance.</summary>
public sealed class LookTests : IDisposable
{
    readonly ContentGame m_Content = new();
    readonly CatalogItemManager m_Catalog = new();
    readonly SkinCatalog m_Skins = new();
    readonly InventoryItemManager m_Inventory = new();
    readonly SkinInventory m_Wardrobe = new();

    public LookTests()
    {
        foreach (var (name, part, origin) in new[]
        {
            ("HairWave", "Hair", "Base"), ("FaceBright", "Head", "Base"), ("TunicSunny", "UpperBody", "Base"), ("TrousersSunny", "LowerBody", "Base"),
            ("GlovesSunny", "Gloves", "Base"), ("BootsSunny", "Shoes", "Base"), ("HatSunny", "Hat", "Store"), ("TunicFrost", "UpperBody", "Store"),
        })
            CatalogItemData.NewCatalogItem(new BackendCatalogItem
            {
                Id = "id-" + name, AlternateIds = [new("FriendlyId", name)], ContentType = "AvatarSkin", Title = [], Description = [],
                DisplayProperties = new JsonObject { ["BodyPart"] = part, ["Origin"] = origin },
            })!.RegisterToManager();
        m_Wardrobe.PopulateWithBaseSkins();
    }

    public void Dispose() => m_Content.Dispose();

    static string Worn(AvatarSkinConfigData look) => string.Join(' ', look.SkinItems.Where(piece => piece.Value.SkinItemID.Length > 0).OrderBy(piece => piece.Key).Select(piece => piece.Value.SkinItemID));

    [Fact]
    public void What_is_not_the_players_gives_way_to_what_everybody_has()
    {
        var look = AvatarSkinConfigData.GenerateDefaultSkin();
        Assert.Equal("HairWave FaceBright TunicSunny TrousersSunny GlovesSunny BootsSunny", Worn(look));
        look.SetSkinItem(new SkinData(m_Skins.GetItemByFriendlyID("HatSunny")!), updateSkin: false);
        look.SetSkinItem(new SkinData(m_Skins.GetItemByFriendlyID("TunicFrost")!), updateSkin: false);
        int changes = 0;
        look.OnUpdated += _ => changes++;
        SkinInventory.Add(m_Skins.GetItemByFriendlyID("TunicFrost")!, 1);
        look.CheckSkinValidity(notifyEvent: true, checkInventory: true);
        Assert.Equal(("HairWave FaceBright TunicFrost TrousersSunny GlovesSunny BootsSunny", 1), (Worn(look), changes));
        m_Content.Game.TakeErrors();
    }

    [Theory]
    [InlineData("HatSunny", true), InlineData("HatSunny", false), InlineData("", true)]
    public void A_match_hears_what_is_worn_and_in_which_colour(string item, bool isColored)
    {
        var sent = new SkinDataNetworked(new SkinData(EAvatarSkinBodyPart.Hat, item, isColored ? Color.White : null));
        Assert.Equal(sent, SkinDataNetworked.Read(EAvatarSkinBodyPart.Hat, sent.ToString()));
        Assert.Equal((item, !isColored), (sent.SkinItemID, sent.IsColorNull));
    }

    [Fact]
    public void By_chance_he_wears_his_own_and_others_the_same_on_every_device()
    {
        for (int i = 0; i < 5; i++) Assert.Equal("HairWave FaceBright TunicSunny TrousersSunny GlovesSunny BootsSunny", Worn(AvatarSkinConfigData.GenerateRandomSkin()));
        string[] others = [.. Enumerable.Range(0, 5).Select(i => Worn(AvatarSkinConfigData.GenerateRandomSkin("Bot " + i, isAnybody: true)))];
        Assert.Equal(others, Enumerable.Range(0, 5).Select(i => Worn(AvatarSkinConfigData.GenerateRandomSkin("Bot " + i, isAnybody: true))));
        Assert.Equal(5, others.Distinct().Count());
    }

    [Fact]
    public void A_look_reads_as_it_was_written_and_another_players_changes_nothing_here()
    {
        var mine = new PlayFabUserData();
        mine.FashionLoadout!.AvatarSkin!.SetColor(EAvatarSkinBodyPart.Hair, new Color(0, 1, 0));
        string stored = TQGame.Json.SerializationHelper.SerializeAsDictionary(mine)!["FashionLoadout"];
        var other = PlayFabDataDeserializer.TryDeserializeUserData<PlayFabUserData>([new("FashionLoadout", stored)])!.FashionLoadout!.AvatarSkin!;
        Assert.Equal((Worn(mine.FashionLoadout.AvatarSkin), new Color(0, 1, 0)), (Worn(other), other.SkinItems[EAvatarSkinBodyPart.Hair].Color));
        other.SetColor(EAvatarSkinBodyPart.Hair, new Color(1, 0, 0));
        Assert.Equal(new Color(0, 1, 0), mine.FashionLoadout.AvatarSkin.SkinItems[EAvatarSkinBodyPart.Hair].Color);
    }

    /// <summary>Players write their profiles themselves, and newer games know more places.</summary>
    [Theory]
    [InlineData("""{"m_SkinItems":null}""")]
    [InlineData("""{"m_SkinItems":{"Hair":null}}""")]
    [InlineData("""{"m_SkinItems":{"Hat":{"SkinItemID":null,"BodyPart":"Hat"}}}""")]
    [InlineData("""{"m_SkinItems":{"Tail":{"SkinItemID":"TailLong","BodyPart":"Tail"}}}""")]
    [InlineData("""{"m_SkinItems":{"Hair":{"SkinItemID":"HairWave","BodyPart":"Hair"},"Tail":{"SkinItemID":"TailLong","BodyPart":"Tail"}}}""", "HairWave")]
    [InlineData("[1]")]
    public void Of_a_strange_look_stays_what_makes_sense(string profile, string worn = "HairWave FaceBright TunicSunny TrousersSunny GlovesSunny BootsSunny")
    {
        Assert.Equal(worn, Worn(new AvatarSkinConfigData(profile)));
        m_Content.Game.TakeErrors();
    }

    /// <summary>Portraits were nothing but white or magenta.</summary>
    [Fact]
    public void A_stranger_has_no_colour_that_nobody_can_choose()
    {
        var look = new AvatarSkinConfigData("""{"m_SkinItems":{"Hair":{"SkinItemID":"HairWave","BodyPart":"Hair","Color":{"r":500,"g":0,"b":1e39,"a":1}}}}""");
        Assert.Contains(look.SkinItems[EAvatarSkinBodyPart.Hair].Color!.Value, SkinColors.GetColors(EAvatarSkinBodyPart.Hair)!);
        m_Content.Game.TakeErrors();
    }
}
