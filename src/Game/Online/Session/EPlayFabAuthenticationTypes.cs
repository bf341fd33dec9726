namespace PawBrawl.Online.Session;

/// <summary>How a player signed in; saved by name.</summary>
public enum EPlayFabAuthenticationTypes
{
    None = 0,

    /// <summary>With an id that this program made up.</summary>
    Silent = 1,

    /// <summary>With e-mail address and password.</summary>
    TarvoAccount = 2,

    /// <summary>By the device alone.</summary>
    Guest = 3,
}
