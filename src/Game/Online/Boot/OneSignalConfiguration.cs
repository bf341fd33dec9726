using PawBrawl.Engine.Content;

namespace PawBrawl.Online.Boot;

/// <summary>Which application push messages belong to, for tools; the game itself goes by <c>TQSettings.OneSignalAppId</c>.</summary>
public sealed class OneSignalConfiguration : DataAsset
{
    [Setting] public string ApplicationID { get; private set; } = "";
}
