namespace PawBrawl.LocalServices.Accounts;

/// <summary>The one place where passwords are compared, so that nobody can guess them one after the other.</summary>
sealed class PasswordGuard(TimeProvider clock)
{
    readonly RateLimit m_Wrong = new(clock, most: 10, TimeSpan.FromMinutes(10));

    public async Task Check(string email, string password, string? hash)
    {
        if (!await IsRight(email, password, hash)) throw AccountRules.WrongCredentials();
    }

    /// <param name="hash">None for an unknown address: that takes as long and is never right.</param>
    public async Task<bool> IsRight(string email, string password, string? hash)
    {
        m_Wrong.Check(email);
        var isRight = await Passwords.Verify(password, hash);
        if (!isRight) m_Wrong.Add(email);
        return isRight;
    }
}
