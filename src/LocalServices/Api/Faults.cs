using PawBrawl.LocalServices.Accounts;

namespace PawBrawl.LocalServices.Api;

/// <summary>
/// Tells the owner what went wrong with an operation. Whoever knows how to bring a fault about could do it thousands of times a second, until
/// the log has filled the disk: only the first ones are told.
/// </summary>
sealed class Faults(Action<string> log, TimeProvider clock)
{
    readonly RateLimit m_Told = new(clock, Limits.OfAll.Faults);

    /// <param name="report">Without anything secret.</param>
    public void Tell(string operation, Func<string> report)
    {
        if (m_Told.IsSpent(operation)) return;
        m_Told.Add(operation);
        log($"{operation} failed: {report()}{(m_Told.IsSpent(operation) ? "\n  More of its faults are not told for some minutes." : "")}");
    }
}
