using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Data.Collection;

/// <summary>
/// The collection of the side modes on this device: caught buddies, their teams, nets, trainers and rest stops, by class and id. Whoever
/// opens such a mode calls <see cref="FirstVisit.Begin"/> first; it is written with the player's progress.
/// </summary>
public static class DataManager
{
    public const string AIPlayerID = "AIPlayerID";
    public const EBuddy c_DefaultBuddy = EBuddy.Reduruza;
    const int c_ActionWorldBuddiesCount = 1, c_MostInTeam = 6, c_Oldest = 5;
    const float c_SpawnRate = 0.2f;

    /// <summary>Three in each land. Its scene has a spot named after the id of each record.</summary>
    static readonly (EGameScene Land, string[] Names)[] s_Trainers =
    [
        (EGameScene.ActionWorld, ["Pebble", "Thistle", "Bramble"]), (EGameScene.ActionWorldSand, ["Coral", "Dune", "Conch"]), (EGameScene.ActionWorldRock, ["Basalt", "Flint", "Opal"]),
        (EGameScene.ActionWorldBuilding, ["Bruno", "Lantern", "Cobble"]), (EGameScene.ActionWorldSnow, ["Flake", "Ember", "Icicle"]),
    ];

    /// <summary>One in each land; its door has the id. In town there is room for more.</summary>
    static readonly (string ID, string Name, string Type)[] s_RestStops =
        [("test", "Buddy Spa", "Hotel"), ("RestStopSand", "Driftwood Spa", "Hotel"), ("RestStopRock", "Hot Spring Spa", "Hotel"), ("RestStopTown", "Lamplight Inn", "Inn"), ("RestStopSnow", "Fireside Spa", "Hotel")];

    static readonly Dictionary<string, OrderedDictionary<string, IBaseData>> s_Tables = [];

    static EBuddy[] BattleTeam => [EBuddy.Vuzizo, EBuddy.Reduruza, EBuddy.Viveruz, EBuddy.Ridazov];

    /// <summary>Only records may come out of a file, and nothing else that has a name in it.</summary>
    static JsonSerializer Serializer => JsonSerializer.Create(new() { SerializationBinder = new OnlyElements(), NullValueHandling = NullValueHandling.Ignore });

    public static event Action? OnInited;

    /// <summary>Somebody has slept enough and can be called again.</summary>
    public static event Action? OnRested;

    public static bool Inited { get; private set; }

    /// <summary>Whose buddies, teams and nets are his own; kept up to date by the session.</summary>
    public static string MyPlayerID { get; set; } = "";

    public static List<BuddyData> MyPlayerBuddies => GetPlayerBuddyData(MyPlayerID);
    public static List<TeamData> MyPlayerTeams => GetPlayerTeams(MyPlayerID);
    public static SInventoryData MyInventoryData => GetPlayerInventory(MyPlayerID);
    public static DateTime ServerTime => DateTime.UtcNow;

    /// <summary>Those that follow the avatar. One that rests stays where it is.</summary>
    public static List<BuddyData> MyActionWorldBuddies =>
        MyPlayerTeams is [var first, ..] ? [.. GetTeamBuddies(first.ID).Take(c_ActionWorldBuddiesCount).Where(static buddy => buddy.RestStopID == null)] : [];

    public static void SetData<T>(T data) where T : struct, IBaseData => TableOf<T>()[data.ID] = data;
    public static void RemoveData<T>(T data) where T : struct, IBaseData => TableOf<T>().Remove(data.ID);

    /// <summary>Empty when there is none.</summary>
    public static T GetData<T>(string? id) where T : struct, IBaseData => !string.IsNullOrEmpty(id) && TableOf<T>().TryGetValue(id, out var data) ? (T)data : default;

    public static Dictionary<string, T> GetTable<T>() where T : struct, IBaseData => TableOf<T>().ToDictionary(static entry => entry.Key, static entry => (T)entry.Value);
    public static T[] GetTableArray<T>() where T : struct, IBaseData => [.. TableOf<T>().Values.Cast<T>()];
    public static void RemoveTableArray<T>() where T : struct, IBaseData => s_Tables.Remove(typeof(T).Name);

