/*
 * Begin notes the current value of the music's menu parameter before setting it to the shop's, and
 * End puts the noted value back and forgets it, so a second End changes nothing.
 */
namespace PawBrawl.Menus.Shop;

/// <summary>Shops sound different. Whatever played before goes on when they close.</summary>
sealed class ShopMusic
{
    const string c_MenuName = "MenuName", c_Shop = "Shop";

    object? m_OldMusicParameter;

    public void Begin()
    {
        if (!FmodAudioPlayer.IsInstanciated) return;
        m_OldMusicParameter = FmodAudioPlayer.Instance.GetMusicParameter(c_MenuName);
        FmodAudioPlayer.Instance.SendMusicParameter(c_MenuName, c_Shop);
    }

    public void End()
    {
        if (m_OldMusicParameter != null && FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.SendMusicParameter(c_MenuName, m_OldMusicParameter);
        m_OldMusicParameter = null;
    }
}
