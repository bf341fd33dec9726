/*
 * Extends a text input section with a button that fetches a name and puts it into the field. The
 * error text has two uses: the rule text kept in m_RuleText, and messages that DisplayErrorMessage
 * writes over it until the value next changes. A fetched name goes in through SetValue, while the
 * three events let the owner lock and unlock its form around the request.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Login;

/// <summary>A name to type, or to have suggested by the services.</summary>
public sealed class NameInputRenderer : LoginInputSectionRenderer
{
    Button m_GenerateButton = null!;

    /// <summary>What is wrong with a name that breaks the rules.</summary>
    string m_RuleText = "";

    public event Action? GenerationStarted;
    public event Action<string>? GenerationSuccess;
    public event Action<PlayFabError>? GenerationError;

    public void Initialize(Func<string, bool> validation, Action started, Action<string> success, Action<PlayFabError> error)
    {
        Initialize(validation);
        GenerationStarted += started;
        GenerationSuccess += success;
        GenerationError += error;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        (GenerationStarted, GenerationSuccess, GenerationError) = (null, null, null);
    }

    public override void EnableInput(bool enable)
    {
        base.EnableInput(enable);
        if (m_GenerateButton != null) m_GenerateButton.Interactable = enable;
    }

    public void DisplayErrorMessage(string text)
    {
        if (ErrorMessage is not { } error) return;
        // Overwrites the rule text, which OnValueChanged puts back.
        error.Value = text;
        EnableErrorMessage(true);
        new SoundEvent(EFmodEvent.Menu_Error).Play();
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("Generate")) return false;
        GenerateNewUsername();
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindComponent(out m_GenerateButton, "GenerateButton");
        // Read here, before DisplayErrorMessage can replace it. Without an error text the rule is
        // empty.
        m_RuleText = ErrorMessage.Live()?.Value ?? "";
    }

    protected override void OnValueChanged(string value)
    {
        // Restored before the base handles the value, so that a message shown for the new text is
        // about the rule and not about an earlier failure.
        if (ErrorMessage is { } error) error.Value = m_RuleText;
        base.OnValueChanged(value);
    }

    void GenerateNewUsername()
    {
        // Without a module no event is raised, so a listener does not lock its form for a request
        // that never starts.
        if (ClientPlayFabManager.AuthenticationModule is not { } module) return;
        GenerationStarted?.Invoke();
        module.GenerateUsername(name =>
        {
            // The owner hears of it first and can enable its form before the field changes.
            GenerationSuccess?.Invoke(name);
            SetValue(name);
        }, error => GenerationError?.Invoke(error));
    }
}
