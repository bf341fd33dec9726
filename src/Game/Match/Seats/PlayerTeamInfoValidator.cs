using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Skins;

namespace PawBrawl.Match.Seats;

/// <summary>On the host: asks the services what a player brings, and lets through only what he owns. Whatever cannot be read is replaced by what everybody has.</summary>
/// <param name="checkInventory">False trusts what is stored.</param>
public sealed class PlayerTeamInfoValidator(string playFabId, bool checkInventory)
{
    const int c_Buddies = 3, c_MostNoted = 10, c_LongestNoted = 32;

    static readonly string[] s_DefaultBuddyTeam = [nameof(EBuddy.Ridev), nameof(EBuddy.Vuzizo), nameof(EBuddy.Reduruza)];

    /// <summary>By catalog id; the same for all players.</summary>
    static Task<Dictionary<string, CatalogName>>? s_Catalog;

    /// <summary>First the looks that everybody has, then his inventory in its order.</summary>
    readonly List<CatalogName> m_Owned = [];

    /// <summary>He may ask for them again and again, or for ever new ones, but the log has the first, each once.</summary>
    readonly HashSet<string> m_Refused = [];

    /// <param name="For">Where a look is worn, or whose it is.</param>
    /// <param name="IsEverybodys">It stands in no inventory.</param>
    sealed record CatalogName(string Id, string FriendlyId, string? ContentType, string? For, bool IsEverybodys);

    /// <summary>By which matchmaking knows him. None until the services have told.</summary>
    public string? EntityId { get; private set; }

    /// <summary>At the maker of the game; empty for a guest.</summary>
    public string AccountId { get; private set; } = "";

    /// <summary>Never fails.</summary>
    public async Task<MatchLoadout> RetrieveValidatedData()
    {
        var (data, progress, account) = (Try(new GetUserData(playFabId).Ask()), Try(new GetUserReadOnlyData(playFabId).Ask()), Try(new GetAccountInfo(playFabId).Ask()));
        if (checkInventory) await Try(ReadInventory());
        var (info, written) = ((await account)?.AccountInfo, (await progress)?.Data);
        (EntityId, AccountId) = (info?.TitlePlayerAccount?.Id, written?.GetValueOrDefault(DataKeys.c_AccountId) ?? "");
        // How strong his rivals are depends on these two, whatever becomes of the rest.
        return ReadOrReplace(await data) with
        {
            PlayerName = info?.DisplayName ?? "",
            BattleCount = int.TryParse(written?.GetValueOrDefault(DataKeys.c_BattleCount), out int battles) ? battles : 0,
            Rating = float.TryParse(written?.GetValueOrDefault(DataKeys.c_Strength), System.Globalization.CultureInfo.InvariantCulture, out float rating) ? rating : 0,
        };
    }

    public string ValidateUltimate(string? id) => Validate(id, EItemContentType.Ultimate, MatchLoadout.UsualUltimate);
    public string ValidateWeapon(string? id) => Validate(id, EItemContentType.RangedWeapon, nameof(EVoduzWeapon.TennisBall));

    /// <param name="data">Services that do not tell leave him what everybody has.</param>
    MatchLoadout ReadOrReplace(UserData? data)
    {
        if (data == null) return new() { Buddies = [new(nameof(EBuddy.Ridev)), new(nameof(EBuddy.Reduruza)), new(nameof(EBuddy.Vuzizo))] };
        try { return Read(data.Data); }
        // Players write this data themselves.
        catch (Exception e) when (e is InvalidOperationException or ArgumentException or FormatException or InvalidCastException)
        {
            TQLog.Error($"The loadout of {playFabId} makes no sense: {e.GetType().Name}");
            return new();
        }
    }

    MatchLoadout Read(Dictionary<string, UserDataRecord>? stored)
    {
        var fashion = Read(stored, DataKeys.c_FashionLoadout);
        // Who has not chosen yet brings what his lobby shows him.
        var (usual, talk) = (new EquipmentSlot(), fashion?["CommsWheel"]?["Slots"] as JArray);
        return new()
        {
            Buddies = HandleBuddies(Read(stored, DataKeys.c_BuddiesTeam)?["BuddiesSlot"] as JArray),
            Weapon = ValidateWeapon((string?)fashion?["Equipment"]?["IDWeapon"] ?? usual.IDWeapon),
            Ultimate = ValidateUltimate((string?)fashion?["Equipment"]?["IDUltimate"] ?? usual.IDUltimate),
            Skin = HandleSkin(fashion?["AvatarSkin"]),
            CommsWheelItems = [.. (talk?.Select(static slot => (string?)slot) ?? new CommsWheelData().Slots).OfType<string>().Where(id => id.Length > 0 && Owns(id, EItemContentType.InGameCommunication))],
            NameCard = (string?)fashion?["CurrentNameCardID"] is not { Length: > 0 } card ? "" : !checkInventory || m_Owned.Exists(item => item.Id == card && item.ContentType == nameof(EItemContentType.NameCard)) ? card : MatchLoadout.c_UsualNameCard,
        };
    }

    /// <param name="other">In place of what is not his.</param>
    string Validate(string? id, EItemContentType kind, string other)
    {
        if (id is { Length: > 0 } && Owns(id, kind)) return id;
        if (m_Refused.Count < c_MostNoted && m_Refused.Add(id ?? "")) TQLog.Warning($"{(id?.Length > c_LongestNoted ? kind : id)} not in player inventory ({playFabId}) => set default one instead");
        return other;
    }

