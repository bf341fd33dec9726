/*
 * Gives EasyPasswords.Contains sample passwords, along with one player's name and mail address,
 * and checks which of them it calls easy.
 */
using PawBrawl.LocalServices.Accounts;

namespace PawBrawl.LocalServices.Tests;

public sealed class EasyPasswordsTests
{
    /// <summary>
    /// Name and address stay the same in all rows: the name with a digit is easy, while Wren among
    /// other words passes.
    /// </summary>
    [Theory]
    [InlineData("Password1", true)]
    [InlineData("P@ssw0rd123", true)]
    [InlineData("Qwerty123456", true)]
    [InlineData("1q2w3e4r", true)]
    [InlineData("87654321", true)]
    [InlineData("aaaaaaaa", true)]
    [InlineData("Summer2026!", true)]
    [InlineData("Wren.Wood1", true)]
    [InlineData("birdhouse99", true)]    // from his address
    [InlineData("Pebbles4ever", false)]
    [InlineData("love summer 2026", false)]
    [InlineData("Wren likes pebbles", false)]
    [InlineData("kx7#Lq2m", false)]
    public void What_is_tried_first_is_easy(string password, bool isEasy) =>
        Assert.Equal(isEasy, EasyPasswords.Contains(password, "Wren.Wood", "birdhouse@example.org"));
}
