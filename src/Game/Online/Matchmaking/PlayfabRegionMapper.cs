/*
 * Translates a server's place into a region code, and that code into one character and back.
 * ToPhotonRegion asks the title data first and falls back on s_Regions. The two character methods
 * use a code's position in s_Codes, which follows from the order of s_Regions. Failures are logged
 * and give an empty string, c_None or null.
 */
using System.Globalization;
using PawBrawl.Online.Session;

namespace PawBrawl.Online.Matchmaking;

/// <summary>The places of match servers, as regions in which players meet; and those as the first character of a party's code.</summary>
public static class PlayfabRegionMapper
{
    /// <summary>Stands for no region.</summary>
    public const char c_None = 'z';

    /// <summary>0 and 1 are too easily mistaken for letters.</summary>
    const int c_FirstDigit = 2;

    /// <summary>
    /// The order of rows counts: a code's first appearance fixes its character, so a new code
    /// placed before others shifts theirs.
    /// </summary>
    static readonly (string Region, string Code)[] s_Regions =
    [
        ("AustraliaEast", "asia"), ("AustraliaSoutheast", "asia"), ("BrazilSouth", "sa"), ("CentralIndia", "asia"), ("CentralUs", "us"), ("EastAsia", "hk"),
        ("EastUs", "us"), ("EastUs2", "us"), ("FranceCentral", "eu"), ("JapanEast", "jp"), ("JapanWest", "jp"), ("KoreaCentral", "kr"),
        ("NorthCentralUs", "us"), ("NorthEurope", "eu"), ("SouthAfricaNorth", "eu"), ("SouthCentralUs", "us"), ("SoutheastAsia", "asia"), ("UaeNorth", "asia"),
        ("UkSouth", "eu"), ("WestCentralUs", "usw"), ("WestEurope", "eu"), ("WestUs", "usw"), ("WestUs2", "usw"),
    ];

    /// <summary>
    /// Must stay below s_Regions, because static fields are initialized in textual order. Gives
    /// asia, sa, us, hk, eu, jp, kr, usw, hence the characters 2 to 9.
    /// </summary>
    static readonly string[] s_Codes = [.. s_Regions.Select(static row => row.Code).Distinct()];

    /// <summary>Empty when nobody knows the place.</summary>
    public static string ToPhotonRegion(string? playFabRegion)
    {
        if (playFabRegion == null)
        {
            TQLog.Warning("There is no region to look up");
            return "";
        }
        if (ClientPlayFabManager.TitleData?.FusionServerMapping?.Mappings is { } mappings)
        {
            if (mappings.TryGetValue(playFabRegion, out string? mapped)) return mapped;
            TQLog.Error($"The title data knows no region {playFabRegion}. Falling back to pre-defined regions");
        }
        // When no row matches, Find returns a default tuple whose Code is null, and the pattern
        // fails.
        if (Array.Find(s_Regions, row => row.Region == playFabRegion).Code is { } code) return code;
        TQLog.Error($"Region {playFabRegion} is unknown");
        return "";
    }

    public static char GetEncodedPhotonRegionCharacter(string photonRegion)
    {
        int index = Array.IndexOf(s_Codes, photonRegion);
        // "us" has index 2 and becomes '4'. One hex digit has room for 14 codes, 2 to F.
        if (index >= 0) return (index + c_FirstDigit).ToString("X", CultureInfo.InvariantCulture)[0];
        TQLog.Error($"Region {photonRegion} has no character");
        return c_None;
    }

    public static string? GetPhotonRegionFromEncodedCharacter(char character)
    {
        // '4' gives index 2, "us"; '1' gives -1 and 'A' gives 8, past the end. c_None is no hex
        // digit, so it ends here as null too.
        if (!char.IsAsciiHexDigit(character)) TQLog.Error($"Failed to parse encoded character: {character}");
        else if (Convert.ToInt32(character.ToString(), 16) - c_FirstDigit is var index && index < 0) TQLog.Error("Index is negative!");
        else if (index >= s_Codes.Length) TQLog.Error($"Decoded character region not found: {character}");
        else return s_Codes[index];
        return null;
    }
}
