using System.Security.Cryptography;
using System.Text;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>
/// Passwords that were right a few minutes ago. To compare one takes a processor a tenth of a second; whoever signs in again does not wait
/// for all who have theirs compared. Kept in memory only, as digests under a key that ends with this program.
/// </summary>
sealed class RecentPasswords(TimeProvider clock)
{
    static readonly TimeSpan s_Memory = TimeSpan.FromMinutes(10);
    const int c_MostKept = 5000;

    readonly byte[] m_Key = RandomNumberGenerator.GetBytes(32);

    /// <summary>By the slow hash, which another password or account does not have.</summary>
    readonly Dictionary<string, (byte[] Digest, DateTimeOffset Until)> m_Right = [];

    public void Add(string hash, string password)
    {
        lock (m_Right)
        {
            if (m_Right.Count >= c_MostKept) m_Right.Clear();
            m_Right[hash] = (DigestOf(hash, password), clock.GetUtcNow() + s_Memory);
        }
    }

    public bool Has(string hash, string password)
    {
        lock (m_Right)
            return m_Right.TryGetValue(hash, out var known) && known.Until > clock.GetUtcNow() && CryptographicOperations.FixedTimeEquals(known.Digest, DigestOf(hash, password));
    }

    byte[] DigestOf(string hash, string password) => HMACSHA256.HashData(m_Key, Encoding.UTF8.GetBytes($"{hash}\n{password}"));
}
