/*
 * Builds the services once, in the constructor, and joins them by handing the same objects around:
 * the Store, Inventory, callers, turns and Visitors. Classes of operations add themselves to an
 * Operations object, and three of these end up behind Game, Hosted and StarHollow. The order of
 * construction matters, since each part takes those it needs as arguments; only the match desk is
 * reached through lambdas, because it is made after some of its users. Dispose takes down what
 * holds the Store before the Store itself.
 */
using System.Security.Cryptography;
using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Adventure;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Battles;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.League;
using PawBrawl.LocalServices.Mail;
using PawBrawl.LocalServices.Matches;
using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Social;
using PawBrawl.LocalServices.Storage;
using PawBrawl.LocalServices.World;

namespace PawBrawl.LocalServices;

/// <summary>Puts the services together over one database.</summary>
sealed class Backend : IDisposable
{
    readonly Presence m_Presence;
    /// <summary>
    /// Set late in the constructor. Lambdas handed out before that read this field when they are
    /// called, not when they are made.
    /// </summary>
    readonly MatchDesk m_Matches;

    public Backend(LocalServerOptions options, LocalServer server)
    {
        var clock = options.Clock;
        var content = new ServiceContent(options.ContentFolder);
        Catalog = content.Catalog;
        Inventory = new Inventory(Catalog);
        var mailbox = new Mailbox(content.Economy.Mails, content.Texts, Inventory);
        var islanders = new Islanders(content);
        var seasons = new Seasons(content.Economy, content.Texts, mailbox, islanders);

        // Comes first because the database, the outbox and the ticket key have their paths in this
        // folder.
        PrivateFiles.CreateFolder(options.DataFolder);
        // The callback uses islanders and seasons, so both must exist before the Store is made. It
        // settles the islanders before it advances the seasons, and asks the clock anew for each
        // step.
        Store = new Store(Path.Combine(options.DataFolder, "services.db"), data =>
        {
            islanders.Settle(data, clock.GetUtcNow());
            seasons.Advance(data, clock.GetUtcNow());
        }, options.Log);
        // A game opens its own services beside those for others, whose match servers go on.
        if (options.Host != LocalServerOptions.c_Here) Store.Note(data => MatchServers.LimitEarlier(data, clock.GetUtcNow()));
        m_Presence = new Presence(Store, clock);

        var profiles = new ProfileReader(content, m_Presence, seasons, clock);
        var newcomers = new Newcomers(content, Inventory, mailbox, seasons);
        // The address is passed as a function, so it is read when a letter needs it and not while
        // the server is still being put together.
        var letters = new Letters(Path.Combine(options.DataFolder, "outbox"), () => server.PublicAddress, content.Texts, clock, options.LetterWritten);
        var dailyWins = new DailyWins(content.Economy.WinsOfTheDay, Inventory);
        var turns = new Turns(clock);
        var callers = new Callers(Store, clock);
        Visitors = new Visitors(callers, turns, new Postage(clock), server.Connections);
        var api = new Operations(Store, clock, callers, turns, options.ToolsKey);
        new GeneralOperations(content.Builds, options.Environment).AddTo(api);
        // One guard serves both the account operations and those of StarHollow, and one doorbell
        // both accounts and friends. Separate instances would not share what they keep in memory.
        var (passwords, bell) = (new PasswordGuard(clock), new Doorbell(clock));
        var accounts = new AccountOperations(Store, clock, turns, passwords, newcomers, m_Presence, letters, content.Islanders, bell, options.VerifyEmails);
        accounts.AddTo(api);
        new ProfileOperations(Store, clock, content, profiles, m_Presence, seasons, Inventory).AddTo(api);
        new MailOperations(mailbox, seasons, content.Catalog).AddTo(api);
        new LeagueOperations(content, seasons).AddTo(api);
        new FriendOperations(profiles, bell).AddTo(api);
        // m_Matches is still null here, hence the "!". The lambdas here and in Settlement may only
        // run once the constructor has assigned it; an earlier call would throw.
        new PartyOperations(profiles, () => m_Matches!.Parties, clock).AddTo(api);
        new Settlement(content, Inventory, mailbox, seasons, dailyWins, (match, players) => m_Matches!.TellOver(match, players), (player, battle, end) => m_Matches!.Pays(player, battle, end)).AddTo(api);
        dailyWins.AddTo(api);
        new AdventureOperations(content.Economy.Adventure, Inventory).AddTo(api);
        new ItemOperations(content.TitleData, Inventory, options.Developers).AddTo(api);
        var faults = new Faults(options.Log, clock);
        Game = new GraphApi("Game", api, Visitors, content.Texts, faults);

        var hosted = new Operations(Store, clock, callers, turns, options.ToolsKey);
        accounts.AddHostedTo(hosted);
        new PlayerDataOperations(content).AddTo(hosted);
        var shops = new Shops(content.Catalog, content.Economy.DailySales);
        new EconomyOperations(content.Catalog, content.Texts, shops, clock).AddTo(hosted);
        new Purchases(content, shops, Inventory).AddTo(hosted);
        string key = Path.Combine(options.DataFolder, "tickets.key");
        // Checked before PrivateFiles.Key is given the same path. The news is told only if the key
        // is missing while sessions has rows, so a first start with an empty database stays quiet.
        // The start goes on either way.
        if (!File.Exists(key) && Store.Read(static data => data.Any("SELECT 1 FROM sessions"))) options.News?.Invoke($"""
            {key} is missing
              without it this is another server for all who have been here, and guests begin anew
              if you have a copy of the file, stop the server and put it back: then they have their players again
            """);
        // Match servers check them by the machine's clock.
        var passes = new Passes(PrivateFiles.Key(key), TimeProvider.System);
        TicketKey = passes.Key;
        // Derived from the key, so it stays the same over restarts and changes with another key.
        // The HMAC has 32 bytes, which make 64 hex digits; the first 32 are kept.
        Name = Convert.ToHexString(HMACSHA256.HashData(TicketKey, "name"u8))[..32];
        new MatchServerOperations(content.Builds, passes).AddTo(hosted);
        m_Matches = new MatchDesk(options, Store, m_Presence, content.Regions, passes, server);
        m_Matches.AddTo(hosted);
        Hosted = new HostedApi(hosted, Visitors, content.Texts, faults);

        var starHollowApi = new Operations(Store, clock, callers, turns, options.ToolsKey);
        GeneralOperations.AddGreetings(starHollowApi);
        new StarHollowOperations(Store, clock, turns, passwords).AddTo(starHollowApi);
        // The GraphApi is built when Value is first read, and later reads get the same one. Its
        // operations have been added by then.
        StarHollow = new Lazy<GraphApi>(() => new GraphApi("StarHollow", starHollowApi, Visitors, content.Texts, faults));

        Letters = new LetterPages(Store, Visitors, content.Texts, clock);
    }

    public Store Store { get; }
    public Inventory Inventory { get; }
    public Catalog Catalog { get; }
    public GraphApi Game { get; }
    public HostedApi Hosted { get; }

    /// <summary>Signs what players show to match servers, which get it when they are started.</summary>
    public byte[] TicketKey { get; }

    /// <summary>Of these services, as long as they have their key.</summary>
    public string Name { get; }
    public Lazy<GraphApi> StarHollow { get; }
    public LetterPages Letters { get; }
    public Visitors Visitors { get; }

    /// <summary>The web server is about to close, and waits for requests that are still open.</summary>
    public void Stop() => m_Matches.Stop();

    public void Dispose()
    {
        // Reverse order of creation: the match desk was given both presence and Store, and
        // presence was given the Store, so the Store closes last.
        m_Matches.Dispose();
        m_Presence.Dispose();
        Store.Dispose();
    }
}
