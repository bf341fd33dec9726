using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Api;

/// <summary>Answers one operation.</summary>
/// <param name="auth">Who asks: "sessionTicket" and "deviceId" of a player, or "entityToken" of a match server or a tool.</param>
/// <param name="address">The network address that the request came from.</param>
/// <param name="gone">Nobody waits for the answer any more.</param>
delegate ValueTask<object?> Answer(Input arguments, Input auth, string address, CancellationToken gone);

/// <summary>
/// What an interface answers, by name. Each kind of operation checks its caller and the size of what he sends, and opens its
/// transaction here, so that no operation can forget to.
/// </summary>
sealed class Operations(Store store, TimeProvider clock, Callers callers, Turns turns, string? toolsKey)
{
    readonly Dictionary<string, Answer> m_Answers = [];

    /// <summary>Of those that take other texts than usual ones.</summary>
    readonly Dictionary<string, int> m_LongestTexts = [];

    /// <summary>For anybody. Touches the database, if at all, in transactions of its own.</summary>
    /// <param name="checksPlayer">It lets nobody in without a session.</param>
    public void Open(string name, Func<Input, ValueTask<object?>> answer, bool checksPlayer = false, ETurn turn = ETurn.Look) =>
        Add(name, (arguments, _, _) => answer(arguments), turn: turn, isForAnybody: !checksPlayer);

    /// <summary>The same where it matters from which address somebody asks.</summary>
    public void Open(string name, Func<Input, string, ValueTask<object?>> answer, ETurn turn = ETurn.Change) =>
        Add(name, (arguments, _, address) => answer(arguments, address), cost: Turns.c_Change, turn: turn, isForAnybody: true);

    /// <summary>For a signed-in player; changes nothing.</summary>
    public void Ask(string name, Func<PlayerCall, object?> answer, int? longestText = null, int cost = Turns.c_Read, ETurn turn = ETurn.Look) =>
        Add(name, (arguments, auth, address) => new(store.Read(data => answer(Check(data, arguments, auth, address)))), longestText, cost, turn);

    /// <summary>For signed-in players and match servers alike: what is the same for all. Changes nothing.</summary>
    public void AskCommon(string name, Func<Input, object?> answer) => Add(name, (arguments, auth, address) => new(store.Read(data =>
    {
        if (MatchServers.Check(data, auth.Text("entityToken"), clock.GetUtcNow()) == null) Check(data, arguments, auth, address);
        return answer(arguments);
    })));

    /// <summary>For a signed-in player; all changes are stored together or not at all.</summary>
    public void Change(string name, Func<PlayerCall, object?> answer, int? longestText = null) =>
        Add(name, (arguments, auth, address) =>
        {
            // Whoever is nobody does not stand in line with those who write.
            store.Read(data => Check(data, arguments, auth, address));
            return store.WriteInTurn(data => answer(Check(data, arguments, auth, address)));
        }, longestText, Turns.c_Change, ETurn.Change);

    /// <summary>For a signed-in player: answers after it has caught up with what time has brought, which is seldom necessary.</summary>
    public void AskUpToDate(string name, Func<PlayerCall, bool> isDue, Action<PlayerCall> catchUp, Func<PlayerCall, object?> answer, int cost = Turns.c_Many) => Add(name, async (arguments, auth, address) =>
    {
        var (isReady, found) = store.Read(data => Check(data, arguments, auth, address) is var call && isDue(call) ? (false, null) : (true, answer(call)));
        return isReady ? found : await store.WriteInTurn(data =>
        {
            var call = Check(data, arguments, auth, address);
            catchUp(call);
            return answer(call);
        });
    }, cost: cost);

    /// <summary>For a player about itself and for match servers about anybody: "playFabId" names whom. Changes nothing.</summary>
    /// <param name="forOthers">What any signed-in player may know; without it others are refused.</param>
    public void AskAbout(string name, Func<Call, string, object?> answer, Func<Call, string, object?>? forOthers = null) => Add(name, (arguments, auth, address) => new(store.Read(data =>
    {
        var (now, about) = (clock.GetUtcNow(), arguments.Text("playFabId"));
        var isServer = MatchServers.Check(data, auth.Text("entityToken"), now) != null;
        PlayerCall? player = isServer ? null : Check(data, arguments, auth, address);
        if (about.Length == 0) about = player?.Player ?? throw ApiError.Invalid("A match server names the player.");
        if (!data.Any("SELECT 1 FROM players WHERE id = ?1 AND deleted = 0", about)) throw ApiError.NotFound("There is no such player.");
        return (isServer || about == player!.Player ? answer : forOthers ?? throw new ApiError("NOT_ALLOWED", "This is for the player alone."))(new Call(data, arguments, now, address), about);
    })));

