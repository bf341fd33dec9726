using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Panels;

/// <summary>One row of a table: a title and a value.</summary>
public sealed class StatRenderer : StateRenderer
{
    Text m_LeftLabelText = null!, m_RightLabelText = null!;

    public string Title { get => m_LeftLabelText.Live()?.Value ?? ""; set => Write(m_LeftLabelText, value); }
    public string Value { get => m_RightLabelText.Live()?.Value ?? ""; set => Write(m_RightLabelText, value); }

    protected override void OnSetRoot()
    {
        FindComponent(out m_LeftLabelText, "LeftLabel");
        FindComponent(out m_RightLabelText, "RightLabel");
    }

    static void Write(Text? label, string? text)
    {
        if (label != null) label.Value = text ?? "";
    }
}
