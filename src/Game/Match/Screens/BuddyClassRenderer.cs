using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Screens;

/// <summary>A buddy with its name and the sign of its class.</summary>
public class BuddyClassRenderer : BuddyRenderer
{
    Text? m_NameText;
    Image? m_BuddyClassImage;
    bool m_DisplayClass = true;

    public void Initialize(BuddySlot slot, bool displayClass, Action<bool>? onLoaded = null)
    {
        Initialize(slot, onLoaded);
        Show(displayClass);
    }

    /// <summary>In its usual looks.</summary>
    public void Initialize(FriendlyID? buddy, bool displayClass, Action<bool>? onLoaded = null)
    {
        Initialize(buddy, null, onLoaded);
        Show(displayClass);
    }

    /// <summary>The name stands in the middle when it stands alone.</summary>
    public void DisplayUIElements()
    {
        if (IDBuddy is not { } buddy) return;
        if (m_BuddyClassImage != null)
        {
            if (!m_DisplayClass) m_BuddyClassImage.Object.SetActive(false);
            else if (MainLobbyHelper.GetBuddyClassIcon(PawBrawlHelper.GetBuddyClass(buddy)) is { } icon) m_BuddyClassImage.Sprite = icon;
        }
        if (m_NameText == null) return;
        m_NameText.Value = Localization.GetLocalizedText(buddy.ToString());
        m_NameText.Align = m_NameText.Align with { X = m_DisplayClass ? 0 : 0.5f };
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_NameText, m_BuddyClassImage) = (Root!.Find("Name")?.Get<Text>(), Root.Find("BuddyClassImage")?.Get<Image>());
    }

    void Show(bool displayClass)
    {
        m_DisplayClass = displayClass;
        DisplayUIElements();
    }
}
