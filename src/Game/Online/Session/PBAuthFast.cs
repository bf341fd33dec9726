using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Saves;

namespace PawBrawl.Online.Session;

/// <summary>Who signs in, when developers skip the game's own way there.</summary>
public enum EFastAuth { Guest, FromSave, UseCredential, UseTQEnvVarCredential }

[Settings]
public sealed class ConnectionSettings
{
    public EFastAuth AuthType { get; set; } = EFastAuth.FromSave;

    /// <summary>The account's name. Its password is never kept: it comes from the environment.</summary>
    public string CredentialName { get; set; } = "";

    /// <summary>The device remembers this login instead of its own.</summary>
    public bool SaveCredentials { get; set; }
}

/// <summary>Signs a developer in at once. The login that the device remembers stays as it was, unless he wants it otherwise.</summary>
public sealed class PBAuthFast : TQBehaviour
{
    const string c_Password = "PAWBRAWL_TEST_PASSWORD";

    string m_SaveToken = "", m_SaveAuthType = "";

    public static PBAuthFast? Instance { get; private set; }

    public ConnectionSettings Authentification { get; set; } = new();

    public void FastAuth()
    {
        if (ClientPlayFabManager.AuthenticationModule is not { } module) return;
        (m_SaveToken, m_SaveAuthType) = (MainSave.PlayFabRememberMeId, MainSave.PlayFabAuthType);
        ClientPlayFabManager.AllDataRequestSuccess += OnCompleted;
        ClientPlayFabManager.AllDataRequestError += OnFailed;
        if (Authentification.AuthType == EFastAuth.Guest)
        {
            module.AuthenticateGuest();
            return;
        }
        MainSave.PlayFabAuthType = nameof(EPlayFabAuthenticationTypes.TarvoAccount);
        if (Authentification.AuthType == EFastAuth.FromSave) module.AutoAuthenticateTarvo();
        else module.AuthenticateTarvo(Authentification.CredentialName, Environment.GetEnvironmentVariable(c_Password) ?? "");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopListening();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    void OnFailed(PlayFabError error) => OnCompleted();

    void OnCompleted()
    {
        StopListening();
        if (!Authentification.SaveCredentials) (MainSave.PlayFabRememberMeId, MainSave.PlayFabAuthType) = (m_SaveToken, m_SaveAuthType);
    }

    void StopListening()
    {
        ClientPlayFabManager.AllDataRequestSuccess -= OnCompleted;
        ClientPlayFabManager.AllDataRequestError -= OnFailed;
    }
}
