using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace PawBrawl.LocalServices.Content;

/// <summary>The content files that the services live from.</summary>
sealed class ServiceContent
{
    readonly string m_Folder;

    public ServiceContent(string folder)
    {
        m_Folder = folder;
        Texts = new ServiceTexts(Path.Combine(folder, "Static", "Localization"));
        Catalog = new Catalog(Path.Combine(folder, "Catalog", "catalog.csv"));
        Economy = Read("economy", ContentJson.Default.Economy);
        TitleData = Read("titledata", ContentJson.Default.TitleData);
        TitleTexts = Read("titledata", ContentJson.Default.DictionaryStringJsonNode).ToDictionary(entry => entry.Key, entry => Translate(entry.Value).ToJsonString());
        Builds = Read("builds", ContentJson.Default.BuildArray);
        Regions = Read("regions", ContentJson.Default.RegionArray);
        Islanders = Read("islanders", ContentJson.Default.IslanderWords);
        CheckRewards();
    }

    public ServiceTexts Texts { get; }
    public Catalog Catalog { get; }
    public Economy Economy { get; }
    public TitleData TitleData { get; }

    /// <summary>All of the title data, as games get it: a text in JSON for each key.</summary>
    public IReadOnlyDictionary<string, string> TitleTexts { get; }
    public Build[] Builds { get; }
    public Region[] Regions { get; }
    public IslanderWords Islanders { get; }

    T Read<T>(string name, JsonTypeInfo<T> type)
    {
        var file = Path.Combine(m_Folder, "Services", name + ".json");
        using var stream = File.OpenRead(file);
        try
        {
            return JsonSerializer.Deserialize(stream, type)!;
        }
        catch (JsonException e)
        {
            throw new FormatException($"{file}: {e.Message}", e);
        }
    }

    /// <summary>What operators write by languages themselves, such as the reason for a maintenance, stays as it is.</summary>
    JsonNode Translate(JsonNode entry)
    {
        if (entry is JsonObject maintenance && maintenance["Message"] is JsonValue message)
            maintenance["Message"] = new JsonObject(Texts.SayToAll(message.ToString()).Select(static text => KeyValuePair.Create(text.Key, (JsonNode?)text.Value)));
        return entry;
    }

    void CheckRewards()
    {
        var starter = TitleData.StarterPackItems;
        var named = Economy.Levels.Reward.Concat(Economy.Levels.EveryFifthReward)
            .Concat(Economy.WinsOfTheDay.SelectMany(rewards => rewards))
            .Concat(Economy.Mails.SelectMany(mail => mail.Rewards))
            .Concat(Economy.League.Ranks.SelectMany(rank => rank.Rewards))
            .Concat(Economy.League.Leaderboard.SelectMany(place => place.Rewards))
            .Concat(TitleData.FTUERewards.SelectMany(entry => entry.Rewards))
            .Append(Economy.Adventure.OtherSteps)
            .Select(reward => reward.FriendlyId)
            .Concat(Economy.Adventure.Rewards.Select(reward => reward.FriendlyId))
            .Concat([.. starter.Buddies, .. starter.Weapons, .. starter.Ultimates, .. starter.InGameCommunication]);
        var unknown = named.Where(id => Catalog.Find(id) == null).Distinct().ToList();
        if (unknown.Count > 0) throw new FormatException($"{m_Folder}: rewards that the catalog does not have: {string.Join(", ", unknown)}.");
    }
}

/// <summary>The part of the title data that the services read themselves; titledata.json.</summary>
sealed record TitleData(StarterPack StarterPackItems, TutorialReward[] FTUERewards);
sealed record StarterPack(string[] Buddies, string[] Weapons, string[] Ultimates, string[] InGameCommunication);
sealed record TutorialReward(string FTUEType, string FTUEPart, Reward[] Rewards);

/// <summary>Which environment a build of the game plays in; builds.json.</summary>
sealed record Build(int Version, string Environment);

/// <summary>A place where match servers run, the services' own first; regions.json.</summary>
/// <param name="Name">One that the game knows.</param>
/// <param name="Beacon">Host and port of what answers its players' pings; none for the services' own.</param>
sealed record Region(string Name, string? Beacon);

/// <summary>What the names of the island's own players, and proposed user names, are made of; islanders.json.</summary>
sealed record IslanderWords(int Count, string[] FirstWords, string[] SecondWords, string[] Names);

/// <summary>Code for reading the files, made by the compiler: the services start 0.15 s sooner.</summary>
[JsonSourceGenerationOptions(JsonSerializerDefaults.Web)]
[JsonSerializable(typeof(Economy))]
[JsonSerializable(typeof(TitleData))]
[JsonSerializable(typeof(Dictionary<string, JsonNode>))]
[JsonSerializable(typeof(Build[]))]
[JsonSerializable(typeof(Region[]))]
[JsonSerializable(typeof(IslanderWords))]
sealed partial class ContentJson : JsonSerializerContext;
