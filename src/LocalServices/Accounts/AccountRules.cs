using System.Text;
using System.Text.RegularExpressions;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>What an e-mail address, a user name and a password must be like.</summary>
static partial class AccountRules
{
    /// <summary>The older menus, which ask the hosted service itself, promise that six characters will do.</summary>
    public static readonly (int Least, int Most) PasswordLength = (8, 255), HostedPasswordLength = (6, 100);

    static readonly string[] s_NotNames = ["null", "true", "false"];

    /// <summary>With a name that begins or ends like this somebody could ask others for their passwords. In the game's languages.</summary>
    static readonly string[] s_Officials =
    [
        "PawBrawl", "Tarvo", "DevTeam", "Admin", "Amministrat", "Moderator", "Moderador", "Moderateur", "Moderatric", "Moderation", "Moderacion", "Moderazion", "GameMaster", "GameStaff",
        "Official", "Officiel", "Oficial", "Offiziell", "Ufficial", "HelpDesk", "Support", "Soporte", "Suporte", "Assistenza", "Kundendienst",
        "Админ", "Модератор", "Модерация", "Поддержка", "管理员", "客服", "官方", "管理者", "運営", "サポート", "관리자", "운영자", "고객센터",
    ];

    public static bool IsEmail(string text) => text.Length <= 254 && Email().IsMatch(text);

    /// <summary>For new accounts: these signs only stand around an address, which would have any number of accounts, each with its letter.</summary>
    public static bool IsPlainEmail(string text) => IsEmail(text) && !text.AsSpan().ContainsAny("<>()[],;:\"\\");

    public static bool IsPassword(string text) => text.Length >= PasswordLength.Least && text.Length <= PasswordLength.Most;

    const string c_Armenian = @"\u0531-\u0587", c_Hebrew = @"\u05D0-\u05EA", c_Arabic = @"\u0620-\u063A\u0641-\u064A\u0679-\u06D3";

    /// <summary>
    /// Others that people write in, of which none looks like one of another: the scripts of India, Thai and its neighbours, Georgian, Ethiopic, Khmer, Japanese,
    /// Chinese and Korean. Others have whole alphabets that look Latin, and letters of which little or nothing is drawn.
    /// </summary>
    const string c_OtherLetters = @"\u0904-\u0DC6\u0E01-\u0E45\u0E81-\u0EC4\u1000-\u102A"
        + @"\u10D0-\u10FA\u1200-\u135A\u1780-\u17B3\u3005\u3041-\u3096\u30A1-\u30FA\u30FC\u3400-\u9FFF\uAC00-\uD7A3";

    /// <summary>
    /// 4 to 18 characters, as the registration form has it. All of them can be seen, and none comes from another alphabet to make the
    /// name look like somebody else's.
    /// </summary>
    public static bool IsUsername(string text) =>
        text.Length is >= 4 and <= 18 && text.Any(char.IsLetter) && text.All(static c => char.IsLetterOrDigit(c) || c is '.' or '-' or '_')
        && text.IsNormalized(NormalizationForm.FormKC) && Alphabets().IsMatch(text)
        && !s_NotNames.Contains(text.ToLowerInvariant());

    /// <summary>It sounds like somebody who speaks for the game, with or without accents, and with any number behind it.</summary>
    public static bool IsOfficial(string username) => Looks.All(username).Concat(Looks.All(username.TrimEnd([.. "0123456789"]))).Select(Looks.WithoutAccents)
        .Any(static look => s_Officials.Select(Looks.Of).Any(official => look.StartsWith(official, StringComparison.Ordinal) || look.EndsWith(official, StringComparison.Ordinal)));

    /// <summary>The same for an unknown address and a wrong password.</summary>
    public static ApiError WrongCredentials() => new("WRONG_CREDENTIALS", "@Refused.WrongCredentials");

    /// <summary>A name to play under, 16 characters at most: a party shows no more of it at first.</summary>
    /// <param name="digits">Of the number behind it, up to 6.</param>
    public static string ProposeName(IslanderWords words, Random random, int digits)
    {
        int numbers = (int)Math.Pow(10, digits);
        while (true)
        {
            var name = words.FirstWords[random.Next(words.FirstWords.Length)] + words.SecondWords[random.Next(words.SecondWords.Length)] + random.Next(numbers / 10, numbers);
            if (name.Length <= 16) return name;
        }
    }

    /// <summary>One of Latin, Greek, Cyrillic, Armenian, Hebrew, Arabic and all others, each with digits, of which some are letters to who reads another.</summary>
    [GeneratedRegex(@"^[.\-_0-9A-Za-zÀ-ıĴ-ľŁ-ňŊ-žƠơƯưȘ-țḀ-ẙẞẠ-ỹ]+$|^[.\-_0-9Ά-ώ]+$|^[.\-_0-9Ѐ-ӿ]+$|^[.\-_\d" + c_Armenian + @"]+$|^[.\-_\d" + c_Hebrew + @"]+$|^[.\-_\d" + c_Arabic + @"]+$|^[.\-_\d" + c_OtherLetters + "]+$")]
    private static partial Regex Alphabets();

    /// <summary>No sign in it commands the terminal in which somebody reads his letters.</summary>
    [GeneratedRegex(@"^[^@\s\p{Cc}\p{Cf}]+@[^@\s\p{Cc}\p{Cf}.]+(\.[^@\s\p{Cc}\p{Cf}.]+)+\z")]
    private static partial Regex Email();
}
