using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters.Skins;

namespace PawBrawl.Match.Photos;

/// <summary>Takes a row of portraits, each in a copy of a picture frame.</summary>
public sealed class PhotoBoothTest : TQBehaviour
{
    const int c_Photos = 8;

    [Setting] Image? m_Template;

    public void TakePhoto() => PhotoBooth.CreateAvatarPhotoBooth(null, photo => Show(m_Template, photo), EDebugSkinMode.Random);

    protected override void OnStart()
    {
        base.OnStart();
        var configs = Enumerable.Range(0, c_Photos).Select(_ => AvatarSkinConfigData.GenerateRandomSkin()).ToArray();
        PhotoBooth.CreateAvatarsPhotoBooth(configs, photos =>
        {
            if (m_Template == null) return;
            foreach (var photo in photos.Values) Show(m_Template.Object.Copy(m_Template.Object.Parent).Get<Image>(), photo);
        });
    }

    static void Show(Image? image, Sprite? photo)
    {
        if (image == null) return;
        image.Sprite = photo;
        image.Object.SetActive(true);
    }
}
