/*
 * Fills a new world with made-up players and moves their standing along with the clock. Settle
 * writes players, accounts and looks from one seeded Random, which Names and Dress share, so the
 * order of draws decides who comes out. LiveOn later works out experience and season results
 * afresh from talent, age and the season's progress; the time of the last move stands in
 * seasons.islanders_moved, which AreDue reads too. Strangers picks islanders for friend requests.
 * The methods work on the caller's Database and begin no transaction themselves.
 */
using System.Text.Json;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.League;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.World;

/// <summary>
/// The island's own players. They have names, looks, levels and a place in the league, come and go, and make friends, so that
/// nobody starts in an empty world. What they have reached follows from the time, not from battles.
/// </summary>
sealed class Islanders(ServiceContent content)
{
    /// <summary>
    /// League points of an islander with talent 1 at the season's end; LiveOn scales everybody else
    /// down from here.
    /// </summary>
    const int c_TopPoints = 2300;
    const int c_LooksPerPart = 12;
    static readonly string[] s_WornParts = ["Head", "Hair", "UpperBody", "LowerBody", "Gloves", "Shoes", "Hat", "Backpack"];
    static readonly string[] s_HairColors = ["DC551C", "2B2B2B", "844F29", "AE1D1F", "DEBD21", "F8EAC5", "939290", "D97CE1", "FB6481", "136CB0", "1CBFC9", "189758"];
    static readonly string[] s_SkinColors = ["E9CED7", "F7D6C2", "F5C4AA", "C79070", "9D6656", "6E4239"];

    /// <summary>
    /// Meant for a database without islanders: it does not look for earlier ones. The word lists
    /// must be able to form as many different names as Count asks for, ignoring case, or the loop
    /// would not end.
    /// </summary>
    public void Settle(Database data, DateTimeOffset now)
    {
        // A fixed seed gives the same names and ages for the same content; ids are made apart from
        // it.
        var random = new Random(20_24);
        foreach (var name in Names(random).Distinct(StringComparer.OrdinalIgnoreCase).Take(content.Islanders.Count))
        {
            var player = Secrets.NewId('P');
            var created = now.AddDays(-random.Next(20, 400));
            data.Run("""
                INSERT INTO players (id, entity_id, name, created, last_login, last_seen, days_online, rating, islander)
                VALUES (?1, ?2, ?3, ?4, ?5, ?5, ?6, 0, 1)
                """, player, Secrets.NewId('E'), name, created, now, (now - created).Days);
            data.Run("""
                INSERT INTO accounts (id, email, username, password, verified, player, referral_code, terms_version, privacy_version, created)
                VALUES (?1, ?1, ?2, '', 1, ?3, '', 1, 1, ?4)
                """, Secrets.NewId('A'), name, player, created);
            Dress(data, player, random, now);
        }
    }

    /// <summary>
    /// The same condition as in LiveOn, but without writing, so a caller can ask first. A season
    /// without a row is not due.
    /// </summary>
    public static bool AreDue(Database data, Season season, DateTimeOffset now) => data.Any("SELECT 1 FROM seasons WHERE counter = ?1 AND islanders_moved <= ?2", season.Counter, now.AddHours(-1));

    /// <summary>Brings experience and league points up to the present; cheap when that was done within the hour.</summary>
    public void LiveOn(Database data, Season season, DateTimeOffset now)
    {
        // The update is test and claim in one: it moves the time on if an hour has passed, and no
        // changed row means there is nothing to do.
        if (data.Run("UPDATE seasons SET islanders_moved = ?2 WHERE counter = ?1 AND islanders_moved <= ?3", season.Counter, now, now.AddHours(-1)) == 0) return;
        // The share of the season that has passed, held between 0 and 1 before its start and after
        // its end.
        var progress = Math.Clamp((now - season.Starts) / (season.Ends - season.Starts), 0, 1);
        foreach (var (player, created) in data.List("SELECT id, created FROM players WHERE islander = 1", row => (row.Text(0), row.Time(1))))
        {
            // Seven tenths of the talent stay for good and three tenths change with the season's
            // counter, so the ranking shifts from season to season without being shuffled wholly.
            var talent = Habit.Talent(player + season.Counter) * 0.3 + Habit.Talent(player) * 0.7;
            // The power keeps middling talents well below the top, and 35% of the final points are
            // there from the first day. Talent 0.5 at half the season: 2300 * 0.33 * 0.675 gives
            // 512 points, and from them 56.9 + 30, cut to 86, plus 1 = 87 battles.
            var points = (int)(c_TopPoints * Math.Pow(talent, 1.6) * (0.35 + 0.65 * progress));
            var battles = (int)(points / 9.0 + progress * 60) + 1;
            data.Run("UPDATE players SET experience = ?2, battles = ?3 WHERE id = ?1",
                player, (int)((now - created).TotalDays * (8 + 70 * talent)), (int)(now - created).TotalDays + battles);
            // Values are set, not added, so running it again does no harm to the sums; best_points
            // alone cannot fall. Wins are 25% to 65% of the battles: at talent 0.5, 39 of 87.
            data.Run("""
                INSERT INTO season_players (season, player, points, best_points, crystals, battles, wins) VALUES (?1, ?2, ?3, ?3, ?4, ?5, ?6)
                ON CONFLICT DO UPDATE SET points = ?3, best_points = MAX(best_points, ?3), crystals = ?4, battles = ?5, wins = ?6
                """, season.Counter, player, points, (int)(battles * (180 + 160 * talent)), battles, (int)(battles * (0.25 + 0.4 * talent)));
        }
    }

