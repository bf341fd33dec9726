/*
 * Declares how much one address, one player and all together may do, and prints it as a table.
 * Nothing is counted or refused here: a caller compares its own count with a limit, which turns
 * into its number by itself. Table finds the limits by reflection over the three nested classes,
 * so a new public field of type Limit appears in it without further work. Most numbers are fixed,
 * but some in OfAll are worked out once from the machine's processors, memory and open files, by
 * the helpers at the end.
 */
using System.Reflection;
using System.Text;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.LocalServices;

/// <summary>So many of something: at once, or within a time.</summary>
/// <param name="What">For whoever runs a server.</param>
public sealed record Limit(int Most, string What, TimeSpan Within = default)
{
    /// <summary>
    /// Lets a count be compared with a limit directly. Only Most survives the conversion, so
    /// whoever needs the time as well must keep the Limit and read Within.
    /// </summary>
    public static implicit operator int(Limit limit) => limit.Most;
}

/// <summary>
/// What the services let one address, one player and all together do, so that nobody harms others. No game comes near any of it, nor does a
/// class of thirty behind one address, but for match servers (<see cref="Matches.ServerShares"/>). The server's option --limits prints them.
/// </summary>
public static class Limits
{
    /// <summary>
    /// The nested classes read these while they set up their own fields. That works because an
    /// outer class's fields are set before their first use; an initializer here that read a nested
    /// limit in turn would make a circle, and could find null.
    /// </summary>
    static readonly TimeSpan s_TenMinutes = TimeSpan.FromMinutes(10), s_HalfHour = TimeSpan.FromMinutes(30), s_Hour = TimeSpan.FromHours(1), s_Day = TimeSpan.FromDays(1);

    /// <summary>Of everybody behind one network address, which a whole school may share.</summary>
    public static class OfAddress
    {
        /// <summary>
        /// Without a time, a limit is an amount and not a rate: SavedRequests comes on top of what
        /// Requests gives each second. The unit stands only in the text, so Answers is 150 KB, not
        /// bytes, and who compares must count in the same unit.
        /// </summary>
        public static readonly Limit
            NewConnections = new(600, "connections begun", TimeSpan.FromSeconds(3)),
            Connections = new(500, "connections on which nobody has signed in yet"),
            Requests = new(100, "requests of who has not signed in", TimeSpan.FromSeconds(1)),
            SavedRequests = new(1500, "more of them in one go, after a quiet time"),
            OpenRequests = new(1000, "of them that wait for their answers"),
            Answers = new(150, "KB of long answers", TimeSpan.FromSeconds(1)),
            ShortAnswers = new(500, "KB of short ones, before they wait like long ones", TimeSpan.FromSeconds(1)),
            SavedAnswers = new(25_000, "KB more of them in one go, after a quiet time"),
            Guests = new(5000, "guests who have never ended a match, before some who are away make room for others"),
            GuestsAtOnce = new(10_000, "of them, before nobody more can begin until one is away or has been there for 12 min"),
            Accounts = new(500, "accounts made", s_Hour),
            AccountsOfDay = new(1000, "accounts made", s_Day),
            WrongPasswords = new(50, "wrong passwords, whoever's", s_TenMinutes),
            Passwords = new(100, "passwords, right ones included", s_TenMinutes),
            WrongCodes = new(500, "wrong codes of parties", s_TenMinutes),
            RequestsToOne = new(20, "requests of new guests to be friends with the same player", s_Day),
            NewParties = new(500, "parties begun", s_TenMinutes),
            Parties = new(250, "parties at the same time that players with less than ten matches have begun"),
            ReadyServers = new(3, "match servers before a further match waits for the next one to start"),
            Matches = new(5, "matches, before nobody's private room ends for the next one", s_TenMinutes),
            ServersInVain = new(3, "match servers in which nobody fought, before the same, and before its next ones start after everybody else's", s_TenMinutes),
            Absences = new(24, "times that players with less than ten matches let rivals down, before such players fight bots first, and only bots who did so themselves that day", s_HalfHour),
            AllAbsences = new(5, "times that anybody does, before whoever has not fought of late plays against bots first", s_HalfHour),
            ManyAbsences = new(10, "of them, before whoever did so himself on the same day plays against bots, whatever he has fought", s_HalfHour),
            Latecomers = new(8, "times that rivals wait for somebody who comes late, before one such time is enough for each", s_HalfHour),
            FairFights = new(10, "fights to the end against players of other addresses, for which one time of each of these four kinds is forgiven", s_HalfHour);
    }

