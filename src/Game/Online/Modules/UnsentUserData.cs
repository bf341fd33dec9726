using Newtonsoft.Json;
using PawBrawl.Data.Saves;
using PawBrawl.Online.Session;

namespace PawBrawl.Online.Modules;

/// <summary>What a player has changed while the services could not be reached. Waits on this device for the next time he signs in.</summary>
static class UnsentUserData
{
    sealed record Change(string? Was, string Now);
    sealed record Waiting(string Player, Dictionary<string, Change> Changes);

    /// <param name="stored">What the services hold, by key.</param>
    public static void Keep(IReadOnlyDictionary<string, string> stored, Dictionary<string, string> changes)
    {
        if (ClientPlayFabManager.PlayFabId is { Length: > 0 } player)
            Write(JsonConvert.SerializeObject(new Waiting(player, changes.ToDictionary(static entry => entry.Key, entry => new Change(stored.GetValueOrDefault(entry.Key), entry.Value)))));
    }

    public static void Forget()
    {
        if (!string.IsNullOrEmpty(ProgressionSave.UnsentUserData)) Write("");
    }

    /// <summary>Puts the changes in, except where the player has changed the same on another device since.</summary>
    /// <returns>The keys that are to be sent now.</returns>
    public static List<string> AddTo(Dictionary<string, string> texts, string player)
    {
        if (string.IsNullOrEmpty(ProgressionSave.UnsentUserData)) return [];
        try
        {
            if (JsonConvert.DeserializeObject<Waiting>(ProgressionSave.UnsentUserData) is not { } waiting || waiting.Player != player) return [];
            var late = waiting.Changes.Where(entry => texts.GetValueOrDefault(entry.Key) == entry.Value.Was).ToList();
            foreach (var (key, change) in late) texts[key] = change.Now;
            if (late.Count == 0) Forget();
            return [.. late.Select(static entry => entry.Key)];
        }
        catch (JsonException e)
        {
            TQLog.Error("What was not sent cannot be read: " + e.Message);
            return [];
        }
    }

    static void Write(string json)
    {
        ProgressionSave.UnsentUserData = json;
        ProgressionSave.ForceSave();
    }
}
