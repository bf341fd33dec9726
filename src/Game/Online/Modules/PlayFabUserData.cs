using Newtonsoft.Json;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Loadouts;
using PawBrawl.Online.Session;
using TQGame.Json;

namespace PawBrawl.Online.Modules;

/// <summary>What the game keeps with the services for its player: team, looks, equipment and progress. Whoever changes something saves it.</summary>
public sealed class PlayFabUserData : PlayFabDataDeserializer
{
    const string c_OldTeams = "BuddiesGameTeamKey", c_Unread = "Unread";

    /// <summary>Other players and match servers may read them.</summary>
    static readonly string[] c_SaveAsPublic = [nameof(BuddiesTeam), nameof(FashionLoadout)];
    static readonly string[] c_DeprecatedData = [c_OldTeams];

    /// <summary>Saves follow each other, so that the newest stays.</summary>
    static Task? s_LastSave;

    readonly List<string> m_KeyToRemove = [];

    /// <summary>Empty for defaults and for records of others: those are never saved.</summary>
    string m_Player = "";

    /// <summary>What the services hold, by key.</summary>
    readonly Dictionary<string, string> m_Stored = [];

    /// <summary>How the record was when it was loaded or when the services confirmed it: only what differs is sent.</summary>
    Dictionary<string, string> m_Known = [];

    public BuddiesTeam? BuddiesTeam { get; set; } = new();
    public FashionLoadoutData? FashionLoadout { get; set; } = new();
    public SeasonEndsData? SeasonEnds { get; set; } = new();
    [JsonProperty("PlayerProgressionKey")] public PlayerProgression? PlayerProgression { get; set; } = new();
    [JsonProperty(c_OldTeams)] public BuddiesGameTeamList? BuddiesGameTeamList { get; set; }

    /// <summary>Ends with the last save that was begun.</summary>
    public static Task WhenSaved => s_LastSave ?? Task.CompletedTask;

    /// <summary>How many saves were begun in this run.</summary>
    public static int Saves { get; private set; }

    /// <summary>It belongs to who is signed in.</summary>
    [JsonIgnore] public bool IsOwn => m_Player.Length > 0 && m_Player == ClientPlayFabManager.PlayFabId;

    /// <summary>The signed-in player's own data, with what an earlier run could not send.</summary>
    public static PlayFabUserData Of(string player, UserData answer)
    {
        var record = new PlayFabUserData { m_Player = player };
        foreach (var (key, text) in answer.Data) record.m_Stored[key] = text.Value;
        var texts = new Dictionary<string, string>(record.m_Stored);
        var late = UnsentUserData.AddTo(texts, player);
        record.ReadData(texts);
        var taken = record.TakeOverOldTeams();
        record.m_Known = SerializationHelper.SerializeAsDictionary(record) ?? [];
        foreach (string key in late.Concat(taken)) record.m_Known.Remove(key);
        if (late.Count + taken.Count > 0) record.Save();
        else UnsentUserData.Keep(player, record.m_Stored, []);
        return record;
    }

    /// <summary>Sends what has changed. Calls back exactly one of the two.</summary>
    public async void Save(Action? onSuccess = null, Action? onFailure = null)
    {
        if (Send() is { } save && Finish(await save)) onSuccess?.Invoke();
        else onFailure?.Invoke();
    }

    /// <summary>For the program's end: waits until all is stored. What is not by then, the next start sends.</summary>
    public void SaveAndWait(TimeSpan longest)
    {
        if (Send() is { } save && save.Wait(longest)) Finish(save.Result);
    }

    /// <summary>What nobody has confirmed yet waits on this device until its player signs in again.</summary>
    public void KeepChanges()
    {
        bool isOutdated = ClientPlayFabManager.UserData is { } newer && newer != this && newer.m_Player == m_Player;
        if (m_Player.Length > 0 && !isOutdated && Changes() is { } left) UnsentUserData.Keep(m_Player, m_Stored, left);
    }

