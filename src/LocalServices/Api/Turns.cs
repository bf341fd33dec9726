using PawBrawl.Netplay;

namespace PawBrawl.LocalServices.Api;

/// <summary>
/// Where a request waits for its turn: one changes the data at a time, some look, hardly any look through all players, one opens a session, and
/// passwords or matches have places of their own.
/// </summary>
enum ETurn { Look, Search, Change, Open, Elsewhere }

/// <summary>
/// Every caller has a share of the services. A few of his requests are worked on at once, and who asks for more than his share waits
/// until it has grown again; nobody else does. What many callers ask for together takes turns too, see <see cref="Desk"/>.
/// </summary>
sealed class Turns(TimeProvider clock)
{
    /// <summary>What an answer costs: one that is read, one that changes something, and one that shows many players.</summary>
    public const int c_Read = 1, c_Change = 3, c_Many = 10;

    /// <summary>For so many characters sent, one more.</summary>
    public const int c_Text = 2000;

    /// <param name="AtOnce">Requests that are worked on.</param>
    /// <param name="Open">Those and all that wait. No game has as many.</param>
    /// <param name="Saved">The most that can be spent at once, such as when a game starts.</param>
    /// <param name="ASecond">What can be spent all the time.</param>
    readonly record struct Share(int AtOnce, int Open, int Saved, int ASecond);

    /// <summary>Of a player; and of all together who are not signed in at one network address.</summary>
    static readonly Share s_Player = new(2, Limits.OfPlayer.OpenRequests, Limits.OfPlayer.SavedRequests, Limits.OfPlayer.Requests),
        s_Strangers = new(2, Limits.OfAddress.OpenRequests, Limits.OfAddress.SavedRequests, Limits.OfAddress.Requests);

    /// <summary>Of all requests that wait for their turn. With so much here, nobody adds to it who has more than his part of it already.</summary>
    const long c_MostMemory = 32 * 1024 * 1024;

    const int c_FewLines = 2000, c_LeastPlaces = 4;

    /// <summary>Requests of the players at one network address that are answered whether anybody waits for it or not.</summary>
    const int c_MostSure = 200;

    sealed class Line(Share share, TimeProvider clock)
    {
        public readonly Share Share = share;
        public readonly SemaphoreSlim Free = new(share.AtOnce);
        public int Open;
        readonly Allowance m_Saved = new(share.Saved, 1.0 / share.ASecond);
        readonly long m_Begun = clock.GetTimestamp();

        public bool IsForgotten => Open == 0 && m_Saved.IsWhole(Now);

        double Now => clock.GetElapsedTime(m_Begun).TotalSeconds;

        /// <summary>Until everything before is paid. Whoever goes meanwhile has spent nothing, which all others at his address would have to pay.</summary>
        public TimeSpan Wait => TimeSpan.FromSeconds(m_Saved.Wait(Now));

        public void Pay(int cost) => m_Saved.Spend(Now, cost);
    }

    readonly Dictionary<string, Line> m_Lines = [];

    /// <summary>With so many lines those go that nobody needs.</summary>
    int m_LinesToTidyAt = c_FewLines;

    /// <summary>By network address, see <see cref="c_MostSure"/>.</summary>
    readonly Dictionary<string, int> m_Sure = [];

    /// <summary>By those with whom callers wait, as one may be thousands of guests. Until their requests are done with, also when nobody waits for the answer any more.</summary>
    readonly Dictionary<string, long> m_Memory = [];
    long m_AllMemory;

    /// <summary>However many ask for what takes long, half of the processors are left to the matches that run on the same machine.</summary>
    readonly Desk m_Readers = new(Math.Max(c_LeastPlaces, Environment.ProcessorCount / 2)), m_Writers = new(1), m_Openers = new(2);

    /// <summary>Each of them keeps a processor busy for as long as a hundred others.</summary>
    readonly Desk m_Searchers = new(Math.Max(1, Environment.ProcessorCount / 4));

    /// <summary>For what is done at once, unless somebody lets it be done thousands of times a second.</summary>
    readonly Desk m_Doors = new(Math.Max(2, Environment.ProcessorCount / 2));

