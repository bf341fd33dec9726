using Microsoft.Data.Sqlite;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>The ways in and out.</summary>
sealed partial class AccountOperations
{
    /// <summary>By address: a whole school may begin at once, a program that makes accounts for ever may not.</summary>
    readonly RateLimit m_NewAccounts = new(clock, Limits.OfAddress.Accounts), m_NewAccountsOfDay = new(clock, Limits.OfAddress.AccountsOfDay);

    /// <summary>By player, for those who have fought: what others do at their address does not count for them.</summary>
    readonly RateLimit m_Registrations = new(clock, Limits.OfPlayer.Registrations);

    /// <summary>By account: each time he has deleted his player he begins anew.</summary>
    readonly RateLimit m_Beginnings = new(clock, Limits.OfPlayer.Beginnings);

    readonly Passersby m_Passersby = new(Limits.OfAll.Passersby, Limits.OfAddress.Guests, Limits.OfAddress.GuestsAtOnce, presence.LastSeen);
    bool m_IsForgetting;

    /// <summary>A step takes as long at most.</summary>
    static readonly TimeSpan s_BetweenSteps = TimeSpan.FromMilliseconds(20);

    ValueTask<LoginResult> SignInByCustomId(Input input, string address) => store.WriteInTurn(data =>
    {
        var (now, id) = (clock.GetUtcNow(), input.Text("customId"));
        var player = CustomIds.Find(data, id);
        var isNew = player == null;
        if (player == null)
        {
            if (!input.Flag("createAccount")) throw ApiError.NotFound("Nobody plays under this id.");
            player = CreateGuest(data, FreeUsername(data), address, now);
            CustomIds.Link(data, id, player, takeOver: false, now);
        }
        return Welcome(data, player, AccountOf(data, player), input.Text("deviceId"), now, isNew, id);
    });

    ValueTask<LoginResult> SignInGuest(Input input, string address) => store.WriteInTurn(data =>
    {
        var now = clock.GetUtcNow();
        var device = input.Text("deviceId");
        var player = data.First("SELECT player FROM guests WHERE device = ?1", row => row.Text(0), Secrets.Digest(device));
        var isNew = player == null;
        if (player == null)
        {
            var name = input.OptionalText("username") is { } wanted && IsFree(data, wanted) ? wanted : FreeUsername(data);
            player = CreateGuest(data, name, address, now);
            data.Run("INSERT INTO guests (device, player) VALUES (?1, ?2)", Secrets.Digest(device), player);
        }
        return Welcome(data, player, account: null, device, now, isNew);
    });

    string CreateGuest(Database data, string name, string address, DateTimeOffset now)
    {
        m_Passersby.MakeRoomAt(address, data, now);
        m_Passersby.Choose(data, now);
        _ = ForgetPassersby();
        string player = newcomers.Create(data, name, now);
        Passersby.Add(data, player, address);
        return player;
    }

    /// <summary>In small steps, between which all others write who wait.</summary>
    async Task ForgetPassersby()
    {
        if (Interlocked.Exchange(ref m_IsForgetting, true)) return;
        try
        {
            while (await store.WriteInTurn(data => m_Passersby.Forget(data, clock.GetUtcNow()))) await Task.Delay(s_BetweenSteps);
        }
        catch (SqliteException) { } // a full disk, of which the store tells
        finally { m_IsForgetting = false; }
    }

    /// <exception cref="ApiError">There were too many.</exception>
    static void Count(string key, params ReadOnlySpan<RateLimit> limits)
    {
        foreach (var limit in limits) limit.Check(key);
        foreach (var limit in limits) limit.Add(key);
    }

