using System.Runtime.CompilerServices;

namespace PawBrawl.Game.Tests;

public sealed class StaticsTests
{
    /// <summary>Before the first test, whichever that is: those without a game fill statics too.</summary>
    [ModuleInitializer]
    internal static void Remember() => Statics.Remember();

    [Fact]
    public void Every_static_can_be_put_back() => Assert.Empty(Statics.Refused());
}
