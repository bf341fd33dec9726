using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests;

public sealed class TestGameTests
{
    [Fact]
    public void An_error_in_the_log_fails_a_test_but_does_not_hide_what_failed_it_before()
    {
        Assert.Contains("slip", Assert.Throws<InvalidOperationException>(() => Play(new Exception())).Message);
        var failure = new TimeoutException();
        Assert.Same(failure, Assert.Throws<TimeoutException>(() => Play(null, failure)));
    }

    /// <param name="caught">One that the test deals with.</param>
    static void Play(Exception? caught, Exception? failure = null)
    {
        using var game = new TestGame();
        Log.Error("slip");
        try { if (caught != null) throw caught; }
        catch (Exception e) when (e == caught) { }
        if (failure != null) throw failure;
    }
}
