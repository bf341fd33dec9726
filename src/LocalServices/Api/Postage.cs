using PawBrawl.Netplay;

namespace PawBrawl.LocalServices.Api;

/// <summary>
/// How much is sent to each network address. Short questions have long answers: a few guests could fill the machine's line with them, and all
/// matches would stand still. When an address has had much, the next one there who gets a long answer is always who has had least: players who
/// have finished a match each for himself, all others together, as a program can be any number of them.
/// </summary>
sealed class Postage(TimeProvider clock)
{
    /// <summary>Not much more than a question. Whoever signs in or says that he is there waits for nobody, unless thousands of them are wanted there each second.</summary>
    const int c_Short = 1000;

    /// <summary>Bytes that go along with each.</summary>
    const int c_Heads = 250;

    /// <summary>Of what Limits let short ones take in a second.</summary>
    const int c_SavedSeconds = 5;

    /// <summary>Of an answer, after which it is looked anew who is next: nobody waits for the whole of another's.</summary>
    const int c_Part = 16_000;

    const int c_FewAddresses = 2000, c_MostCallers = 10_000;

    /// <summary>Answers that wait at one address. Nobody would wait for as long as more of them take.</summary>
    const int c_MostWaiting = 100;

    /// <summary>Bytes that Limits count as one.</summary>
    const double c_Kilobyte = 1000;

    sealed class Address
    {
        public readonly Allowance Kilobytes = new(Limits.OfAddress.SavedAnswers, 1.0 / Limits.OfAddress.Answers), Short = new(c_SavedSeconds * Limits.OfAddress.ShortAnswers, 1.0 / Limits.OfAddress.ShortAnswers);

        /// <summary>What each caller has had since nobody waited here, and each <see cref="Caller.Queue"/>.</summary>
        public readonly Dictionary<string, double> Had = [];
        public readonly List<(Caller Caller, TaskCompletionSource Turn)> Waiting = [];

        public bool IsBusy;

        public double HadBy(string caller) => Had.GetValueOrDefault(caller);
    }

    readonly Dictionary<string, Address> m_Addresses = [];
    int m_TidyAt = c_FewAddresses;
    readonly long m_Begun = clock.GetTimestamp();

    double Now => clock.GetElapsedTime(m_Begun).TotalSeconds;

    /// <summary>Returns when so much may be sent to him.</summary>
    /// <exception cref="OperationCanceledException">He has gone, or has to: too many wait there who have had less.</exception>
    public async ValueTask Pay(Caller caller, int bytes, CancellationToken gone)
    {
        bool isShort = bytes <= c_Short;
        bytes += c_Heads;
        if (isShort && IsFree(caller, bytes)) return;
        for (int paid = 0; paid < bytes; paid += c_Part) await PayPart(caller, Math.Min(bytes - paid, c_Part), gone);
    }

    bool IsFree(Caller caller, int bytes)
    {
        lock (m_Addresses)
        {
            var to = Find(caller.Address);
            if (to.Short.Wait(Now) > 0) return false;
            to.Short.Spend(Now, bytes / c_Kilobyte);
            return true;
        }
    }

    /// <summary>For whoever holds all addresses.</summary>
    Address Find(string address)
    {
        if (m_Addresses.Count >= m_TidyAt)
        {
            foreach (var (idle, _) in m_Addresses.Where(known => !known.Value.IsBusy && known.Value.Kilobytes.IsWhole(Now) && known.Value.Short.IsWhole(Now)).ToList()) m_Addresses.Remove(idle);
            m_TidyAt = Math.Max(c_FewAddresses, 2 * m_Addresses.Count);
        }
        if (!m_Addresses.TryGetValue(address, out var to)) m_Addresses.Add(address, to = new());
        return to;
    }

    async ValueTask PayPart(Caller caller, int bytes, CancellationToken gone)
    {
        Address to;
        (Caller, TaskCompletionSource Turn) own = (caller, new(TaskCreationOptions.RunContinuationsAsynchronously));
        lock (m_Addresses)
        {
            to = Find(caller.Address);
            if (to.IsBusy) to.Waiting.Add(own);
            else own.Turn.SetResult();
            to.IsBusy = true;
            if (to.Waiting.Count > c_MostWaiting && to.Kilobytes.Wait(Now) > 0)
            {
                var last = to.Waiting.MaxBy(waiting => to.HadBy(waiting.Caller.Queue));
                to.Waiting.Remove(last);
                last.Turn.SetCanceled(CancellationToken.None);
            }
        }
        try { await own.Turn.Task.WaitAsync(gone); }
        catch (OperationCanceledException)
        {
            bool isNext;
            lock (m_Addresses) isNext = !to.Waiting.Remove(own) && !own.Turn.Task.IsCanceled;
            if (isNext) CallNext(to);
            throw;
        }
        try
        {
            if (to.Kilobytes.Wait(Now) is > 0 and var wait) await Task.Delay(TimeSpan.FromSeconds(wait), gone);
            to.Kilobytes.Spend(Now, bytes / c_Kilobyte);
            lock (m_Addresses)
                foreach (string who in new[] { caller.Id, caller.Queue }.Distinct()) to.Had[who] = to.HadBy(who) + bytes / c_Kilobyte;
        }
        finally { CallNext(to); }
    }

    void CallNext(Address to)
    {
        lock (m_Addresses)
        {
            to.IsBusy = to.Waiting.Count > 0;
            if (!to.IsBusy || to.Had.Count > c_MostCallers) to.Had.Clear();
            if (!to.IsBusy) return;
            var next = to.Waiting.MinBy(waiting => (to.HadBy(waiting.Caller.Queue), to.HadBy(waiting.Caller.Id)));
            to.Waiting.Remove(next);
            next.Turn.SetResult();
        }
    }
}
