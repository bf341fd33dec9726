using PawBrawl.Engine.Content;

namespace PawBrawl.Online.Boot;

/// <summary>Which application push messages belong to, for tools; the game itself goes by <see cref="TQSettings.OneSignalAppId"/>.</summary>
public sealed class OneSignalConfiguration : DataAsset
{
    [Setting] public string ApplicationID { get; private set; } = "";
}
