/*
 * Checks the item catalog row by row, then the JSON files that name its items. Check first loads
 * the content and runs the column rules, then collects the faults that need more than one cell:
 * prices against parts, items against their pictures and models, shops against items. Faults and
 * FaultsOfWeapon yield plain texts, to which Check adds the file, line and item. CheckNames works
 * the other way round, from each name in a JSON file back to the catalog.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.SkillFiles;

namespace PawBrawl.Checks;

/// <summary>The items that the services know, and every reward, price and starter pack that names one.</summary>
public sealed class CatalogCheck : IContentCheck
{
    const string c_Catalog = "Catalog/catalog", c_Attacks = "PawBrawl/SkillSystem/Components/Attack/VoduzWeapons/", c_Avatar = "Characters/Voduz/Voduz";

    static readonly EItemContentType[] s_Drawn = [EItemContentType.RangedWeapon, EItemContentType.Ultimate, EItemContentType.Buddy, EItemContentType.InGameCommunication];

    public string Check(Assets assets, Action<ContentError> report)
    {
        // Faults found while loading are dropped here; SheetCheck hands its report to the same
        // constructor.
        var content = new GameContent(assets, static _ => { });
        // Without the catalog sheet the check ends here with no error, and the JSON files are not
        // looked at.
        if (assets.Find(typeof(Sheet), c_Catalog, "") is not Sheet sheet) return "no items";
        new ColumnCheck(content, report).Check(typeof(CatalogRow), sheet, sheet.Read(typeof(CatalogRow), report));
        foreach (var (item, row) in content.Catalog)
            foreach (string fault in Faults((CatalogRow)item, content, assets)) report(new ContentError(sheet.File, row.Line, $"item '{((CatalogRow)item).FriendlyId}'", fault));
        // The first exchange in catalog order is accepted, and each later one is reported on its
        // own line.
        foreach (var (item, row) in content.Catalog.Where(static entry => ((CatalogRow)entry.Item).ContentType == EItemContentType.CurrencyExchange).Skip(1))
            report(new ContentError(sheet.File, row.Line, $"item '{((CatalogRow)item).FriendlyId}'", "there is another exchange already, and whoever presses a card gets the first one"));
        // A shop has to be an item itself, under the name of its enum value. None and Count are no
        // shops.
        foreach (EShopType shop in Enum.GetValues<EShopType>())
            if (shop is not (EShopType.None or EShopType.Count) && !content.Items.ContainsKey(shop.ToString())) report(new ContentError(sheet.File, 0, "", $"the shop {shop} is missing"));

        int named = 0;
        foreach (var file in assets.Files.Where(static f => f.Extension == ".json")) named += CheckNames(file, content, report);
        return $"{content.Catalog.Count} items, named {named} times by rewards and packs";
    }

    static IEnumerable<string> Faults(CatalogRow item, GameContent content, Assets assets)
    {
        if (item.Id == Guid.Empty) yield return $"it has no id, such as {Guid.NewGuid()}";
        if (item.FriendlyId.Length == 0) yield return "it has no friendly id";
        if (item.ContentType == EItemContentType.None) yield return "it has no content type";
        if (item.Price != null && item.Currency.Length == 0) yield return "its price has no currency";
        // Comparing with a null price gives false, so a sale price without a price is reported
        // too, as is one equal to the price.
        if (item.SalePrice != null && !(item.SalePrice < item.Price)) yield return $"its sale price {item.SalePrice} is not below its price {item.Price}";
        if (item.Shops.Count > 0 && item.Price == null) yield return "shops sell it without a price";
        if (item.ContentType == EItemContentType.AvatarSkin && (item.BodyPart is EAvatarSkinBodyPart.None || item.Anchor is EAvatarSkinAnchor.None)) yield return "a piece of the avatar needs a BodyPart and an Anchor";
        // The face is looked for only once both names are filled in, as its path is built from the
        // buddy's name.
        if (item.ContentType == EItemContentType.BuddySkin && (item.Buddy.Length == 0 || item.SkinName.Length == 0)) yield return "a buddy's skin needs a Buddy and a SkinName";
        else if (item.ContentType == EItemContentType.BuddySkin && assets.Find(typeof(Sprite), $"Buddies/{item.Buddy}/UI/{item.FriendlyId}_Avatar_Zoom", "") == null) yield return $"its face is missing: content/Buddies/{item.Buddy}/UI/{item.FriendlyId}_Avatar_Zoom.icon";
        if (s_Drawn.Contains(item.ContentType) && assets.Find(typeof(Sprite), $"UI/Icons/{item.FriendlyId}", "") == null) yield return $"its picture is missing: content/UI/Icons/{item.FriendlyId}.icon";
        if (item.ContentType == EItemContentType.RangedWeapon)
            foreach (string fault in FaultsOfWeapon(item.FriendlyId, assets)) yield return fault;
        if (item.ContentType == EItemContentType.InGameCommunication && item.CommunicationType == EInGameCommunicationType.None) yield return "it needs a CommunicationType";
        foreach (var amount in item.Contents)
            if (!content.Items.ContainsKey(amount.Item) || amount.Amount < 1) yield return $"it cannot contain {amount.Amount} of '{amount.Item}'";
        // What follows concerns bundles only.
        if (item.ContentType != EItemContentType.IAP) yield break;
        // Parts that the catalog does not know drop out here; the loop over Contents has already
        // reported them.
        var parts = item.Contents.Select(part => content.Items.GetValueOrDefault(part.Item)).OfType<CatalogRow>().ToList();
        foreach (var part in parts.Where(part => part.Price == null || part.Currency != item.Currency)) yield return $"its part '{part.FriendlyId}' has no price in {item.Currency}";
        // Parts priced 300 and 200 call for a Price of 500. A part without a price counts as 0, so
        // it usually upsets the sum as well as being reported itself. A reduced offer goes into
        // SalePrice, which is not compared with the sum.
        int sum = parts.Sum(static part => part.Price ?? 0);
        if (sum != item.Price) yield return $"its full price is not the {sum} that its parts cost";
    }

    /// <summary>
    /// A weapon's friendly id is also its name in the enum, in two file paths and among the
    /// avatar's objects. The four tests do not depend on each other, so one run lists everything
    /// that a new weapon still lacks.
    /// </summary>
    static IEnumerable<string> FaultsOfWeapon(string name, Assets assets)
    {
        if (!Enum.TryParse(name, out EVoduzWeapon _)) yield return "EVoduzWeapon does not name it";
        if (!assets.Exists(typeof(SSAttack), c_Attacks + name + "Attack")) yield return $"its attack is missing: content/{c_Attacks}{name}Attack.xml";
        if (!assets.Exists(typeof(SceneObject), "Weapons/InLobby/" + name)) yield return $"its look in the lobby is missing: content/Weapons/InLobby/{name}.xml";
        // An avatar without a "Weapon" object gives null here, which also counts as missing. If
        // the avatar itself cannot be found, nothing is reported.
        if (assets.Find(typeof(SceneObject), c_Avatar, "") is SceneObject avatar && avatar.Find("Weapon")?.Children.Any(look => look.Name == name) != true)
            yield return $"its look in the hand is missing: an object '{name}' below \"Weapon\" in content/{c_Avatar}.xml";
    }

    /// <summary>Looks at every "FriendlyId" and at the lists of starter packs.</summary>
    static int CheckNames(AssetFile file, GameContent content, Action<ContentError> report)
    {
        JToken json;
        // A file that cannot be parsed becomes one error at the parser's line and counts no names,
        // and the remaining files are still checked.
        try { json = JToken.Parse(file.ReadText()); }
        catch (JsonReaderException e)
        {
            report(new ContentError(file.Name, e.LineNumber, "", e.Message));
            return 0;
        }
        // Takes FriendlyId at any depth, and the entries of each list directly below
        // StarterPackItems: with two lists of three names there, that makes six. Values that are
        // objects or lists themselves are passed over.
        var names = json.SelectTokens("$..FriendlyId").Concat(json.SelectTokens("StarterPackItems.*[*]")).OfType<JValue>().ToList();
        foreach (var name in names)
            if (!content.Items.ContainsKey((string)name!)) report(new ContentError(file.Name, ((IJsonLineInfo)name).LineNumber, name.Path, $"'{name}' is not in the catalog"));
        return names.Count;
    }
}
