/*
 * Checks the two defences of a password: EasyPasswords, which knows what is guessed first, and
 * PasswordGuard, which limits wrong guesses. The guard's tests all try the same e-mail address
 * through Try and vary only the place, the hash and the clock. A wrong password gives false, while
 * a place with no guesses left gets an ApiError, even for the right one.
 */
using System.Security.Cryptography;
using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Api;

namespace PawBrawl.LocalServices.Tests;

public sealed class PasswordTests
{
    /// <summary>
    /// The player's name and e-mail address count as well: Wren1234 is easy for somebody called
    /// Wren.Wood. A longer phrase that merely contains the name is not.
    /// </summary>
    [Theory]
    [InlineData("Password1", true)]
    [InlineData("P@ssw0rd123", true)]
    [InlineData("Qwerty123456", true)]
    [InlineData("1q2w3e4r", true)]
    [InlineData("87654321", true)]
    [InlineData("aaaaaaaa", true)]
    [InlineData("Summer2026!", true)]
    [InlineData("Wren1234", true)]
    [InlineData("Q1w2e3r4", true)]
    [InlineData("Soleil123!", true)]
    [InlineData("birdhouse99", true)]    // from his address
    [InlineData("Pebbles4ever", false)]
    [InlineData("ShadowDragon7", false)]
    [InlineData("Wren likes pebbles", false)]
    [InlineData("kx7#Lq2m", false)]
    public void What_is_tried_first_is_easy(string password, bool isEasy) =>
        Assert.Equal(isEasy, EasyPasswords.Contains(password, "Wren.Wood", "birdhouse@example.org"));

    [Fact]
    public async Task Strangers_in_many_places_do_not_keep_an_owner_from_his_new_device()
    {
        var guard = new PasswordGuard(TimeProvider.System);
        string hash = Hash("right");
        // Uses up all the wrong guesses that strangers have together, spread over twenty places.
        await Task.WhenAll(Enumerable.Range(0, Limits.OfPlayer.WrongPasswordsOfStrangers).Select(i => Try(guard, hash, "wrong", $"place {i % 20}")));
        Assert.True(await Try(guard, hash, "right", "ada's"));
        // Each new place has one guess more.
        Assert.False(await Try(guard, hash, "wrong", "eve's"));
        await Assert.ThrowsAsync<ApiError>(() => Try(guard, hash, "right", "eve's"));
        // Nor does anybody who has forgotten his, and chosen a new one by letter, wait for those that he has tried.
        hash = Hash("new");
        // The wrong guesses counted against the old hash, so the place that was just refused can
        // use the new password at once.
        Assert.True(await Try(guard, hash, "new", "eve's"));
    }

    /// <summary>He had four thousand guesses a day, which are enough for many.</summary>
    [Fact]
    public async Task Who_goes_on_guessing_in_one_place_stops_for_the_day()
    {
        var clock = new ManualClock();
        var guard = new PasswordGuard(clock);
        string hash = Hash("right");
        for (int i = 0; i < Limits.OfPlayer.WrongPasswordsOfDay; i++)
        {
            // Ten minutes pass before each batch of WrongPasswords guesses, so the short limit
            // never stops them and only the day's count fills up.
            if (i % Limits.OfPlayer.WrongPasswords == 0) clock.Now += TimeSpan.FromMinutes(10);
            Assert.False(await Try(guard, hash, "wrong", "eve's"));
        }
        // This rules out the short limit once more: the refusal that follows can only come from
        // the day's.
        clock.Now += TimeSpan.FromMinutes(10);
        await Assert.ThrowsAsync<ApiError>(() => Try(guard, hash, "right", "eve's"));
        Assert.True(await Try(guard, hash, "right", "ada's"));
        clock.Now += TimeSpan.FromDays(1);
        Assert.True(await Try(guard, hash, "right", "eve's"));
    }

    static Task<bool> Try(PasswordGuard guard, string hash, string password, string address) => guard.IsRight("ada@example.org", password, hash, new(address, Device: null));

    /// <summary>Of one round, so that a hundred take no time.</summary>
    static string Hash(string password) => $"1.{Convert.ToBase64String(new byte[16])}.{Convert.ToBase64String(Rfc2898DeriveBytes.Pbkdf2(password, new byte[16], 1, HashAlgorithmName.SHA512, 32))}";
}
