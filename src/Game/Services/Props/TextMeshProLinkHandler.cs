using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Props;

/// <summary>Tells which link of the text below it was pressed.</summary>
public sealed class TextMeshProLinkHandler : Component
{
    Text? m_TextMeshPro;

    /// <summary>Is given the link's identifier.</summary>
    [NotSetting]
    public Action<string>? OnLinkClicked { get; set; }

    protected override void OnStart()
    {
        m_TextMeshPro = Object.GetBelow<Text>();
        if (m_TextMeshPro != null) m_TextMeshPro.LinkPressed += Press;
    }

    protected override void OnDestroyed()
    {
        if (m_TextMeshPro != null) m_TextMeshPro.LinkPressed -= Press;
    }

    void Press(string link) => OnLinkClicked?.Invoke(link);
}