    /// <summary>For match servers, with the token they were started with.</summary>
    public void FromMatchServer(string name, Func<Call, string, object?> answer) => Add(name, (arguments, auth, address) =>
    {
        string server = store.Read(data => MatchServers.Check(data, auth.Text("entityToken"), clock.GetUtcNow())) ?? CheckTools(auth);
        return store.WriteInTurn(data => answer(new Call(data, arguments, clock.GetUtcNow(), address), server));
    }, turn: ETurn.Change);

    /// <summary>For a signed-in player: an answer that takes longer than a transaction may.</summary>
    /// <param name="prepare">What is read before, in one.</param>
    public void Wait<T>(string name, Func<PlayerCall, T> prepare, Func<T, ValueTask<object?>> answer, int cost = Turns.c_Read, ETurn turn = ETurn.Elsewhere) =>
        Add(name, (arguments, auth, address) => answer(store.Read(data => prepare(Check(data, arguments, auth, address)))), cost: cost, turn: turn);

    /// <summary>The same for match servers, by their ids.</summary>
    public void WaitFromMatchServer(string name, Func<Input, string, ValueTask<object?>> answer) => Add(name, (arguments, auth, _) =>
        answer(arguments, store.Read(data => MatchServers.Check(data, auth.Text("entityToken"), clock.GetUtcNow())) ?? throw ApiError.NotSignedIn()), turn: ETurn.Elsewhere);

    /// <summary>For the operators' own tools, with the key from the settings.</summary>
    public void FromTools(string name, Func<Call, object?> answer) => Add(name, (arguments, auth, address) =>
    {
        CheckTools(auth);
        return store.WriteInTurn(data => answer(new Call(data, arguments, clock.GetUtcNow(), address)));
    }, longestText: int.MaxValue, turn: ETurn.Change);

    public IEnumerable<string> Names => m_Answers.Keys;

    public Answer? Find(string name) => m_Answers.GetValueOrDefault(name);

    public int LongestTextOf(string name) => m_LongestTexts.GetValueOrDefault(name, Limits.OfPlayer.Text);

    void Add(string name, Func<Input, Input, string, ValueTask<object?>> answer, int? longestText = null, int cost = Turns.c_Read, ETurn turn = ETurn.Look, bool isForAnybody = false)
    {
        if (longestText is { } other) m_LongestTexts.Add(name, other);
        m_Answers.Add(name, async (arguments, auth, address, gone) =>
        {
            // Nobody has that much to say before he is signed in, and all other newcomers at his address would wait for it.
            if (isForAnybody && arguments.Length >= Turns.c_Text) throw ApiError.Invalid("This is far more than is asked for.");
            Caller caller;
            // Who was found is known for a while. Newcomers are looked for in the data each time.
            using (isForAnybody ? await turns.Enter(Caller.Stranger(address), isQuick: true, gone) : null)
                caller = isForAnybody ? callers.FindNewcomer(arguments, address) : callers.Find(auth, address);
            // A stranger who asks for what is not for him only hears so.
            return await turns.Take(caller, cost, arguments.Length, caller.IsStranger && !isForAnybody ? ETurn.Look : turn, gone, () =>
            {
                arguments.Check(longestText ?? Limits.OfPlayer.Text);
                return answer(arguments, auth, address);
            });
        });
    }

    PlayerCall Check(Database data, Input arguments, Input auth, string address)
    {
        var now = clock.GetUtcNow();
        return new(data, arguments, now, address, Sessions.Require(data, auth, now));
    }

    string CheckTools(Input auth) =>
        !string.IsNullOrEmpty(toolsKey) && Secrets.Digest(toolsKey) == Secrets.Digest(auth.Text("entityToken")) ? "tools" : throw ApiError.NotSignedIn();
}