    /// <summary>None when the record cannot be written.</summary>
    Task<List<Stored>>? Send()
    {
        if (!IsOwn || Changes() is not { } changes) return null;
        if (changes.Count == 0 && m_KeyToRemove.Count == 0) return Task.FromResult<List<Stored>>([]);
        UnsentUserData.Keep(m_Player, m_Stored, changes);
        // Until the answer comes these count as unsaved, so that the next save, or the one at the program's end, sends them again.
        foreach (string key in changes.Keys) m_Known.Remove(key);
        TQLog.Log("Playfab", "Save UserData");
        Saves++;
        var save = Store(WhenSaved, [Part(EUserDataPermission.Public), Part(EUserDataPermission.Private)]);
        s_LastSave = save;
        return save;

        // Old keys are deleted with the second part, when all that replaces them is stored.
        Sending Part(EUserDataPermission permission)
        {
            var texts = changes.Where(entry => c_SaveAsPublic.Contains(entry.Key) == (permission == EUserDataPermission.Public)).ToDictionary();
            string[] old = permission == EUserDataPermission.Private ? [.. m_KeyToRemove] : [];
            return new(permission, texts, old, texts.Count + old.Length > 0 ? new UpdateUserData(texts, old, permission).Prepare() : null);
        }
    }

    bool Finish(List<Stored> parts)
    {
        foreach (var (sent, error) in parts)
        {
            if (error != null)
            {
                foreach (string key in sent.Texts.Keys) m_Known.Remove(key);
                TQLog.Error($"[Playfab] Error updating {sent.Permission} user data.\n{error.GenerateErrorReport()}");
                continue;
            }
            foreach (var (key, text) in sent.Texts) m_Stored[key] = m_Known[key] = text;
            m_KeyToRemove.RemoveAll(sent.Old.Contains);
            TQLog.Log("Playfab", $"[Playfab] Successfully updated {sent.Permission} user data");
        }
        KeepChanges();
        return parts.TrueForAll(static part => part.Error == null);
    }

    static Task<List<Stored>> Store(Task before, List<Sending> parts) => Task.Run(async () =>
    {
        await before;
        var stored = new List<Stored>();
        foreach (var part in parts.Where(static part => part.Send != null))
        {
            PlayFabError? error = stored.Find(static earlier => earlier.Error != null)?.Error;
            try
            {
                if (error == null) await part.Send!();
            }
            catch (PlayFabException e) { error = e.Error; }
            stored.Add(new(part, error));
        }
        return stored;
    });

    /// <summary>A text that could not be read stays, and moves aside once the player has changed what stands in for it.</summary>
    Dictionary<string, string>? Changes()
    {
        if (SerializationHelper.SerializeAsDictionary(this) is not { } texts) return null;
        var changes = texts.Where(entry => !c_DeprecatedData.Contains(entry.Key) && m_Known.GetValueOrDefault(entry.Key) != entry.Value).ToDictionary();
        foreach (var (key, text) in Unread)
            if (changes.ContainsKey(key)) changes[key + c_Unread] = text;
        return changes;
    }

    /// <summary>Only where nothing newer is stored: the old key may have outlived a broken connection.</summary>
    /// <returns>The keys that are new by it.</returns>
    List<string> TakeOverOldTeams()
    {
        if (BuddiesGameTeamList == null) return [];
        TQLog.Warning("[PlayfabUserData] Obsolet BuddiesGameTeamList data detected, convert it into new data");
        var team = BuddiesGameTeamList.ExtractUniqueGameTeam();
        var taken = c_SaveAsPublic.Where(key => !m_Stored.ContainsKey(key)).ToList();
        if (team?.BuddiesSlot is { } slots && taken.Contains(nameof(BuddiesTeam))) BuddiesTeam = new() { BuddiesSlot = slots };
        if (team?.VoduzSlot is { } avatar && taken.Contains(nameof(FashionLoadout)))
        {
            FashionLoadout = new() { Equipment = new(avatar.IDWeapon, avatar.IDUltimate) };
            if (avatar.SkinData != null) FashionLoadout.AvatarSkin = avatar.SkinData;
        }
        BuddiesGameTeamList = null;
        m_KeyToRemove.Add(c_OldTeams);
        return [.. taken, c_OldTeams];
    }

    sealed record Sending(EUserDataPermission Permission, Dictionary<string, string> Texts, string[] Old, Func<Task<bool>>? Send);
    sealed record Stored(Sending Sent, PlayFabError? Error);
}
