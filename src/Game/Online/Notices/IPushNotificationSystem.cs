namespace PawBrawl.Online.Notices;

/// <summary>Tells the player of news while he does not see the game.</summary>
public interface IPushNotificationSystem
{
    /// <summary>None before the core scene; test it with <c>IsNull()</c>.</summary>
    public static IPushNotificationSystem? Instance { get; internal set; }

    /// <summary>Once, at the program's start.</summary>
    void Initialize();

    void SetExternalUserId(string externalUserId);
    void RemoveExternalUserId();

    /// <param name="onPromptCompleted">Told whether the player agrees.</param>
    void RequestPermission(Action<bool>? onPromptCompleted);

    void SetPushNotificationsEnabled(bool enabled);
}
