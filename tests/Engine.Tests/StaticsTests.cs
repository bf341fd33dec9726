using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests;

public sealed class StaticsTests
{
    [Fact]
    public void Every_static_can_be_put_back() => Assert.Empty(Statics.Refused());
}
