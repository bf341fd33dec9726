using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Login;

/// <summary>One field of an account form. The form says what is valid and asks before it sends.</summary>
/// <typeparam name="T">What the player gives.</typeparam>
public abstract class LoginSectionRenderer<T> : StateRenderer
{
    public abstract bool IsValid { get; }
    public abstract T Value { get; }
    public abstract Control? Selectable { get; }
    public abstract Text? ErrorMessage { get; }

    public virtual void EnableInput(bool enable)
    {
        if (Selectable is { } control) control.Interactable = enable;
    }

    protected void EnableErrorMessage(bool enable)
    {
        if (ErrorMessage is { } error) error.Enabled = enable;
    }

    /// <summary>Templates may bring it hidden; from now on its drawing alone is switched.</summary>
    protected Text? FindErrorMessage()
    {
        if (FindComponent<Text>(out var error, "ErrorTextfield", setActive: true)) error.Enabled = false;
        return error;
    }
}
