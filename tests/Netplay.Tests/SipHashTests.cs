using PawBrawl.Netplay.Transport;

namespace PawBrawl.Netplay.Tests;

public sealed class SipHashTests
{
    /// <summary>The example that its authors give, and the shortest text.</summary>
    [Theory]
    [InlineData(15, 0xa129ca6149be45e5)]
    [InlineData(0, 0x726fdb47dd0e0e31)]
    public void It_is_the_one_that_others_know(int length, ulong hash) =>
        Assert.Equal(hash, SipHash.Of([.. Enumerable.Range(0, 16).Select(static i => (byte)i)], [.. Enumerable.Range(0, length).Select(static i => (byte)i)]));
}
