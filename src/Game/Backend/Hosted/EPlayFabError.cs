namespace PawBrawl.Backend.Hosted;

/// <summary>The kinds of errors that the game tells apart, by the hosted service's numbers.</summary>
public enum EPlayFabError
{
    /// <summary>There was no answer, or one that makes no sense.</summary>
    ConnectionError = 2,

    /// <summary>Data that is stored makes no sense.</summary>
    JsonParseError = 3,
    InvalidParams = 1000,
    InvalidEmailAddress = 1005,
    InvalidUsername = 1007,
    NameNotAvailable = 1009,
    DeviceLoginFailed = 1039,
    MultiplayerServerError = 1379,
    SocialLoginRefused = 1533,
    CatalogBadRequest = 4013,
}