    /// <summary>Up to so many islanders, beginners first, who are not friends with the player and have not asked.</summary>
    public static IReadOnlyList<string> Strangers(Database data, string player, int count) => data.List("""
        SELECT id FROM players p WHERE islander = 1 AND deleted = 0
          AND NOT EXISTS (SELECT 1 FROM friends WHERE player = ?1 AND friend = p.id)
          AND NOT EXISTS (SELECT 1 FROM friend_requests WHERE (sender = p.id AND receiver = ?1) OR (sender = ?1 AND receiver = p.id))
        ORDER BY experience / 4000, RANDOM() LIMIT ?2
        """, row => row.Text(0), player, count);

    /// <summary>
    /// Endless and with repetitions: the caller has to sort out doubles and stop. It runs lazily,
    /// so its draws alternate with those that Settle and Dress make for each player.
    /// </summary>
    IEnumerable<string> Names(Random random)
    {
        var words = content.Islanders;
        while (true)
        {
            var (first, second, given) = (Pick(words.FirstWords), Pick(words.SecondWords), Pick(words.Names));
            var name = random.Next(4) switch
            {
                0 => first + second,
                1 => given + random.Next(2, 100),
                2 => $"{given}_{second}",
                _ => first + given,
            };
            // Names over 16 characters are dropped and new words drawn, not cut short.
            if (name.Length <= 16) yield return name;
        }

        string Pick(string[] from) => from[random.Next(from.Length)];
    }

    void Dress(Database data, string player, Random random, DateTimeOffset now)
    {
        var looks = new Dictionary<string, object>();
        foreach (var part in s_WornParts)
        {
            // One in three goes without a hat, and likewise without a backpack. Other parts make
            // no draw here.
            if (part is "Hat" or "Backpack" && random.Next(3) == 0) continue;
            // Chosen among the first twelve of the catalog for this part; a part without items is
            // left out of the looks.
            var items = content.Catalog.OfType("AvatarSkin").Where(item => item["BodyPart"] == part).Take(c_LooksPerPart).ToList();
            if (items.Count > 0) looks[part] = Look(part, items[random.Next(items.Count)].FriendlyId, part == "Hair" ? s_HairColors : null);
        }
        looks["Eyes"] = Look("Eyes", "", s_HairColors);
        looks["Skin"] = Look("Skin", "", s_SkinColors);

        // The list fixes the choice. Shuffled draws anew whenever it is enumerated, so without
        // ToList the team and the buddy_use rows below would name different buddies.
        var buddies = Shuffled("Buddy").Take(3).ToList();
        // The property names become the JSON keys as they stand, so renaming one, even
        // m_SkinItems, changes the stored record. First throws when the catalog has no item of
        // that type.
        Save(DataKeys.c_FashionLoadout, new
        {
            AvatarSkin = new { Id = Guid.NewGuid(), m_SkinItems = looks },
            Equipment = new { IDWeapon = Shuffled("RangedWeapon").First(), IDUltimate = Shuffled("Ultimate").First(), Id = Guid.NewGuid() },
            CurrentNameCardID = Shuffled("NameCard").First(),
            DataVersion = 0,
            Id = Guid.NewGuid(),
        });
        Save(DataKeys.c_BuddiesTeam, new
        {
            BuddiesSlot = buddies.Select(buddy => new { IDBuddy = buddy, IDSkin = "", DataVersion = 2, Id = Guid.NewGuid() }),
            DataVersion = 0,
            Id = Guid.NewGuid(),
        });
        foreach (var buddy in buddies)
            data.Run("INSERT INTO buddy_use (player, buddy, battles) VALUES (?1, ?2, ?3)", player, buddy, random.Next(10, 90));

        IEnumerable<string> Shuffled(string type) => content.Catalog.OfType(type).Select(item => item.FriendlyId).OrderBy(_ => random.Next());
        void Save(string key, object record) => PlayerData.Set(data, player, key, JsonSerializer.Serialize(record), isPublic: true, now);
        object Look(string part, string item, string[]? colors) => colors == null
            ? new { Id = Guid.NewGuid(), SkinItemID = item, BodyPart = part }
            : new { Id = Guid.NewGuid(), SkinItemID = item, Color = Color(colors[random.Next(colors.Length)]), BodyPart = part };
    }

    /// <summary>
    /// Two hex digits per channel become a share of 255: DC551C gives r 220/255 = 0.86, g 85/255 =
    /// 0.33, b 28/255 = 0.11.
    /// </summary>
    static object Color(string hex)
    {
        var parts = Convert.FromHexString(hex);
        return new { r = parts[0] / 255f, g = parts[1] / 255f, b = parts[2] / 255f, a = 1f };
    }
}
