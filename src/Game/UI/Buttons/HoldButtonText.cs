using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Buttons;

/// <summary>Shows how long a button has been held: a second copy of its label, uncovered from the left.</summary>
public sealed class HoldButtonText : TQBehaviour
{
    HoldButton m_HoldButton = null!;
    Area m_Mask = null!;
    SceneObject m_Progress = null!;
    Text m_TextBlack = null!, m_TextWhite = null!;

    public string LocalizationTag { get; set; } = "";
    public bool ShowTextAtIdle { get; set; }
    [NotSetting] public Action? OnValidated { get; set; }

    public void ReplaceTextByLocalization()
    {
        if (!Localization.GetLocalizedText(LocalizationTag, out string text)) TQLog.Error($"Localization not found: \"{LocalizationTag}\"", this);
        else
            foreach (var label in (ReadOnlySpan<Text>)[m_TextBlack, m_TextWhite])
                if (label != null) label.Value = text;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_HoldButton, "HoldButton", considerRoot: true);
        FindComponent(out m_Mask, "Mask");
        FindGameObject(out m_Progress, "Progress");
        FindComponent(out m_TextBlack, "TextBlack");
        FindComponent(out m_TextWhite, "TextWhite");
        if (m_HoldButton != null) m_HoldButton.OnFinishHoldPress += () => OnValidated?.Invoke();
        if (LocalizationTag.Length > 0) ReplaceTextByLocalization();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_HoldButton == null) return;
        float held = m_HoldButton.ProgressRatio;
        if (m_Mask != null) m_Mask.AnchorMax = m_Mask.AnchorMax with { X = held };
        if (m_Progress != null) m_Progress.SetActive(ShowTextAtIdle || held > 0);
    }
}
