using System.Globalization;
using System.Security.Cryptography;
using PawBrawl.LocalServices.Api;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>Salted, slow hashes. A flood of sign-ins waits here and leaves processors for everything else; who sends it waits longest.</summary>
static class Passwords
{
    const int c_Rounds = 220_000;
    const int c_Bytes = 32;

    static readonly Desk s_Working = new(Math.Max(2, Environment.ProcessorCount / 4));
    static readonly string s_NobodysHash = $"{c_Rounds}.{Convert.ToBase64String(new byte[16])}.{Convert.ToBase64String(new byte[c_Bytes])}";

    /// <param name="address">The network address that the request came from.</param>
    /// <returns>Rounds, salt and hash, joined by dots.</returns>
    public static async Task<string> Hash(string password, string address)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return $"{c_Rounds}.{Convert.ToBase64String(salt)}.{Convert.ToBase64String(await Derive(password, salt, c_Rounds, address))}";
    }

    /// <param name="hash">None for an unknown account: that takes as long and is never right.</param>
    public static async Task<bool> Verify(string password, string? hash, string address)
    {
        var parts = (string.IsNullOrEmpty(hash) ? s_NobodysHash : hash).Split('.');
        var derived = await Derive(password, Convert.FromBase64String(parts[1]), int.Parse(parts[0], CultureInfo.InvariantCulture), address);
        return CryptographicOperations.FixedTimeEquals(derived, Convert.FromBase64String(parts[2]));
    }

    static async Task<byte[]> Derive(string password, byte[] salt, int rounds, string address)
    {
        using var place = await s_Working.Enter(address);
        return await Task.Run(() => Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA512, c_Bytes));
    }
}
