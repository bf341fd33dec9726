using System.Diagnostics;
using PawBrawl.Menus.Login;
using PawBrawl.Menus.Settings;
using PawBrawl.Services.Platform;

namespace PawBrawl.Game.Tests.Menus;

public sealed class RegistrationTests
{
    [Theory]
    [InlineData("name@example.com", true)]
    [InlineData("a@b-c.example.co", true)]
    [InlineData("first.last+tag_ä9@example.org", true)]
    [InlineData("\"odd one\"@example.org", true)]
    [InlineData("", false)]
    [InlineData("name", false)]
    [InlineData("name@example", false)]
    [InlineData("Name@example.com", false)]
    [InlineData("name@Example.com", false)]
    [InlineData("name@1example.com", false)]
    [InlineData("two..dots@example.com", false)]
    [InlineData("dot.@example.com", false)]
    [InlineData("\"open\\\"@example.org", false)]
    [InlineData("name@example.c", false)]
    public void Addresses(string email, bool isValid) => Assert.Equal(isValid, RegistrationRules.IsEmailValid(email));

    [Fact]
    public void An_odd_address_does_not_hold_up_the_game()
    {
        var time = Stopwatch.StartNew();
        Assert.False(RegistrationRules.IsEmailValid("a@" + new string('a', 5000) + "!!"));
        Assert.True(time.Elapsed.TotalSeconds < 2);
    }

    [Fact]
    public void A_letter_to_support_tells_who_writes_whatever_his_machine_is_called()
    {
        var letter = new Uri(Links.ToUrl(SupportMail.Address("Customer support ticket", "help@pawbrawl.example", "P1", "A & B", "OS 1"))!);
        Assert.Equal("mailto:help@pawbrawl.example", letter.GetLeftPart(UriPartial.Path));
        string[] parts = letter.Query.TrimStart('?').Split('&');
        Assert.Equal(["subject=Customer support ticket", "body=User ID : P1 (DO NOT REMOVE)"], parts.Select(part => Uri.UnescapeDataString(part).Split('\n')[0]));
        Assert.Contains("Device Model : A & B\nDevice OS : OS 1", Uri.UnescapeDataString(parts[1]));
    }

    [Theory]
    [InlineData("", false, 0)]
    [InlineData("a", false, 2)]
    [InlineData("Pebble4", false, 4)]
    [InlineData("Pebble4s", true, 5)]
    [InlineData("pebble4s", false, 4)]
    public void Passwords(string password, bool isValid, int level) =>
        Assert.Equal((isValid, level), (RegistrationRules.IsPasswordValid(password), RegistrationRules.PasswordLevel(password)));

    [Fact]
    public void Lengths()
    {
        Assert.Equal([false, true, true, false], new[] { 3, 4, 18, 19 }.Select(length => RegistrationRules.IsNameValid(new string('n', length))));
        Assert.Equal([true, true, false], new[] { 0, 6, 7 }.Select(length => RegistrationRules.IsReferralCodeValid(new string('r', length))));
        Assert.False(RegistrationRules.IsPasswordValid("Aa1" + new string('x', 253)));
    }
}
