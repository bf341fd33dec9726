namespace PawBrawl.Game.Tests;

public sealed class StaticsTests
{
    [Fact]
    public void Every_static_can_be_put_back() => Assert.Empty(Statics.Refused());
}