    public static List<BuddyData> GetPlayerBuddyData(string playerId) => [.. GetTableArray<BuddyData>().Where(buddy => buddy.OwnerID == playerId).OrderBy(static buddy => buddy.ID, StringComparer.Ordinal)];
    public static List<BuddyData> GetRestBuddyData(RestStopData stop) => [.. GetTableArray<BuddyData>().Where(buddy => buddy.RestStopID is { } place && place == stop.ID).OrderBy(static buddy => buddy.ID, StringComparer.Ordinal)];
    public static List<TrainerData> GetTrainersData(EGameScene land) => [.. GetTableArray<TrainerData>().Where(trainer => trainer.Land == land).OrderBy(static trainer => trainer.ID, StringComparer.Ordinal)];
    public static SInventoryData GetPlayerInventory(string playerId) => GetTableArray<SInventoryData>().FirstOrDefault(inventory => inventory.OwnerID == playerId);

    public static List<TeamData> GetPlayerTeams(string playerId) =>
        [.. GetTableArray<TeamData>().Where(team => team.OwnerID == playerId).OrderBy(static team => team.TeamOrder).ThenBy(static team => team.ID, StringComparer.Ordinal)];

    public static List<TeamBuddyLinkData> GetTeamBuddiesLink(string teamId) =>
        [.. GetTableArray<TeamBuddyLinkData>().Where(link => link.TeamID == teamId).OrderBy(static link => link.BuddyOrder).ThenBy(static link => link.ID, StringComparer.Ordinal)];

    /// <summary>In their order; those that their owner has no more are left out.</summary>
    public static List<BuddyData> GetTeamBuddies(string teamId)
    {
        var owned = GetPlayerBuddyData(GetData<TeamData>(teamId).OwnerID).ToDictionary(static buddy => buddy.ID);
        return [.. GetTeamBuddiesLink(teamId).Where(link => owned.ContainsKey(link.BuddyID)).Select(link => owned[link.BuddyID])];
    }

    public static ECharacter GetCharacterType(BuddyData buddy) => Enum.TryParse(buddy.Species.ToString(), ignoreCase: true, out ECharacter character) ? character : ECharacter.None;

    /// <summary>Not stored yet.</summary>
    public static BuddyData CreateRandomBuddy(EBuddy species, string? ownerId, float spawnRate) => CreateRandomBuddy(BuddiesRSD.GetBuddy(species), ownerId, spawnRate);
    public static BuddyData CreateRandomBuddy(ECharacter character, string? ownerId, float spawnRate) => CreateRandomBuddy(BuddiesRSD.FindRootBuddy(character.ToString()), ownerId, spawnRate);
    public static BuddyData CreateDefaultBuddy(EBuddy species) => CreateRandomBuddy(species, MyPlayerID, 0);

    /// <param name="ownerId">None for the player.</param>
    public static BuddyData CreateRandomBuddy(BuddiesRSD? buddy, string? ownerId, float spawnRate)
    {
        if (buddy == null)
        {
            TQLog.Error("DataManager.CreateRandomBuddy - buddy parameter is null, creating a default buddy instead");
            buddy = BuddiesRSD.GetBuddy(c_DefaultBuddy)!;
        }
        return new()
        {
            ID = NewId(), OwnerID = ownerId ?? MyPlayerID, DisplayName = buddy.Buddy,
            Species = buddy.BuddyEnum, RootSpecies = BuddiesRSD.GetRootSpecies(buddy.BuddyEnum, buddy.RootSpecies),
            Familly = buddy.Familly, Diet = buddy.Diet, Movement = buddy.Movement, StaminaMax = buddy.StaminaMax, Skins = buddy.Skins,
            Age = Lehmer.Range(1, c_Oldest + 1), Stamina = Lehmer.Range(0, buddy.StaminaMax + 1), SpawnRate = spawnRate,
        };
    }

