using Newtonsoft.Json;
using PawBrawl.Data.Saves;

namespace PawBrawl.Online.Modules;

/// <summary>
/// What players of this device have changed and the services have not confirmed yet. It is written before it is sent, and waits for the
/// next time that its player signs in: whatever ends the program meanwhile, he finds what he chose.
/// </summary>
static class UnsentUserData
{
    const int c_MostBefore = 8;

    /// <param name="Was">All that the services may hold of before. Anything else is newer, from another device.</param>
    sealed record Change(List<string?> Was, string Now);

    /// <summary>In place of all that waited for this player.</summary>
    /// <param name="stored">What the services are known to hold, by key.</param>
    public static void Keep(string player, IReadOnlyDictionary<string, string> stored, Dictionary<string, string> changes)
    {
        var waiting = Read();
        if (!waiting.Remove(player, out var earlier) && changes.Count == 0) return;
        if (changes.Count > 0) waiting[player] = changes.ToDictionary(static entry => entry.Key, entry => new Change(Before(entry.Key, entry.Value), entry.Value));
        MainSave.UnsentUserData = waiting.Count > 0 ? JsonConvert.SerializeObject(waiting) : "";
        MainSave.ForceSave();

        // The services may hold an earlier change that they never confirmed, so its text counts as known too.
        List<string?> Before(string key, string now) =>
            [.. (earlier?.GetValueOrDefault(key) is { } sent ? sent.Was.Append(sent.Now) : []).Append(stored.GetValueOrDefault(key)).Where(text => text != now).Distinct().TakeLast(c_MostBefore)];
    }

    /// <summary>Puts the changes in, except where the player has changed the same on another device since.</summary>
    /// <returns>The keys that are to be sent now.</returns>
    public static List<string> AddTo(Dictionary<string, string> texts, string player)
    {
        var late = (Read().GetValueOrDefault(player) ?? []).Where(entry => entry.Value.Was.Contains(texts.GetValueOrDefault(entry.Key))).ToList();
        foreach (var (key, change) in late) texts[key] = change.Now;
        return [.. late.Select(static entry => entry.Key)];
    }

    static Dictionary<string, Dictionary<string, Change>> Read()
    {
        try { return JsonConvert.DeserializeObject<Dictionary<string, Dictionary<string, Change>>>(MainSave.UnsentUserData) ?? []; }
        catch (JsonException e)
        {
            TQLog.Error("What was not sent cannot be read: " + e.Message);
            return [];
        }
    }
}
