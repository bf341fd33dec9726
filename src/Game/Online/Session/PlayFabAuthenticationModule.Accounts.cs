using PawBrawl.Backend.Hosted;
using PawBrawl.Online.Analytics;
using PawBrawl.Services.Platform;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Online.Session;

/// <summary>What players do with their accounts. Each operation calls back exactly one of the two it is given; none raises the events.</summary>
public sealed partial class PlayFabAuthenticationModule
{
    const int c_AcceptedTerms = 1;

    /// <summary>The account that a guest wants to play as, between the two steps of binding.</summary>
    LoginResult? m_TemporaryBindingLoginResult;

    /// <summary>Whose account was made in this run; nobody is signed in by that yet.</summary>
    public PlayerProfile? RegisteredProfile { get; private set; }

    /// <summary>A guest's player belongs to the new account from then on. Nobody is signed in by it.</summary>
    public void RegisterTarvo(string email, string password, string username, string referralCode, Action? success, Action<PlayFabError>? error) =>
        Run(async context =>
        {
            var result = ReadLogin(await context.AuthRegister(new RegisterInputData
            {
                Email = email, Password = password, Username = username, ReferralCode = referralCode, DeviceId = Device.UniqueIdentifier,
                TouVersion = c_AcceptedTerms, PrivacyPolicyVersion = c_AcceptedTerms, SessionTicket = SessionTicket,
            }).ToItem());
            Log("Successfully Registered an Tarvo account. ID Playfab = " + result.PlayFabId);
            RegisteredProfile = result.InfoPayload?.PlayerProfile;
            if (IsLogged && result.InfoPayload?.PlayerProfile?.DisplayName is { Length: > 0 } name) PlayerProfile.DisplayName = name;
            if (ClientPlayFabManager.IsUserDataReady) AppsFlyerManager.Instance.SendOnCompleteRegistration(result);
            else AppsFlyerManager.Instance.SetOnRegisterCompleteEvent();
            return true;
        }, _ => success?.Invoke(), error, EPlayFabError.ConnectionError, "Error during registering a new Tarvo account.");

    /// <summary>First step of binding: shows the account of <see cref="Email"/>; the guest plays on.</summary>
    public void AuthenticateTarvoForBinding(Action<LoginResult>? success, Action<PlayFabError>? error) =>
        Run(async context =>
        {
            var login = new LoginInputData { Email = Email, Password = Password, DeviceId = Device.UniqueIdentifier, AutoBind = false };
            m_TemporaryBindingLoginResult = ReadLogin(await context.AuthLogin(login).ToItem());
            Log("Successfully Connected to Tarvo account before binding. ID Playfab = " + m_TemporaryBindingLoginResult.PlayFabId);
            AppsFlyerManager.Instance.SendOnBindMarketplaceAccount();
            return m_TemporaryBindingLoginResult;
        }, success, error, EPlayFabError.ConnectionError, "Error during binding authentication to tarvo account.");

    /// <summary>Second step: the guest's player becomes that account's.</summary>
    /// <param name="success">Gets the session's ticket, which stays, and the account's name.</param>
    public void BindAccount(Action<string, AuthBindDataData>? success, Action<PlayFabError>? error)
    {
        if (m_TemporaryBindingLoginResult is not { } account)
        {
            error?.Invoke(GenerateError(EPlayFabError.ConnectionError, "Need to authenticate an tarvo account before trying to bind it", null));
            return;
        }
        Run(async context =>
        {
            var input = new BindInputData { GuestAccountSessionTicket = SessionTicket, LoggedInAccountSessionTicket = account.SessionTicket, DeviceId = Device.UniqueIdentifier };
            var answer = await context.AuthBind(input).ToItem() ?? throw new InvalidDataException("The answer is empty.");
            Log("Accounts successfully binded.");
            if (IsLogged && answer.Username != null) PlayerProfile.DisplayName = answer.Username;
            return answer;
        }, answer => success?.Invoke(SessionTicket, answer), error, EPlayFabError.InvalidEmailAddress, "Error during accounts binding.");
    }

    /// <summary>Succeeds for every address, so that nobody can find out who has an account.</summary>
    public void SendResetPasswordRequest(string email, Action? success, Action<PlayFabError>? error) =>
        Run(context => Agreed(context.AuthResetPassword(new ResetPasswordInputData { Email = email }), "Reset password sent."),
            _ => success?.Invoke(), error, EPlayFabError.InvalidEmailAddress, "Error sending reset password email.");

    public void DeleteAccount(EdeleteType edeleteType, Action? success, Action<PlayFabError>? error) =>
        Run(async context =>
        {
            await Agreed(context.PlayerProfileDeleteAccount(ClientPlayFabManager.UserAuthInputData ?? throw new InvalidOperationException("Nobody is signed in."), edeleteType), $"{edeleteType} account successfully deleted.");
            ForgetAccount();
            return true;
        }, _ => success?.Invoke(), error, EPlayFabError.ConnectionError, $"Error during deleting {edeleteType} account.");

    public void GenerateUsername(Action<string>? success, Action<PlayFabError>? error) =>
        Ask(async context => await context.AuthGenerateUsername().ToItem() is { Length: > 0 } name ? name : throw new InvalidDataException("The answer is empty."),
            success, error, EPlayFabError.NameNotAvailable, "Username generation error.");

    /// <summary>A name that is taken or not allowed is an error.</summary>
    public void CheckUsername(string username, Action? success, Action<PlayFabError>? error) =>
        Ask(context => Agreed(context.AuthCheckUsername(username), "Username is free."), _ => success?.Invoke(), error, EPlayFabError.InvalidUsername, $"This Username is not valid : {username}.");

    /// <summary>The error of a failed request, with the server's own words if it had some. Logs it.</summary>
    public static PlayFabError GenerateError(EPlayFabError errorCode, string errorText, Exception? exception)
    {
        string serverMessage = exception != null ? RequestFault.ServerMessage(exception) : "";
        TQLog.Error($"[Playfab] {errorText}\n{serverMessage}");
        return new(errorCode, errorText, serverMessage);
    }

    static void Run<T>(Func<MutationContext, Task<T>> request, Action<T>? success, Action<PlayFabError>? error, EPlayFabError code, string errorText) =>
        Answer(() => new EnvMutationContext(), request, success, error, code, errorText);

    static void Ask<T>(Func<QueryContext, Task<T>> request, Action<T>? success, Action<PlayFabError>? error, EPlayFabError code, string errorText) =>
        Answer(() => new EnvQueryContext(), request, success, error, code, errorText);

    static async void Answer<TContext, T>(Func<TContext> open, Func<TContext, Task<T>> request, Action<T>? success, Action<PlayFabError>? error, EPlayFabError code, string errorText)
        where TContext : IDisposable
    {
        T answer;
        try
        {
            using var context = open();
            answer = await request(context);
        }
        catch (Exception e)
        {
            error?.Invoke(GenerateError(code, $"{errorText}\n{e.GetType().Name}: {RequestFault.Describe(e)}", e));
            return;
        }
        success?.Invoke(answer);
    }

    static async Task<bool> Agreed(Backend.Requests.GraphItemQuery<bool> query, string log)
    {
        if (!await query.ToItem()) throw new InvalidDataException("The server did not agree.");
        Log(log);
        return true;
    }
}
