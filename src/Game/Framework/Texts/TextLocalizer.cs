namespace PawBrawl.Framework.Texts;

/// <summary>
/// Puts the player's language into the text on its object. Waits for its first user; templates write <c>text="@Id"</c>.
/// </summary>
public sealed class TextLocalizer : TQBehaviour
{
    /// <summary>The text's id; without one, what the text shows is the id.</summary>
    [Setting] string m_OverridenTextId = "";

    protected override void OnEnabled()
    {
        UIWrapper.LocalizeText?.Invoke(Object, m_OverridenTextId);
        Enabled = false;
    }
}