    /// <summary>Something of another kind would have no model there, and he would fight unseen.</summary>
    /// <param name="use">For a look, where it is to be worn or on whom.</param>
    bool Owns(string id, EItemContentType kind, string? use = null) =>
        !checkInventory || m_Owned.Exists(item => item.FriendlyId == id && item.ContentType == kind.ToString() && (use == null || item.For == use));

    /// <summary>A slot whose skin is not his goes as a whole; the buddy may come back in its own looks. Nobody brings the same one twice.</summary>
    List<BuddySlot> HandleBuddies(JArray? slots)
    {
        var team = new List<BuddySlot>();
        foreach (var slot in slots ?? [])
        {
            var (buddy, skin) = ((string?)slot["IDBuddy"] ?? "", (string?)slot["IDSkin"] ?? "");
            if (Enum.TryParse<EBuddy>(buddy, out _) && Owns(buddy, EItemContentType.Buddy) && !(checkInventory && team.Exists(other => other.IDBuddy == buddy)) && (skin.Length == 0 || skin == buddy || Owns(skin, EItemContentType.BuddySkin, buddy))) team.Add(new(buddy, skin));
        }
        // Who has never chosen stands in his lobby with the first team; it has the same order here.
        var others = m_Owned.Where(static item => item.ContentType == nameof(EItemContentType.Buddy)).Select(static item => item.FriendlyId);
        foreach (string buddy in slots == null ? s_DefaultBuddyTeam.Where(buddy => Owns(buddy, EItemContentType.Buddy)).Concat(others) : others)
            if (team.Count < c_Buddies && team.TrueForAll(slot => slot.IDBuddy != buddy)) team.Add(new(buddy));
        foreach (string buddy in s_DefaultBuddyTeam)
            if (team.Count < c_Buddies) team.Add(new(buddy));
        return team;
    }

    /// <summary>Pieces that are not his, or belong elsewhere, give way to the usual ones. Those that everybody has belong to him too. Nobody comes without a body.</summary>
    AvatarSkinConfigData HandleSkin(JToken? stored)
    {
        var usual = AvatarSkinConfigData.GenerateDefaultSkin();
        var worn = new Dictionary<EAvatarSkinBodyPart, SkinData>();
        foreach (var piece in (stored?["m_SkinItems"] as JObject)?.PropertyValues() ?? [])
        {
            if (!Enum.TryParse<EAvatarSkinBodyPart>((string?)piece["BodyPart"], out var part) || part is <= EAvatarSkinBodyPart.None or >= EAvatarSkinBodyPart.Count) continue;
            string? item = (string?)piece["SkinItemID"] is { Length: > 0 } id ? id : null;
            var color = piece["Color"] is JObject c ? SkinColors.GetNearest(part, new((float?)c["r"] ?? 1, (float?)c["g"] ?? 1, (float?)c["b"] ?? 1)) : null;
            bool isHis = item == null ? SkinInventory.IsColorOnlyBodyPart(part) : Owns(item, EItemContentType.AvatarSkin, part.ToString());
            if ((isHis ? new SkinData(part, item, color) : usual.SkinItems.GetValueOrDefault(part)) is { } allowed) worn[part] = allowed;
        }
        foreach (var (part, piece) in usual.SkinItems)
            if (!SkinInventory.IsOptionnalBodyPart(part)) worn.TryAdd(part, piece);
        return worn.Count > 0 ? new(worn) : usual;
    }

    async Task<bool> ReadInventory()
    {
        var catalog = await (s_Catalog is { IsFaulted: false } ? s_Catalog : s_Catalog = ReadCatalog());
        m_Owned.AddRange(catalog.Values.Where(static item => item.IsEverybodys));
        var owned = new List<CatalogName>();
        for (string? token = null; ;)
        {
            var page = await new GetInventoryItems(token, HostedProtocol.c_LongestPage, PlayFabId: playFabId).Ask();
            foreach (var item in page.Items)
                if (catalog.TryGetValue(item.Id, out var name)) owned.Add(name);
            if ((token = page.ContinuationToken) != null) continue;
            // Half an inventory would take away one buddy and leave another.
            m_Owned.AddRange(owned);
            return true;
        }
    }

    static async Task<Dictionary<string, CatalogName>> ReadCatalog()
    {
        var names = new Dictionary<string, CatalogName>();
        for (string? token = null; ;)
        {
            var page = await new SearchItems(token, HostedProtocol.c_LongestPage, "", "en-US").Ask();
            foreach (var item in page.Items)
                if (item.AlternateIds.Find(static id => id.Type == BackendAlternateId.c_FriendlyId)?.Value is { } friendlyId)
                    names[item.Id] = new(item.Id, friendlyId, item.ContentType, (item.DisplayProperties?["BodyPart"] ?? item.DisplayProperties?["Buddy"])?.ToString(),
                        IsEverybodys: item.DisplayProperties?["Origin"]?.ToString() == nameof(EAvatarSkinOrigin.Base));
            if ((token = page.ContinuationToken) == null) return names;
        }
    }

    JObject? Read(Dictionary<string, UserDataRecord>? data, string key)
    {
        try { return data?.GetValueOrDefault(key) is { } record ? JObject.Parse(record.Value) : null; }
        catch (JsonException e)
        {
            TQLog.Warning($"{key} of {playFabId} cannot be read: {e.GetType().Name}");
            return null;
        }
    }

    /// <summary>None when the services refuse or do not answer.</summary>
    async Task<T?> Try<T>(Task<T> asked)
    {
        try { return await asked; }
        catch (PlayFabException e)
        {
            TQLog.Error($"The loadout of {playFabId}: {e.Error.GenerateErrorReport()}");
            return default;
        }
    }
}
