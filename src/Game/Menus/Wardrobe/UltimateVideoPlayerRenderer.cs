using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>Shows an ultimate. No device plays films of them, so it is its picture.</summary>
public sealed class UltimateVideoPlayerRenderer : StateRenderer
{
    const string c_FadingPreview = "FadingPreview";

    Image? m_Image;

    [NotSetting]
    public FriendlyID? UltimateID
    {
        get;
        set
        {
            field = value;
            UpdateVideo();
        }
    }

    public void UpdateVideo()
    {
        if (m_Image == null || MainLobbyHelper.GetUltimateImage(UltimateID) is not { } picture) return;
        m_Image.Sprite = picture;
        CoroutineManager.DelayOneFrame(() => AnimActivator.PlayAnimations(Root.Live(), c_FadingPreview));
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_Image = Root!.Find("VideoPlayer")?.Get<Image>();
    }
}