    async Task<object> SignIn(Input input, string address)
    {
        var email = input.Text("email");
        var (account, hash, who) = store.Read(data =>
        {
            var (id, hash) = data.First("SELECT id, password FROM accounts WHERE email = ?1", row => (row.Text(0), row.Text(1)), email);
            return (id, hash, Guesser.Of(data, id, input.Text("deviceId"), address));
        });
        await passwords.Check(email, input.Text("password"), hash, who);
        var forBinding = input.OptionalFlag("autoBind") == false;
        return await turns.Change(address, () => store.WriteInTurn(data =>
        {
            PasswordGuard.CheckIsSame(data, account, hash);
            return SignInAccount(data, account, input.Text("deviceId"), address, clock.GetUtcNow(), forBinding);
        }));
    }

    /// <param name="forBinding">The account is only shown to the game: it gets no player, and other devices keep theirs.</param>
    LoginResult SignInAccount(Database data, string account, string device, string address, DateTimeOffset now, bool forBinding)
    {
        var (username, player, verified) = data.First("SELECT username, player, verified FROM accounts WHERE id = ?1",
            row => (row.Text(0), row.OptionalText(1), row.Flag(2)), account);
        if (username == null) throw ApiError.NotSignedIn();
        if (forBinding || !verified)
        {
            var glimpse = Sessions.Start(data, verified ? player : null, account, device, now, glimpse: true);
            return Logins.Make(data, player, account, glimpse, newlyCreated: false);
        }

        var isNew = player == null;
        if (player == null)
        {
            Count(account, m_Beginnings);
            player = newcomers.Create(data, username, now);
            Passersby.Add(data, player, address);
            data.Run("UPDATE accounts SET player = ?2 WHERE id = ?1", account, player);
            ReferralCodes.Use(data, account, player, address, now, bell);
        }
        return Welcome(data, player, account, device, now, isNew);
    }

    ValueTask<LoginResult> Refresh(Input auth, string address) => store.WriteInTurn(data =>
    {
        var now = clock.GetUtcNow();
        var session = Sessions.RequireForRefresh(data, auth, now);
        if (session.Player is { } player)
        {
            // A second program on this device has remembered the same ticket: the first one loses its place as on any other device.
            data.Run("UPDATE sessions SET replaced = 1 WHERE player = ?1 AND glimpse = 0", player);
            return Welcome(data, player, session.Account ?? AccountOf(data, player), auth.Text("deviceId"), now, isNew: false);
        }
        if (!data.Any("SELECT 1 FROM accounts WHERE id = ?1 AND verified = 1", session.Account)) throw new ApiError("NOT_VERIFIED", "@Refused.NotVerified");
        return SignInAccount(data, session.Account!, auth.Text("deviceId"), address, now, forBinding: false);
    });

    LoginResult Welcome(Database data, string player, string? account, string device, DateTimeOffset now, bool isNew, string? customId = null)
    {
        if (!isNew) newcomers.WelcomeBack(data, player, now);
        var session = Sessions.Start(data, player, account, device, now);
        return Logins.Make(data, player, account, session, isNew, customId);
    }

    async Task<object> SignOut(Input auth)
    {
        var session = await store.WriteInTurn(data =>
        {
            // A ticket that was signed out already ends nothing that has begun since.
            var session = Sessions.Find(data, auth, clock.GetUtcNow()) is { Ended: null } live ? live : throw ApiError.NotSignedIn();
            if (session.Glimpse)
            {
                data.Run("UPDATE sessions SET ended = ?2 WHERE ticket = ?1", session.TicketDigest, clock.GetUtcNow());
                return session;
            }
            // Somebody may have copied an earlier ticket on this device, and come in elsewhere. Who has an account comes back with his password, wherever he is.
            var account = session.Account ?? AccountOf(data, session.Player);
            // The rows stay: by them his devices are known when somebody else guesses at his password.
            data.Run("UPDATE sessions SET ended = COALESCE(ended, ?4), glimpse = 0 WHERE (player = ?1 OR account = ?2) AND (device = ?3 OR ?2 IS NOT NULL)", session.Player, account, session.DeviceDigest, clock.GetUtcNow());
            if (account != null) data.Run("DELETE FROM custom_ids WHERE player = ?1", session.Player);
            return session;
        });
        if (session is { Player: { } player, Replaced: false }) presence.Left(player);
        return true;
    }
}
