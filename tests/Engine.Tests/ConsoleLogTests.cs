using PawBrawl.Engine.Programs;

namespace PawBrawl.Engine.Tests;

public sealed class ConsoleLogTests
{
    /// <summary>A player's saved text posed as the server itself, and gave its owner's terminal orders.</summary>
    [Theory]
    [InlineData("Bat\r\n[Server] - hacked\u2028too", "Bat\n    [Server] - hacked\n    too")]
    [InlineData("\u001b[31m\u0007\u009b\u202e", "?[31m???")]
    [InlineData("Zoë\t黄", "Zoë\t黄")]
    public void What_strangers_write_stays_within_its_line(string text, string shown) => Assert.Equal(shown, ConsoleLog.Tame(text));

    /// <summary>A colour that was thousands of lines filled the disk of a server's owner.</summary>
    [Fact]
    public void No_entry_is_endless() => Assert.InRange(ConsoleLog.Tame(string.Concat(Enumerable.Repeat("x\u2028", 9000))).Split('\n').Length, 10, 50);
}
