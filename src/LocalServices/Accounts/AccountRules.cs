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

    public static bool IsEmail(string text) => text.Length <= 254 && Email().IsMatch(text);
    public static bool IsPassword(string text) => text.Length >= PasswordLength.Least && text.Length <= PasswordLength.Most;

    /// <summary>4 to 18 characters, as the registration form has it, and all of them can be seen: no name looks like another's by a hidden sign.</summary>
    public static bool IsUsername(string text) =>
        text.Length is >= 4 and <= 18 && text.Any(char.IsLetter) && text.All(c => char.IsLetterOrDigit(c) || c is '.' or '-' or '_') && !s_NotNames.Contains(text.ToLowerInvariant());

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

    [GeneratedRegex(@"^[^@\s]+@[^@\s.]+(\.[^@\s.]+)+$")]
    private static partial Regex Email();
}
