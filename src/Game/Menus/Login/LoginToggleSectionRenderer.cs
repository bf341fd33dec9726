using PawBrawl.Engine.Interface;
using PawBrawl.Services.Platform;

namespace PawBrawl.Menus.Login;

/// <summary>Something to agree to. Links in its words open.</summary>
public sealed class LoginToggleSectionRenderer : LoginSectionRenderer<bool>
{
    bool m_IsOptional, m_IsValid;
    Toggle m_Toggle = null!;
    Text? m_ErrorTextfield;

    /// <summary>Opens a link of the words by its id.</summary>
    public Action<string> OnLink { get; set; } = Links.Open;

    public override bool IsValid => m_IsValid;
    public override bool Value => m_Toggle is { IsOn: true };
    public override Control? Selectable => m_Toggle.Live();
    public override Text? ErrorMessage => m_ErrorTextfield.Live();

    /// <param name="optional">Without it the box must be ticked.</param>
    public void Initialize(bool optional) => m_IsOptional = m_IsValid = optional;

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (FindComponent(out m_Toggle, "LoginToggle")) m_Toggle.Changed += OnValueChanged;
        if (FindComponent<Text>(out var words, "Label")) words.LinkPressed += Open;
        m_ErrorTextfield = FindErrorMessage();
    }

    void OnValueChanged(bool isOn)
    {
        m_IsValid = isOn || m_IsOptional;
        EnableErrorMessage(!m_IsValid);
    }

    void Open(string link)
    {
        if (m_Toggle is { IsInteractable: true }) OnLink(link);
    }
}
