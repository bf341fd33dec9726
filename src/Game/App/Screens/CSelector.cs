using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Screens;

/// <summary>
/// Shows one of several texts, and the next or previous one at a press; after the last comes the first. Waits for its first
/// user.
/// </summary>
public sealed class CSelector
{
    readonly List<string> m_TextIds;
    readonly Text? m_Text;

    /// <param name="root">Holds the objects "Text", "Previous" and "Next".</param>
    public CSelector(SceneObject root, List<string> textIds)
    {
        m_TextIds = textIds;
        m_Text = root.Find("Text")?.Get<Text>();
        if (root.Find("Previous")?.Get<Button>() is { } previous) previous.Clicked += () => Move(-1);
        if (root.Find("Next")?.Get<Button>() is { } next) next.Clicked += () => Move(1);
        Move(0);
    }

    public int Index { get; private set; }

    public void Move(int by)
    {
        if (m_TextIds.Count == 0) return;
        Index = ((Index + by) % m_TextIds.Count + m_TextIds.Count) % m_TextIds.Count;
        if (m_Text != null) m_Text.Value = Localization.GetLocalizedText(m_TextIds[Index]);
    }
}