    /// <summary>For what has to be done before it is known what a request wants.</summary>
    /// <param name="isQuick">It costs next to nothing for who asks as games do.</param>
    /// <returns>To be disposed when it is done.</returns>
    public ValueTask<IDisposable> Enter(Caller caller, bool isQuick, CancellationToken gone) => (isQuick ? m_Doors : m_Readers).EnterUnless(gone, caller.Address, caller.Queue);

    /// <summary>For requests that have waited elsewhere and then change something: they stand in line with all who do.</summary>
    public async ValueTask<T> Change<T>(string address, Func<ValueTask<T>> work)
    {
        using var place = await m_Writers.Enter(address, address);
        return await work();
    }

    /// <summary>A request takes so much memory until it is answered.</summary>
    /// <returns>To be disposed then.</returns>
    /// <exception cref="ApiError">He lets too much wait already.</exception>
    public IDisposable Admit(Caller caller, int bytes)
    {
        lock (m_Memory)
        {
            if (m_AllMemory + bytes > c_MostMemory && m_Memory.GetValueOrDefault(caller.Queue) * m_Memory.Count > c_MostMemory) throw ApiError.TooMany();
            Add(bytes);
        }
        return new Memory(() =>
        {
            lock (m_Memory) Add(-bytes);
        });

        void Add(int more)
        {
            m_AllMemory += more;
            if (m_Memory.GetValueOrDefault(caller.Queue) + more is > 0 and var own) m_Memory[caller.Queue] = own;
            else m_Memory.Remove(caller.Queue);
        }
    }

    sealed class Memory(Action release) : IDisposable
    {
        public void Dispose() => release();
    }

    /// <param name="length">Of all texts and lists that were sent.</param>
    /// <param name="gone">His connection has ended.</param>
    /// <exception cref="ApiError">He has far too many open.</exception>
    public async ValueTask<object?> Take(Caller caller, int cost, int length, ETurn turn, CancellationToken gone, Func<ValueTask<object?>> work)
    {
        // Who only looks keeps nobody else at his address from signing in.
        string who = caller.IsStranger ? $"{caller.Id} {turn}" : caller.Id;
        Line line;
        bool isSure;
        lock (m_Lines)
        {
            if (m_Lines.Count >= m_LinesToTidyAt)
            {
                foreach (var (idle, _) in m_Lines.Where(static known => known.Value.IsForgotten).ToList()) m_Lines.Remove(idle);
                m_LinesToTidyAt = Math.Max(c_FewLines, 2 * m_Lines.Count);
            }
            if (!m_Lines.TryGetValue(who, out line!)) m_Lines.Add(who, line = new(caller.IsStranger ? s_Strangers : s_Player, clock));
            if (line.Open >= line.Share.Open) throw ApiError.TooMany();
            line.Open++;
            // A game says its last words when it closes: what it has saved, and that its player leaves his party or his search.
            isSure = !caller.IsStranger && (turn == ETurn.Change || length < c_Text) && m_Sure.GetValueOrDefault(caller.Address) < c_MostSure;
            if (isSure) m_Sure[caller.Address] = m_Sure.GetValueOrDefault(caller.Address) + 1;
        }
        if (isSure) gone = CancellationToken.None;
        try
        {
            await line.Free.WaitAsync(gone);
            bool isHeld = true;
            try
            {
                TimeSpan wait;
                lock (m_Lines) wait = line.Wait;
                if (wait > TimeSpan.Zero) await Task.Delay(wait, gone);
                lock (m_Lines) line.Pay(cost + length / c_Text);
                if (turn != ETurn.Elsewhere)
                {
                    using var place = await (turn switch { ETurn.Change => m_Writers, ETurn.Open => m_Openers, ETurn.Search => m_Searchers, _ => m_Readers }).EnterUnless(gone, caller.Address, caller.Queue);
                    return await work();
                }
                line.Free.Release();
                isHeld = false;
                return await work();
            }
            finally
            {
                if (isHeld) line.Free.Release();
            }
        }
        finally
        {
            lock (m_Lines)
            {
                line.Open--;
                if (isSure && --m_Sure[caller.Address] == 0) m_Sure.Remove(caller.Address);
            }
        }
    }
}
