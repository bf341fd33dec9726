/*
 * Brings the program from its first scene to the core scene, one callback after another: network,
 * environment, Firebase, scene. OnStart goes ahead at once when the network is known to be there,
 * and otherwise waits for the events of InternetConnectivityManager. A failure of the environment
 * switcher leads to a screen whose button asks again, or on a server to a timed new attempt. Both
 * screens share Show and Hide, which trade places with the game's name.
 */
using PawBrawl.Backend.Client;
using PawBrawl.Engine.Interface;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;
using PawBrawl.UI.Motion;

namespace PawBrawl.Online.Boot;

/// <summary>Starts the program: waits for the network, finds the environment, then loads the core scene.</summary>
public sealed class EntryPoint : TQBehaviour
{
    /// <summary>
    /// Seconds of real time between two attempts of a server.
    /// </summary>
    const float c_ServerRetry = 5;

    [Setting] SwitchEnvironment m_EnvironmentSwitcher = null!;
    [Setting] string m_SceneToLoad = "CoreSystemsPawBrawl";
    [Setting] SceneObject m_NoConnectivityScreen = null!;

    /// <summary>Makes room for the messages.</summary>
    [Setting] SceneObject m_GameName = null!;

    /// <summary>Says that the services do not answer; its button "Retry" asks them again.</summary>
    [Setting] SceneObject m_FailureScreen = null!;

    bool m_IsDone;

    protected override void OnStart()
    {
        base.OnStart();
        Networking.Current.Version = Revision.NetworkVersion;
        // Subscribed before the first LoadEnvironment, because a forced environment can fail
        // within that very call.
        m_EnvironmentSwitcher.Failed += ShowFailure;
        if (m_FailureScreen.Find("Retry")?.Get<Button>() is { } retry) retry.Clicked += Retry;
        if (InternetConnectivityManager.IsConnected == true)
        {
            LoadEnvironment();
            return;
        }
        // Reached when the network is missing or not yet checked. The first check then raises one
        // of the two events, so an unknown state needs nothing more here.
        InternetConnectivityManager.OnConnectionLost += OnConnectionLost;
        InternetConnectivityManager.OnConnectionRestored += OnConnectionRestored;
        // A loss found before this object subscribed is not told at once again, so the screen is
        // shown by hand.
        if (InternetConnectivityManager.IsConnected == false) OnConnectionLost();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The events are static and would otherwise keep calling this object after its end.
        // Removing a handler that was never added does nothing.
        InternetConnectivityManager.OnConnectionLost -= OnConnectionLost;
        InternetConnectivityManager.OnConnectionRestored -= OnConnectionRestored;
    }

    void OnConnectionLost() => Show(m_NoConnectivityScreen);

    /// <summary>
    /// Also runs when the first check finds a network, though the screen was never shown; that is
    /// how a start with unknown state goes on.
    /// </summary>
    void OnConnectionRestored() => Hide(m_NoConnectivityScreen, LoadEnvironment);

    void LoadEnvironment() => m_EnvironmentSwitcher.LoadEnvironment(OnEnvironmentLoaded);

    void OnEnvironmentLoaded() => FirebaseManager.Instance.InitializeFirebase(LoadScene);

    /// <summary>Once, though a line that came and went has asked for the environment twice.</summary>
    void LoadScene()
    {
        if (m_IsDone) return;
        m_IsDone = true;
        World.Scenes.Load(m_SceneToLoad);
    }

    /// <summary>Nobody sits before a server to press the button.</summary>
    void ShowFailure()
    {
        if (World.Options.IsServer)
        {
            // If this attempt fails too, ShowFailure runs again, so a server keeps asking every
            // five seconds.
            CoroutineManager.DelayRealtime(c_ServerRetry, LoadEnvironment, this);
            return;
        }
        // A task wraps its failure in an AggregateException, so the real cause is the inner one.
        // It is null while the task runs or when it succeeded.
        var stranger = ServiceAddress.Own?.Exception?.InnerException as KnownServers.StrangerException;
        stranger?.Accept();
        // The most particular cause wins: another server first, then a full disk, which matters
        // only when the services run on this machine, then the general message.
        var (title, text) = stranger != null ? ("Boot.OtherServer.Title", "Boot.OtherServer")
            : ServiceAddress.IsLocal && IO.IsDiskFull ? ("FullDisk.Title", "FullDisk")
            : ("Common/NoConnection.Heading", "Boot.Failed");
        Say("Title", title);
        Say("PopUpText", text);
        Show(m_FailureScreen);

        void Say(string name, string id) => m_FailureScreen.Find(name)?.Get<Text>()?.Value = Localization.GetLocalizedText(id);
    }

    void Retry() => Hide(m_FailureScreen, LoadEnvironment);

    void Show(SceneObject screen)
    {
        m_GameName.SetActive(false);
        screen.SetActive(true);
        AnimActivator.PlayAnimations(screen, "");
    }

    /// <summary>
    /// The screen stays active until its mirrored animation has ended, and only then does the next
    /// step begin.
    /// </summary>
    void Hide(SceneObject screen, Action done) => AnimActivator.PlayAnimations(screen, "", mirrored: true, () =>
    {
        screen.SetActive(false);
        m_GameName.SetActive(true);
        done();
    });
}
