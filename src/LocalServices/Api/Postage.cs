using PawBrawl.Netplay;

namespace PawBrawl.LocalServices.Api;

/// <summary>
/// How much is sent to each network address. Short questions have long answers: a few guests could fill the machine's line with them, and all
/// matches would stand still. Who asks for more gets it later.
/// </summary>
sealed class Postage(TimeProvider clock)
{
    const int c_TidyAt = 2000;

    /// <summary>Bytes that Limits count as one.</summary>
    const double c_Kilobyte = 1000;

    sealed class Address
    {
        public readonly SemaphoreSlim Turn = new(1);
        public readonly Allowance Kilobytes = new(Limits.OfAddress.SavedAnswers, 1.0 / Limits.OfAddress.Answers);

        /// <summary>Answers that wait.</summary>
        public int Open;
    }

    readonly Dictionary<string, Address> m_Addresses = [];
    readonly long m_Begun = clock.GetTimestamp();

    double Now => clock.GetElapsedTime(m_Begun).TotalSeconds;

    /// <summary>Returns when so much may be sent there.</summary>
    public async ValueTask Pay(string address, int bytes, CancellationToken gone)
    {
        Address? to;
        lock (m_Addresses)
        {
            if (m_Addresses.Count >= c_TidyAt)
                foreach (var (idle, _) in m_Addresses.Where(known => known.Value.Open == 0 && known.Value.Kilobytes.IsWhole(Now)).ToList()) m_Addresses.Remove(idle);
            if (!m_Addresses.TryGetValue(address, out to)) m_Addresses.Add(address, to = new());
            to.Open++;
        }
        try
        {
            await to.Turn.WaitAsync(gone);
            try
            {
                if (to.Kilobytes.Wait(Now) is > 0 and var wait) await Task.Delay(TimeSpan.FromSeconds(wait), gone);
                to.Kilobytes.Spend(Now, bytes / c_Kilobyte);
            }
            finally { to.Turn.Release(); }
        }
        finally
        {
            lock (m_Addresses) to.Open--;
        }
    }
}
