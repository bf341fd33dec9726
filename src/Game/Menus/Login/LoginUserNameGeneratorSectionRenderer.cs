/*
 * Fills a login form section with a user name fetched from the authentication module.
 * GenerateNewUsername starts the request. Its callbacks raise the events and let UpdateValidity
 * derive m_IsValid from the shown text, so the text is the one source of the value. Initialize has
 * to run before the first request for its handlers to hear of it, and Shutdown drops them again.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Login;

/// <summary>A name that the services choose. Nobody types it. Waits for its first user.</summary>
public sealed class LoginUserNameGeneratorSectionRenderer : LoginSectionRenderer<string>
{
    bool m_IsValid;
    Text m_GeneratedText = null!;
    Text? m_ErrorTextfield;
    Button m_GenerateButton = null!;
    Control m_FakeGenerateInputfield = null!;

    public event Action? GenerationStarted;
    public event Action<string>? GenerationSuccess;
    public event Action<PlayFabError>? GenerationError;

    public override bool IsValid => m_IsValid;
    public override string Value => m_GeneratedText.Live()?.Value ?? "";
    public override Control? Selectable => m_GenerateButton.Live();
    public override Text? ErrorMessage => m_ErrorTextfield.Live();

    public void Initialize(Action started, Action<string> success, Action<PlayFabError> error)
    {
        // Handlers are added, not replaced: a second call without Shutdown between would run each
        // of them twice.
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
        if (m_FakeGenerateInputfield != null) m_FakeGenerateInputfield.Interactable = enable;
    }

    public void ManualUsernameGeneration() => GenerateNewUsername();

    public void GenerateNewUsername()
    {
        // Leaves before GenerationStarted, so that a listener which locks its form is not left
        // waiting for an answer.
        if (ClientPlayFabManager.AuthenticationModule is not { } module) return;
        GenerationStarted?.Invoke();
        module.GenerateUsername(name =>
        {
            // Raised before the text is written: a handler that reads Value here still gets the
            // previous name.
            GenerationSuccess?.Invoke(name);
            if (m_GeneratedText != null) m_GeneratedText.Value = name;
            UpdateValidity();
        }, error =>
        {
            GenerationError?.Invoke(error);
            // A failure leaves the text alone, so a name from an earlier request stays valid.
            UpdateValidity();
        });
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
        m_ErrorTextfield = FindErrorMessage();
        FindComponent(out m_FakeGenerateInputfield, "UserNameGenerator");
        FindComponent(out m_GenerateButton, "GenerateButton");
        // Emptied so that sample text in the prefab does not count as a name.
        if (FindComponent(out m_GeneratedText, "GeneratedText")) m_GeneratedText.Value = "";
    }

    protected override void FrontUpdate()
    {
        base.FrontUpdate();
        // Goes by the text and not by m_IsValid, so the message also shows before the first
        // request.
        EnableErrorMessage(Value.Length == 0);
    }

    void UpdateValidity()
    {
        m_IsValid = Value.Length > 0;
        EnableErrorMessage(!m_IsValid);
    }
}
