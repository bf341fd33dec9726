using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Login;

/// <summary>A text to type. What is wrong with it is told once something was typed.</summary>
public class LoginInputSectionRenderer : LoginSectionRenderer<string>
{
    Func<string, bool>? m_Validation;
    bool m_IsValid;
    InputField m_Inputfield = null!;
    Text? m_ErrorTextfield;

    /// <summary>The text, and whether it is valid.</summary>
    public event Action<string, bool>? ValueChanged;

    public override bool IsValid => m_IsValid;
    public override string Value => m_Inputfield.Live()?.Value ?? "";
    public override Control? Selectable => m_Inputfield.Live();
    public override Text? ErrorMessage => m_ErrorTextfield.Live();

    public void Initialize(Func<string, bool> validation)
    {
        m_Validation = validation;
        m_IsValid = validation(Value);
    }

    /// <summary>Something else has changed on which the rule depends.</summary>
    public void UpdateValidation() => OnValueChanged(Value);

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (FindComponent(out m_Inputfield, "Inputfield")) m_Inputfield.Changed += OnValueChanged;
        m_ErrorTextfield = FindErrorMessage();
    }

    protected void SetValue(string value)
    {
        if (m_Inputfield != null) m_Inputfield.Value = value;
    }

    protected virtual void OnValueChanged(string value)
    {
        m_IsValid = m_Validation?.Invoke(value) == true;
        EnableErrorMessage(!m_IsValid);
        ValueChanged?.Invoke(value, m_IsValid);
    }
}
