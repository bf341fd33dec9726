using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Social;
using PawBrawl.LocalServices.Storage;
using PawBrawl.LocalServices.World;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>Signing in and out, and everything about accounts. Passwords are hashed outside of any transaction.</summary>
/// <param name="verifyEmails">Whether a new account must confirm its address before it can sign in.</param>
sealed partial class AccountOperations(
    Store store, TimeProvider clock, Turns turns, PasswordGuard passwords, Newcomers newcomers, Presence presence, Letters letters, IslanderWords words, Doorbell bell, bool verifyEmails)
{
    /// <summary>To write one takes some milliseconds.</summary>
    static readonly TimeSpan s_LongestLetter = TimeSpan.FromSeconds(0.1);

    public void AddTo(Operations api)
    {
        api.Open("authGenerateUsername", _ => new(store.Read(FreeUsername)));
        api.Open("authCheckUsername", arguments => new(store.Read(data => IsFree(data, arguments.Text("username")))));
        api.Open("authGuest", async (arguments, address) => await SignInGuest(arguments.Record("input"), address));
        api.Open("authRegister", async (arguments, address) => await Register(arguments.Record("input"), address, AccountRules.PasswordLength), ETurn.Elsewhere);
        api.Open("authLogin", async (arguments, address) => await SignIn(arguments.Record("input"), address), ETurn.Elsewhere);
        api.Open("authRefresh", async (arguments, address) => await Refresh(arguments.Record("input"), address));
        api.Open("authLogout", async arguments => await SignOut(arguments.Record("input")), turn: ETurn.Change);
        api.Open("authBind", (arguments, address) => Bind(arguments.Record("input"), address));
        api.Open("authResetPassword", async (arguments, address) => await SendReset(arguments.Record("input").Text("email"), address), ETurn.Elsewhere);
        api.Open("authVerifyEmail", async arguments => await SendVerification(arguments.Record("input")), turn: ETurn.Change);
        api.Open("authDelete", arguments => store.WriteInTurn<object?>(data =>
        {
            var session = Sessions.Require(data, arguments.Record("input"), clock.GetUtcNow());
            return Deletion.OfEverything(data, session.Player, session.Account ?? AccountOf(data, session.Player), clock.GetUtcNow());
        }), turn: ETurn.Change);
        api.Change("playerProfileDeleteAccount", call => call.Arguments.Text("deleteType") != "tarvo"
            ? Deletion.OfPlayer(call.Data, call.Player, call.Now)
            : AccountOf(call.Data, call.Player) is { } account
                ? Deletion.OfEverything(call.Data, call.Player, account, call.Now)
                : throw ApiError.Invalid("A guest has no account to delete."));
    }

    /// <summary>The same sign-ins for menus that ask the hosted service itself; who asks is an argument here too.</summary>
    public void AddHostedTo(Operations api)
    {
        api.Open(nameof(LoginWithDevice), async (arguments, address) => await SignInGuest(arguments, address));
        api.Open(nameof(LoginWithCustomId), async (arguments, address) => await SignInByCustomId(arguments, address));
        api.Open(nameof(LoginWithEmail), async (arguments, address) => await SignIn(arguments, address), ETurn.Elsewhere);
        api.Open(nameof(RegisterUser), async (arguments, address) => await Register(arguments, address, AccountRules.HostedPasswordLength), ETurn.Elsewhere);
        api.Open(nameof(SendRecoveryMail), async (arguments, address) => await SendReset(arguments.Text("email"), address), ETurn.Elsewhere);
        api.Change(nameof(LinkCustomId), call => CustomIds.Link(call.Data, call.Arguments.Text("customId"), call.Player, call.Arguments.Flag("forceLink"), call.Now));
        api.Change(nameof(UpdateDisplayName), call => Rename(call.Data, call.Player, call.Arguments.Text("displayName")));
        api.Change(nameof(UnlinkDevice), call => call.Data.Run("DELETE FROM guests WHERE device = ?1 AND player = ?2", call.Session.DeviceDigest, call.Player) == 1);
    }

    /// <summary>Asked again after a lost answer, it answers the same.</summary>
    async Task<object> Register(Input input, string address, (int Least, int Most) passwordLength)
    {
        var (email, username, password) = (input.Text("email"), input.OptionalText("username") ?? store.Read(FreeUsername), input.Text("password"));
        if (!AccountRules.IsPlainEmail(email)) throw InvalidEmail();
        if (!AccountRules.IsUsername(username)) throw InvalidUsername();
        if (password.Length < passwordLength.Least || password.Length > passwordLength.Most) throw ApiError.Invalid(ServiceTexts.With("Refused.PasswordLength", passwordLength.Least, passwordLength.Most));
        // Before anything is looked up, so that it tells nothing of the address.
        if (EasyPasswords.Contains(password, username, email)) throw ApiError.Invalid("@Refused.EasyPassword");
        var (known, who, veteran) = store.Read(data =>
        {
            var known = data.First("SELECT id, username, password FROM accounts WHERE email = ?1", row => (Id: row.Text(0), Name: row.Text(1), Hash: row.Text(2)), email);
            var guest = Sessions.Find(data, input, clock.GetUtcNow())?.Player;
            // Whatever address he names: he could ask for thousands, and make no account of any.
            if (guest != null && AccountOf(data, guest) is { } own && own != known.Id) throw PlayerBound();
            return (known, Guesser.Of(data, known.Id, input.Text("deviceId"), address), data.First("SELECT id FROM players WHERE id = ?1 AND battles > 0", static row => row.Text(0), guest));
        });
        // Programs behind his address do not keep a player from it. Whoever asks too often learns of no address whether it has an account.
        (RateLimit Limit, string Key)[] counts = veteran != null ? [(m_Registrations, veteran)] : [(m_NewAccounts, address), (m_NewAccountsOfDay, address)];
        foreach (var (limit, key) in counts) limit.Check(key);
        // Counted before it is known whose the address is, or many could be tried at once.
        foreach (var (limit, key) in counts) limit.Add(key);
        // The password first: whoever does not know it learns nothing of the name.
        bool isOwn = known.Id != null && await passwords.IsRight(email, password, known.Hash, who) && (input.OptionalText("username") ?? known.Name) == known.Name;
        if (isOwn) foreach (var (limit, key) in counts) limit.TakeBack(key);
        if (known.Id != null && !isOwn) throw EmailTaken();
        var hash = known.Hash ?? await Passwords.Hash(password, address);

        var (result, sendLetter) = await turns.Change(address, () => store.WriteInTurn(data =>
        {
            var now = clock.GetUtcNow();
            var guest = input.Text("sessionTicket") is { Length: > 0 } ticket ? Sessions.Require(data, ticket, input.Text("deviceId"), now).Player : null;
            if (known.Id != null) PasswordGuard.CheckIsSame(data, known.Id, hash);
            var account = known.Id ?? Create(data, input, username, hash, guest, now);
            if (guest != null) Join(data, account, guest, input.Text("sessionTicket"), address, now);
            var session = Sessions.Start(data, guest, account, input.Text("deviceId"), now, glimpse: true);
            return (Logins.Make(data, guest, account, session, newlyCreated: true), letters.Prepare(data, account, Letters.Verify, now));
        }));
        sendLetter?.Invoke();
        return result;
    }

    string Create(Database data, Input input, string username, string hash, string? guest, DateTimeOffset now)
    {
        var (email, account) = (input.Text("email"), Secrets.NewId('A'));
        if (data.Any("SELECT 1 FROM accounts WHERE email = ?1", email)) throw EmailTaken();
        if (!IsFree(data, username, guest) || data.Any("SELECT 1 FROM accounts WHERE username = ?1", username)) throw UsernameTaken();
        data.Run("""
            INSERT INTO accounts (id, email, username, password, verified, referral_code, terms_version, privacy_version, created)
            VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9)
            """, account, email, username, hash, !verifyEmails, input.Text("referralCode"), input.Int("touVersion"), input.Int("privacyPolicyVersion"), now);
        return account;
    }

    /// <summary>Under the rules for names of accounts: nobody plays as somebody else.</summary>
    static object Rename(Database data, string player, string name)
    {
        if (!AccountRules.IsUsername(name)) throw InvalidUsername();
        if (!IsFree(data, name, player)) throw UsernameTaken();
        data.Run("UPDATE players SET name = ?2 WHERE id = ?1", player, name);
        return new NamedPlayer(name);
    }

    /// <summary>Makes the guest's player the account's. Asked again after a lost answer, it answers the same.</summary>
    ValueTask<object?> Bind(Input input, string address) => store.WriteInTurn<object?>(data =>
    {
        var (device, now) = (input.Text("deviceId"), clock.GetUtcNow());
        var account = Sessions.RequireAny(data, input.Text("loggedInAccountSessionTicket"), device, now).Account
            ?? throw ApiError.Invalid("A guest can only be bound to an account.");
        string ticket = input.Text("guestAccountSessionTicket");
        var guest = Sessions.Require(data, ticket, device, now).Player ?? throw ApiError.NotSignedIn();
        Join(data, account, guest, ticket, address, now);
        data.Run("UPDATE sessions SET player = ?2 WHERE account = ?1", account, guest);
        return new BoundAccount(data.First("SELECT username FROM accounts WHERE id = ?1", row => row.Text(0), account)!);
    });

    /// <summary>From now on only the account opens the player, and the game that asks for it plays on. Somebody else may have been in as this guest.</summary>
    void Join(Database data, string account, string player, string ticket, string address, DateTimeOffset now)
    {
        var bound = data.First("SELECT player FROM accounts WHERE id = ?1", row => row.OptionalText(0), account);
        if (bound == player) return;
        if (bound != null) throw new ApiError("ACCOUNT_BOUND", "@Refused.AccountBound");
        if (AccountOf(data, player) != null) throw PlayerBound();
        Count(account, m_Beginnings);
        data.Run("UPDATE accounts SET player = ?2 WHERE id = ?1", account, player);
        data.Run("UPDATE players SET name = (SELECT username FROM accounts WHERE id = ?1) WHERE id = ?2", account, player);
        data.Run("DELETE FROM guests WHERE player = ?1", player);
        data.Run("DELETE FROM custom_ids WHERE player = ?1", player);
        data.Run("DELETE FROM sessions WHERE player = ?1 AND ticket <> ?2", player, Secrets.Digest(ticket));
        ReferralCodes.Use(data, account, player, address, now, bell);
    }

    /// <summary>True for every address, and after the same time, so that nobody can find out who has an account.</summary>
    async Task<object> SendReset(string email, string address)
    {
        var answer = Task.Delay(s_LongestLetter);
        var sendLetter = await turns.Change(address, () => store.WriteInTurn(data => data.First("SELECT id FROM accounts WHERE email = ?1 AND password <> ''", row => row.Text(0), email) is { } account
            ? letters.Prepare(data, account, Letters.Reset, clock.GetUtcNow())
            : null));
        sendLetter?.Invoke();
        await answer;
        return true;
    }

    async Task<object> SendVerification(Input auth)
    {
        var sendLetter = await store.WriteInTurn(data =>
        {
            var session = Sessions.RequireAny(data, auth.Text("sessionTicket"), auth.Text("deviceId"), clock.GetUtcNow());
            var account = session.Account ?? AccountOf(data, session.Player) ?? throw ApiError.Invalid("A guest has no e-mail address.");
            return letters.Prepare(data, account, Letters.Verify, clock.GetUtcNow());
        });
        sendLetter?.Invoke();
        return true;
    }

    /// <summary>The more players there are, the longer its number: there are only some fifty thousand short ones.</summary>
    string FreeUsername(Database data)
    {
        const int shortest = 2, longest = 6, triesOfEach = 10;
        for (int tries = 0; ; tries++)
            if (AccountRules.ProposeName(words, Random.Shared, Math.Min(shortest + tries / triesOfEach, longest)) is var name && IsFree(data, name)) return name;
    }

    /// <summary>Nobody plays under it, with an account or as a guest, nor under one that looks the same, nor has done so until he took another.</summary>
    /// <param name="player">The one who asks: his own name is free for him, and that of his account.</param>
    static bool IsFree(Database data, string username, string? player = null) => AccountRules.IsUsername(username) && !AccountRules.IsOfficial(username)
        && !data.Any("SELECT 1 FROM players WHERE name = ?1 COLLATE NOCASE AND id IS NOT ?2", username, player)
        && !Looks.All(username).Any(look => data.Any("SELECT 1 FROM players WHERE look = ?1 AND id IS NOT ?2", look, player)
            || data.Any("SELECT 1 FROM players WHERE former_look = ?1 AND deleted = 0 AND id IS NOT ?2", look, player)
            || data.Any("SELECT 1 FROM accounts WHERE look = ?1 AND (?2 IS NULL OR player IS NOT ?2)", look, player));

    /// <summary>The game has the same in other languages, by these very words about the field.</summary>
    static ApiError InvalidEmail()
    {
        const string message = "Email address is not valid.";
        return new("INVALID_EMAIL", message, EPlayFabError.InvalidEmailAddress, new Dictionary<string, string[]> { ["Email"] = [message] });
    }

    static ApiError PlayerBound() => new("PLAYER_BOUND", "@Refused.PlayerBound");

    static ApiError InvalidUsername() => new("INVALID_USERNAME", "@Refused.InvalidUsername", EPlayFabError.InvalidUsername);
    static ApiError UsernameTaken() => new("USERNAME_TAKEN", "@Refused.UsernameTaken", EPlayFabError.NameNotAvailable);
    static ApiError EmailTaken() => new("EMAIL_TAKEN", "@Refused.EmailTaken", EPlayFabError.InvalidEmailAddress);

    /// <summary>None for a guest.</summary>
    public static string? AccountOf(Database data, string? player) => data.First("SELECT id FROM accounts WHERE player = ?1", row => row.Text(0), player);
}

sealed record BoundAccount(string Username);