    /// <summary>
    /// Where a name is in OfAddress too, the number here is lower, so that one player alone does
    /// not use up what his address shares: of wrong codes he has 10 in ten minutes, the address
    /// 500.
    /// </summary>
    public static class OfPlayer
    {
        /// <summary>
        /// Some of these work together. At three for each change, 40 requests are 13 changes a
        /// second with one reading left over. A hundred saved texts fill SavedLetters at 200
        /// characters on average. SavedLettersOfNew must stay above the 3,600 that games write, or
        /// a beginner's game could not save.
        /// </summary>
        public static readonly Limit
            Connections = new(150, "connections"),
            Requests = new(40, "requests; one that changes something counts as three", TimeSpan.FromSeconds(1)),
            SavedRequests = new(150, "more of them in one go, after a quiet time"),
            OpenRequests = new(50, "of them that wait for their answers"),
            Text = new(1000, "characters in a text, but for those that he saves"),
            SavedTexts = new(100, "texts saved"),
            SavedLetters = new(20_000, "characters in all of them"), // games write 3,600 at most
            SavedLettersOfNew = new(6_000, "characters of his, while he has not ended a match"),
            WrongPasswords = new(10, "wrong passwords for one account from one place", s_TenMinutes),
            WrongPasswordsOfDay = new(30, "wrong passwords for one account from one place where he never was", s_Day),
            WrongPasswordsOfStrangers = new(100, "wrong passwords for his account from all places where he never was", s_TenMinutes),
            WrongPasswordsThen = new(1, "wrong passwords from each of those places after that", s_TenMinutes),
            Registrations = new(30, "tries to make an account", s_Day),
            Beginnings = new(10, "new games of one account", s_Day),
            Letters = new(10, "letters of a kind to his address", s_Day),
            Friends = new(50, "friends"),
            FriendRequests = new(50, "requests to be friends that nobody has answered"),
            RequestsToOne = new(3, "requests to the same player to be friends", s_Day),
            RequestsOfNew = new(5, "requests of new guests of which he is told at once", s_Hour),
            InvitedTo = new(3, "parties to which he invites"),
            RefusedInvitations = new(4, "invitations to which one friend has not come", s_TenMinutes),
            WrongCodes = new(10, "wrong codes of parties", s_TenMinutes),
            NewParties = new(30, "parties begun", s_TenMinutes),
            Parties = new(3, "parties at the same time that others have joined"),
            Servers = new(2, "match servers: his match, and the one before while it ends"),
            LonelySearches = new(1, "searches that waited 8 s for a member of his party, before the next ones wait 3 s", s_TenMinutes),
            CalledOff = new(2, "searches called off, before the next ones wait 3.5 s for others", s_TenMinutes),
            Hopes = new(1, "searches that wait for others for more than 3.5 s and lead to no fight with them, before the next ones do not", s_TenMinutes),
            Absences = new(2, "times that he stays away from rivals or only stands there, before he plays against bots", s_HalfHour),
            AbsencesOfDay = new(1, "time on a day that he does so where many do", s_Day),
            Proof = new(1, "match fought, before he is matched with others where rivals were let down again and again", s_HalfHour),
            Lapses = new(4, "times that he comes late or leaves them, before the same", s_HalfHour),
            LateInCrowd = new(1, "time that he comes late where many do", s_HalfHour);
    }

