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

    /// <summary>Korean letters of which nothing is drawn.</summary>
    const string c_Fillers = "\u115F\u1160\u3164\uFFA0";

    static readonly string[] s_NotNames = ["null", "true", "false"];

    public static bool IsEmail(string text) => text.Length <= 254 && Email().IsMatch(text);
    public static bool IsPassword(string text) => text.Length >= PasswordLength.Least && text.Length <= PasswordLength.Most;

    /// <summary>Greek and Cyrillic letters that are Latin ones to the eye.</summary>
    const string c_Twins = "ΑΒΕΖΗΙΚΜΝΟΡΤΥΧονυАВЕЅІЈКМНОРСТУХаеѕіјорсух";

    /// <summary>
    /// 4 to 18 characters, as the registration form has it. All of them can be seen, and none comes from another alphabet to make the
    /// name look like somebody else's.
    /// </summary>
    public static bool IsUsername(string text) =>
        text.Length is >= 4 and <= 18 && text.Any(char.IsLetter) && text.All(c => char.IsLetterOrDigit(c) && !c_Fillers.Contains(c) || c is '.' or '-' or '_')
        && text.IsNormalized(NormalizationForm.FormKC) && Alphabets().IsMatch(text) && !text.Where(char.IsLetter).All(c_Twins.Contains)
        && !s_NotNames.Contains(text.ToLowerInvariant());

    /// <summary>The same for names that nobody can tell apart, as the database has it too.</summary>
    public static string LookOf(string username) => string.Concat(username.Select(static c => c switch { 'I' or '1' => 'l', '0' => 'o', _ => char.IsAscii(c) ? char.ToLowerInvariant(c) : c }));

    /// <summary>The same for an unknown address and a wrong password.</summary>
    public static ApiError WrongCredentials() => new("WRONG_CREDENTIALS", "@Refused.WrongCredentials");

    /// <summary>A name to play under, 16 characters at most: longer ones are cut in a match.</summary>
    public static string ProposeName(IslanderWords words, Random random)
    {
        while (true)
        {
            var name = words.FirstWords[random.Next(words.FirstWords.Length)] + words.SecondWords[random.Next(words.SecondWords.Length)] + random.Next(10, 100);
            if (name.Length <= 16) return name;
        }
    }

    /// <summary>One of Latin, Greek, Cyrillic and all others, each with digits.</summary>
    [GeneratedRegex(@"^[.\-_\dA-Za-zÀ-ſḀ-ỿ]+$|^[.\-_\dͰ-Ͽἀ-῿]+$|^[.\-_\dЀ-ԯ]+$|^[^A-Za-zÀ-ſḀ-ỿͰ-Ͽἀ-῿Ѐ-ԯ]+$")]
    private static partial Regex Alphabets();

    [GeneratedRegex(@"^[^@\s]+@[^@\s.]+(\.[^@\s.]+)+$")]
    private static partial Regex Email();
}
