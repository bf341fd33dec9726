namespace PawBrawl.Services.Platform;

/// <summary>Desktops: the core scene is loaded at once. Waits for its first user.</summary>
public sealed class TQPlatform_Standalone : TQPlatform
{
    protected override void OnCreate()
    {
        base.OnCreate();
        LoadCommonBundleAndLoadScene();
    }
}