    /// <summary>One of each species.</summary>
    public static List<BuddyData> CreateAllBuddies() => [.. Enumerable.Range(0, (int)EBuddy.Count).Select(static species => CreateRandomBuddy((EBuddy)species, MyPlayerID, c_SpawnRate))];

    /// <summary>What is saved, once until the next <see cref="Reset"/>. Who is new on this device gets one of each.</summary>
    /// <param name="onNew">What a new player makes of that, before anybody hears of it.</param>
    public static void InitFakeDatabase(Action? onNew = null)
    {
        bool isFirst = !Inited;
        Inited = true;
        if (isFirst)
        {
            ProgressionSave.Saving -= Save;
            ProgressionSave.Saving += Save;
            ProgressionSave.Replaced -= Reset;
            ProgressionSave.Replaced += Reset;
            Restore();
        }
        bool isNew = MyInventoryData.Elements == null && MyPlayerBuddies.Count == 0;
        if (isNew) Seed();
        if (MyInventoryData.Elements == null) FillBag();
        if (isNew) onNew?.Invoke();
        if (!isFirst && !isNew) return;
        SettleLands();
        OnInited?.Invoke();
    }

    public static void Save()
    {
        if (!Inited) return;
        try { ProgressionSave.DataManagerJson = JObject.FromObject(s_Tables.Where(static table => table.Value.Values.FirstOrDefault() is not IRunData).ToDictionary(), Serializer).ToString(Formatting.None); }
        catch (Exception e) { TQLog.Error("DataManager.Save() Error - DeserializeObject failed : " + e.Message); }
    }

    /// <summary>False when nothing is saved, or nothing that can be read.</summary>
    public static bool Restore()
    {
        if (string.IsNullOrEmpty(ProgressionSave.DataManagerJson)) return false;
        try
        {
            var kinds = typeof(DataManager).Assembly.GetTypes().Where(static type => type.IsValueType && typeof(IBaseData).IsAssignableFrom(type)).ToDictionary(static type => type.Name);
            var read = new List<(string Table, string ID, IBaseData Data)>();
            foreach (var (table, records) in JObject.Parse(ProgressionSave.DataManagerJson))
                if (kinds.TryGetValue(table, out var kind))
                    foreach (var (id, record) in (JObject)records!)
                        if (ReadRecord(kind, id, record!) is { } data) read.Add((table, id, data));
            s_Tables.Clear();
            foreach (var (table, id, data) in read) TableOf(table)[id] = data;
            return true;
        }
        catch (Exception e)
        {
            TQLog.Error("DataManager.Restore() Error - DeserializeObject failed : " + e.Message);
            return false;
        }
    }

    public static void Reset()
    {
        Inited = false;
        s_Tables.Clear();
    }

    /// <summary>From now on in this scene, rested buddies come back by themselves.</summary>
    public static void StartCoroutine()
    {
        CheckRestedBuddies();
        CoroutineManager.Delay(1, StartCoroutine);
    }

    public static void CheckRestedBuddies()
    {
        var now = ServerTime;
        bool hasRested = false;
        foreach (var buddy in GetTableArray<BuddyData>())
        {
            if (buddy.RestStopID == null) continue;
            var rules = GetData<RestStopTypeData>(GetData<RestStopData>(buddy.RestStopID).TypeID);
            if (rules.GetRecoveryTimeleft(buddy, now) > TimeSpan.Zero) continue;
            SetData(buddy with { Stamina = rules.GetRecovingBuddyStamina(buddy, now), RestStopID = null, RestStopStartTime = null });
            hasRested = true;
        }
        if (hasRested) OnRested?.Invoke();
    }

    /// <summary>A team of one for who is to begin with little: a <see cref="c_DefaultBuddy"/> if he has one.</summary>
    public static void PopupateMainTeam() => AddTeam(MyPlayerID, "Dream", 0, MyPlayerBuddies.OrderBy(static buddy => buddy.Species != c_DefaultBuddy).Take(1));

