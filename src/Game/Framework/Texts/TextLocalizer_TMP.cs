using PawBrawl.Engine.Interface;

namespace PawBrawl.Framework.Texts;

/// <summary>
/// Puts the player's language into the text on its object, and follows when it changes. Waits for its first user; templates
/// write <c>text="@Id"</c>.
/// </summary>
public sealed class TextLocalizer_TMP : TQBehaviour
{
    /// <summary>The text's id; without one, what the text shows is the id.</summary>
    [Setting] string m_OverridenTextId = "";

    Text? m_Text;
    string m_TextId = "";

    protected override void OnCreate()
    {
        base.OnCreate();
        Localization.OnLoadLanguage += Apply;
    }

    protected override void OnDestroyed()
    {
        Localization.OnLoadLanguage -= Apply;
        base.OnDestroyed();
    }

    protected override void OnEnabled()
    {
        m_Text = Get<Text>();
        if (m_Text.IsValid(Name + ".Text")) m_TextId = m_OverridenTextId.Length > 0 ? m_OverridenTextId : m_Text.Value;
        Enabled = false;
        Apply();
    }

    void Apply()
    {
        if (m_Text != null && m_TextId.Length > 0) m_Text.Value = Localization.GetLocalizedText(m_TextId);
    }
}
