using System.Globalization;
using System.Security.Cryptography;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>Salted, slow hashes. A flood of sign-ins waits here and leaves processors for everything else.</summary>
static class Passwords
{
    const int c_Rounds = 220_000;
    const int c_Bytes = 32;

    static readonly SemaphoreSlim s_Working = new(Math.Max(1, Environment.ProcessorCount / 2));
    static readonly string s_NobodysHash = $"{c_Rounds}.{Convert.ToBase64String(new byte[16])}.{Convert.ToBase64String(new byte[c_Bytes])}";

    /// <returns>Rounds, salt and hash, joined by dots.</returns>
    public static async Task<string> Hash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return $"{c_Rounds}.{Convert.ToBase64String(salt)}.{Convert.ToBase64String(await Derive(password, salt, c_Rounds))}";
    }

    /// <param name="hash">None for an unknown account: that takes as long and is never right.</param>
    public static async Task<bool> Verify(string password, string? hash)
    {
        var parts = (string.IsNullOrEmpty(hash) ? s_NobodysHash : hash).Split('.');
        var derived = await Derive(password, Convert.FromBase64String(parts[1]), int.Parse(parts[0], CultureInfo.InvariantCulture));
        return CryptographicOperations.FixedTimeEquals(derived, Convert.FromBase64String(parts[2]));
    }

    static async Task<byte[]> Derive(string password, byte[] salt, int rounds)
    {
        await s_Working.WaitAsync();
        try
        {
            return await Task.Run(() => Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA512, c_Bytes));
        }
        finally
        {
            s_Working.Release();
        }
    }
}