    static void Seed()
    {
        foreach (var buddy in CreateAllBuddies()) SetData(buddy);
        var mine = MyPlayerBuddies;
        AddTeam(MyPlayerID, "Battle", 0, mine.Where(static buddy => BattleTeam.Contains(buddy.Species)).OrderBy(static buddy => Array.IndexOf(BattleTeam, buddy.Species)));
        AddTeam(MyPlayerID, "Battle Test", 1, mine);
        if (GetPlayerTeams(AIPlayerID).Count == 0) AddTeam(AIPlayerID, "Battle", 0, []);
        // Trainers remember duels against the player before, so they are made anew.
        RemoveTableArray<TrainerData>();
    }

    /// <summary>Also for who has lost his: without a net he could never catch anybody again.</summary>
    static void FillBag()
    {
        var bag = MyInventoryData with { OwnerID = MyPlayerID, Elements = [] };
        bag.ID ??= NewId();
        for (var net = ENetType.Base; net < ENetType.Count; net++) bag.AddElement(new CaptureNetData(net), -1);
        SetData(bag);
    }

    /// <summary>Who lives and waits in the lands. Whoever is new there also comes to players who have been there before.</summary>
    static void SettleLands()
    {
        foreach (var (type, beds) in ((string, int)[])[("Hotel", 3), ("Inn", 6)])
            Settle(new RestStopTypeData { ID = type, Name = type, SlotMax = beds, RecoveryDuration = TimeSpan.FromMinutes(1), RecoveryRatio = 1 });
        foreach (var (id, name, type) in s_RestStops) Settle(new RestStopData { ID = id, OwnerID = "testUser", DisplayName = name, TypeID = type });
        var trainers = new HashSet<string>();
        foreach (var (land, names) in s_Trainers)
            foreach (var (number, name) in names.Index())
            {
                var trainer = new TrainerData { ID = $"Trainer{land.ToString()[nameof(EGameScene.ActionWorld).Length..]}{number + 1:00}", ReadyToBattle = true, DisplayName = name, Land = land };
                trainers.Add(trainer.ID);
                Settle(trainer);
            }
        foreach (var trainer in GetTableArray<TrainerData>())
            if (!trainers.Contains(trainer.ID)) RemoveData(trainer);
            else if (trainer.IsInDuel) SetData(trainer with { ReadyToBattle = true, IsInDuel = false });

        static void Settle<T>(T data) where T : struct, IBaseData
        {
            if (!TableOf<T>().ContainsKey(data.ID)) SetData(data);
        }
    }

    static void AddTeam(string owner, string name, int order, IEnumerable<BuddyData> buddies)
    {
        var team = new TeamData { ID = NewId(), OwnerID = owner, DisplayName = name, TeamOrder = order };
        SetData(team);
        foreach (var (place, buddy) in buddies.Take(c_MostInTeam).Index()) SetData(new TeamBuddyLinkData { ID = NewId(), TeamID = team.ID, BuddyID = buddy.ID, BuddyOrder = place });
    }

    /// <summary>One that makes no sense is lost alone.</summary>
    static IBaseData? ReadRecord(Type kind, string id, JToken record)
    {
        try
        {
            var data = record.ToObject(kind, Serializer) as IBaseData;
            if (data != null) data.ID = id;
            return data;
        }
        catch (JsonException e)
        {
            TQLog.Error($"The {kind.Name} '{id}' of the collection cannot be read and is left out: {e.Message}");
            return null;
        }
    }

    static string NewId() => Guid.NewGuid().ToString();
    static OrderedDictionary<string, IBaseData> TableOf<T>() => TableOf(typeof(T).Name);
    static OrderedDictionary<string, IBaseData> TableOf(string name) => s_Tables.TryGetValue(name, out var table) ? table : s_Tables[name] = [];

    sealed class OnlyElements : ISerializationBinder
    {
        public void BindToName(Type serializedType, out string? assemblyName, out string? typeName) => (assemblyName, typeName) = (null, serializedType.Name);
        public Type BindToType(string? assemblyName, string typeName) => typeName == nameof(CaptureNetData) ? typeof(CaptureNetData) : typeof(InventoryElement);
    }
}
