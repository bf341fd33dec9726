namespace PawBrawl.Netplay;

/// <summary>What somebody may do: so much at once, and one more after so many seconds. All times are seconds of one clock, which never goes back.</summary>
public sealed class Allowance(double atOnce, double every)
{
    double m_Spent, m_At;

    /// <summary>Nothing was spent of late.</summary>
    public bool IsWhole(double now) => Spent(now) == 0;

    /// <returns>The time until there is one; 0 when there is.</returns>
    public double Wait(double now) => Math.Max(0, Spent(now) + 1 - atOnce) * every;

    /// <summary>More than there is can be spent, too.</summary>
    /// <returns>The time until it is made up for.</returns>
    public double Spend(double now, double cost = 1)
    {
        (m_Spent, m_At) = (Spent(now) + cost, now);
        return Math.Max(0, m_Spent - atOnce) * every;
    }

    double Spent(double now) => Math.Max(0, m_Spent - (now - m_At) / every);
}
