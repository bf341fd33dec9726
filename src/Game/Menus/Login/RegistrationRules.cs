using System.Text.RegularExpressions;

namespace PawBrawl.Menus.Login;

/// <summary>What the registration accepts. The services check all of it again.</summary>
public static partial class RegistrationRules
{
    const int c_PasswordMinLength = 8, c_PasswordMaxLength = 255, c_ReferrakCodeMaxLength = 6, c_ShortestName = 4, c_LongestName = 18;

    public static bool IsNameValid(string name) => name.Length is >= c_ShortestName and <= c_LongestName;

    public static bool IsPasswordValid(string password) => HasLength(password) && HasUppercase(password) && HasLowercase(password) && HasDigit(password);

    public static bool IsConfirmPasswordValid(string confirmation, string password) => confirmation.Length > 0 && confirmation == password;

    public static bool IsReferralCodeValid(string code) => code.Length <= c_ReferrakCodeMaxLength;

    /// <summary>Small letters with a dotted domain. Works through every text once, however odd.</summary>
    public static bool IsEmailValid(string email) => Email().IsMatch(email);

    /// <summary>0 to 5.</summary>
    public static int PasswordLevel(string password)
    {
        int level = 0;
        foreach (bool isReached in (ReadOnlySpan<bool>)[password.Length > 0, HasLength(password), HasUppercase(password), HasLowercase(password), HasDigit(password)])
            if (isReached) level++;
        return level;
    }

    static bool HasLength(string password) => password.Length is >= c_PasswordMinLength and <= c_PasswordMaxLength;
    static bool HasUppercase(string text) => text.AsSpan().ContainsAnyInRange('A', 'Z');
    static bool HasLowercase(string text) => text.AsSpan().ContainsAnyInRange('a', 'z');
    static bool HasDigit(string text) => text.AsSpan().ContainsAnyInRange('0', '9');

    /// <summary>Before the "@" either anything in quotes, or words without two dots in a row; then labels, the last of at most 24 letters.</summary>
    [GeneratedRegex("""^(?:".*[^\\\n]"|[0-9a-z](?:(?:\.?[-!#$%&'*+/=?^`{}|~\w])*\.?[0-9a-z])?)@[a-z][0-9a-z-]*\.(?:[0-9a-z][0-9a-z-]*\.)*[0-9a-z][0-9a-z-]{0,22}[0-9a-z]\n?\z""", RegexOptions.NonBacktracking | RegexOptions.CultureInvariant)]
    private static partial Regex Email();
}
