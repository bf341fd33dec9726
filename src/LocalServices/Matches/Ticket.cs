using PawBrawl.Backend.Hosted;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Somebody who searches, with what his game says about him.</summary>
/// <param name="Entity">The id by which matches name him.</param>
/// <param name="Rating">As if he had lost nothing by leaving bots.</param>
/// <param name="Latencies">Milliseconds by region.</param>
/// <param name="Modes">The kinds of match that he would play.</param>
sealed record Searcher(Asker Asker, string Entity, double Rating, string Version, IReadOnlyDictionary<string, int> Latencies, IReadOnlyList<string> Modes);

/// <summary>A search: one player, or a party that stays together.</summary>
/// <param name="expected">Entity ids of those who belong to it, its creator first. It waits for them for a while.</param>
sealed class Ticket(string queue, IReadOnlyList<string> expected, DateTimeOffset created, TimeSpan giveUpAfter)
{
    const double c_Gentler = 20;

    TaskCompletionSource m_Changed = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public string Id { get; } = Guid.NewGuid().ToString();
    public string Queue => queue;
    public IReadOnlyList<string> Expected => expected;
    public DateTimeOffset Created { get; } = created;
    public DateTimeOffset GivesUp { get; } = created + giveUpAfter;
    public List<Searcher> Members { get; } = [];
    public IReadOnlyList<Asker> Askers => [.. Members.Select(static member => member.Asker)];
    public ETicket Status { get; private set; } = ETicket.WaitingForPlayers;
    public string? Match { get; private set; }
    public string? Reason { get; private set; }

    /// <summary>When somebody of it wanted to know how it stands.</summary>
    public DateTimeOffset LastAsked { get; set; } = created;

    /// <summary>Done with the next change.</summary>
    public Task Changed => m_Changed.Task;

    /// <summary>It waits longer than friends need who press Play together.</summary>
    public bool Hopes { get; set; }

    /// <summary>Somebody fits who has not searched for long enough yet.</summary>
    public bool IsPromised { get; set; }

    /// <summary>For him it is waited beyond the usual time.</summary>
    public TimeSpan Grace => TimeSpan.FromSeconds(IsPromised ? Pairing.c_PatienceOfSecond : 0);

    /// <summary>Who has begun it called off others just before: it takes part once it is as old as a patient one.</summary>
    public bool HasToWait { get; init; }

    public bool IsOver => Status is ETicket.Matched or ETicket.Canceled;

    /// <summary>A party is as strong as its players are on average, but with accounts that lost on purpose the best of them would meet beginners.</summary>
    public double Rating => Math.Max(Members.Average(static member => member.Rating), Members.Max(static member => member.Rating) - c_Gentler);

    public void Set(ETicket status, string? match = null, string? reason = null)
    {
        // Whoever follows it looks at any moment: once it is matched, he finds the match.
        (Match, Reason, Status) = (match ?? Match, reason, status);
        m_Changed.TrySetResult();
        m_Changed = new(TaskCreationOptions.RunContinuationsAsynchronously);
    }
}
