using System.Collections.Concurrent;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// Parties outlive the services. Otherwise whoever came back first after their restart would be the founder of his friends' party, also who
/// was sent away from it.
/// </summary>
sealed partial class Parties
{
    /// <summary>Codes of parties that are not written down as they are now.</summary>
    readonly ConcurrentDictionary<string, bool> m_Changed = [];
    Task m_Saving = Task.CompletedTask;

    /// <summary>Games have to be of one version with their party, so a new one begins without any.</summary>
    static readonly string s_Build = typeof(Parties).Module.ModuleVersionId.ToString();

    static ConcurrentDictionary<string, Party> Recall(Store? store, TimeProvider clock)
    {
        var now = clock.GetUtcNow();
        store?.Note(static data => data.Run("DELETE FROM parties WHERE build <> ?1", s_Build));
        var notes = store?.Read(static data => data.List("SELECT code, note FROM parties", static row => (Code: row.Text(0), Note: row.Json<Party.Note>(1)))) ?? [];
        return new(notes.Select(known => KeyValuePair.Create(known.Code, Party.Read(known.Code, known.Note, now))));
    }

    /// <summary>The disk takes a while, for which no party waits.</summary>
    void SaveChanges()
    {
        if (m_Saving.IsCompleted && !m_Changed.IsEmpty) m_Saving = Task.Run(Save);
    }

    void Save()
    {
        var notes = new List<(string Code, string? Note)>();
        foreach (string code in m_Changed.Keys)
        {
            m_Changed.TryRemove(code, out _);
            if (m_Parties.GetValueOrDefault(code) is not { } party) notes.Add((code, null));
            else
                lock (party) notes.Add((code, StoredJson.Write(party.Write())));
        }
        if (notes.Count == 0) return;
        store?.Note(data =>
        {
            foreach (var (code, note) in notes)
            {
                if (note == null) data.Run("DELETE FROM parties WHERE code = ?1", code);
                else data.Run("INSERT INTO parties (code, build, note) VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET note = ?3", code, s_Build, note);
            }
        });
    }
}
