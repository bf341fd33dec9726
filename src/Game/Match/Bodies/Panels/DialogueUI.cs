using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Bodies.Panels;

/// <summary>What somebody out in the world says, and the one answer to it.</summary>
public sealed class DialogueUI : TQBehaviour
{
    Text m_CharacterName = null!, m_BodyText = null!, m_LabelButton = null!;

    /// <param name="buttonId">The answer stays as it is without one.</param>
    public void SetDialogueLocalizedTexts(string nameId, string bodyId, string? buttonId = null) =>
        SetDialogueTexts(Localization.GetLocalizedText(nameId), Localization.GetLocalizedText(bodyId), buttonId != null ? Localization.GetLocalizedText(buttonId) : null);

    public void SetDialogueTexts(string name, string body, string? button = null)
    {
        if (m_CharacterName != null) m_CharacterName.Value = name;
        if (m_BodyText != null) m_BodyText.Value = body;
        if (m_LabelButton != null && button != null) m_LabelButton.Value = button;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_CharacterName, "CharacterName");
        FindComponent(out m_BodyText, "BodyText");
        FindComponent(out m_LabelButton, "LabelButton");
    }
}