    public static class OfAll
    {
        /// <summary>
        /// The smallest bound decides. With 1,024 open files, Connections is 256; from 20,000 files
        /// on, or where their number is unknown, it is 5,000. Servers on four processors is 32,
        /// unless ports or memory allow fewer. Both are reckoned once, so a later change of the
        /// machine's limits has no effect until the program starts again.
        /// </summary>
        public static readonly Limit
            Connections = new(Math.Min(5000, MostFiles() / 4), "connections, or a quarter of the files that the system lets the program open"),
            Parties = new(2000, "parties, those included whose members are in a match"),
            OpenParties = new(UdpPorts.c_Count - 10, "parties in which somebody is, where the ports are fixed"), // some are spared: for the beacon, and for those that are just given back
            Servers = new(Math.Min(Math.Min(8 * Environment.ProcessorCount, UdpPorts.c_Count - 10), MostInMemory()), "match servers, eight for each processor, as long as each finds an open port and memory"),
            Passersby = new(20_000, "guests who have never ended a match, before the oldest are forgotten"),
            Faults = new(5, "faults of one operation that the console tells", s_TenMinutes),
            Letters = new(5000, "letters to e-mail addresses kept");
    }

    /// <summary>All of them, a line each.</summary>
    public static string Table()
    {
        var table = new StringBuilder();
        foreach (var (whose, limits) in ((string, Type)[])[("One network address", typeof(OfAddress)), ("One player", typeof(OfPlayer)), ("All together", typeof(OfAll))])
        {
            table.AppendLine(whose);
            // Both flags are needed: without Static, no field would be found. Fields of other
            // types are passed over. The number is set right in nine places and the time left in
            // thirteen, so that the texts begin in one column.
            foreach (var field in limits.GetFields(BindingFlags.Public | BindingFlags.Static))
                if (field.GetValue(null) is Limit limit) table.AppendLine($"{limit.Most,9:N0}  {TimeOf(limit.Within),-13} {limit.What}");
        }
        return table.ToString();
    }

    /// <summary>
    /// Takes the whole span in one unit, not its parts: a day is "in 24 h", while its Hours alone
    /// would be 0. Exactly one minute counts as minutes already, and no time leaves the column
    /// blank.
    /// </summary>
    static string TimeOf(TimeSpan time) => time == default ? "" : time < TimeSpan.FromMinutes(1) ? $"in {time.TotalSeconds} s" : time < TimeSpan.FromHours(1) ? $"in {time.TotalMinutes} min" : $"in {time.TotalHours} h";

    /// <summary>Match servers that find room in half of the memory that there is for programs, as the services need some too.</summary>
    static int MostInMemory()
    {
        const long server = 150 * 1024 * 1024;
        // With 8 GB available, half is 4,096 MB, which makes 27 servers of 150 MB. Little memory
        // still gives 4. The upper bound keeps the cast to int from overflowing.
        return (int)Math.Clamp(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / 2 / server, 4, int.MaxValue);
    }

    /// <summary>Without any to open, a program ends.</summary>
    static int MostFiles()
    {
        const string limits = "/proc/self/limits", files = "Max open files";
        // Only Linux has this file. Elsewhere, or without such a line, the text stays empty and
        // the next step finds no number in it.
        string line = File.Exists(limits) ? File.ReadLines(limits).FirstOrDefault(static line => line.StartsWith(files)) ?? "" : "";
        // The name itself takes up words 0 to 2, so word 3 is the soft limit, the one in force:
        // "Max open files 1024 4096 files" gives 1024. A missing word or "unlimited" is no number
        // and counts as no bound.
        return int.TryParse(line.Split(' ', StringSplitOptions.RemoveEmptyEntries).ElementAtOrDefault(3), out int most) ? most : int.MaxValue;
    }
}
