using System.Collections;
using PawBrawl.App.Boot;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Input;
using PawBrawl.Services.Platform;
using PawBrawl.Services.Screens;

namespace PawBrawl.Modes.Overworld.Ship;

/// <summary>
/// Where the player is on the earth, in degrees: where his device is, and how far he has flown from there. Without a device that
/// tells, he goes on where he was last.
/// </summary>
public sealed class GpsController : TQObject
{
    const float c_InitializeTimeout = 20;
    const string c_Notice = "PawBrawl/Common/InfoBluePopup";

    double m_LastLatitude, m_LastLongitude;
    Routine? m_GPSCoroutine;

    /// <summary>Gets latitude and longitude, with what was flown.</summary>
    public event Action<double, double>? OnGPSChanged;

    /// <summary>The next position has nothing to do with the last one.</summary>
    public event Action? OnGPSTeleport;

    /// <summary>The device has told its place.</summary>
    public static bool HasLocationService { get; private set; }

    /// <summary>What the player has flown.</summary>
    public static (double Latitude, double Longitude) GpsOffset { get; private set; }

    /// <summary>The device may move as it likes: the player stays.</summary>
    public static bool DisableGps { get; set; }

    public static bool IsRunning => DeviceLocation.Status == ELocationStatus.Running;

    /// <summary>Where somebody begins whose place nobody knows.</summary>
    public (double Latitude, double Longitude) FirstPlace { get; init; }

    public double LastLatitude => m_LastLatitude + GpsOffset.Latitude;
    public double LastLongitude => m_LastLongitude + GpsOffset.Longitude;

    public override void Initialize()
    {
        base.Initialize();
        HasLocationService = false;
        StartGps();
    }

    /// <summary>Asks for the permission to know the place, then finds out who tells it.</summary>
    public void StartGps() => AskForGPSPermission(() =>
    {
        OnGPSTeleport?.Invoke();
        HasLocationService = false;
        if (DeviceLocation.IsEnabled) m_GPSCoroutine = CoroutineManager.StartCoroutine(StartLocationService());
        else NoLocationService();
    });

    public override void Update()
    {
        base.Update();
        if (Main.CanCheatGame() && World.Get<InputDevices>().WentDown(EKey.G)) MainSave.FreezeGPS = !MainSave.FreezeGPS;
        // A service that has told nothing yet knows no place: zero is one, far out at sea.
        if (!IsRunning || DisableGps || MainSave.FreezeGPS || DeviceLocation.LastReading is not { } reading || reading == (m_LastLatitude, m_LastLongitude)) return;
        MainSave.GPS = reading;
        (m_LastLatitude, m_LastLongitude) = reading;
        Announce();
    }

    public override void Shutdown()
    {
        if (DeviceLocation.Status != ELocationStatus.Stopped) DeviceLocation.Stop();
        // A place of 0, 0 means that none was told yet, so the last one stays saved.
        if (!HasLocationService && (m_LastLatitude, m_LastLongitude) != default) (MainSave.GPS, GpsOffset) = ((LastLatitude, Math.IEEERemainder(LastLongitude, 360)), default);
        base.Shutdown();
    }

    /// <summary>Puts the player exactly there, whatever he has flown, until his device moves.</summary>
    public void ForceGPSLocalisation(double latitude, double longitude)
    {
        CoroutineManager.StopCoroutine(m_GPSCoroutine);
        m_GPSCoroutine = null;
        (m_LastLatitude, m_LastLongitude, GpsOffset) = (latitude, longitude, default);
        OnGPSTeleport?.Invoke();
        Announce();
    }

    /// <summary>Moves the player by some degrees.</summary>
    public void AddGPSOffset((double Latitude, double Longitude) offset)
    {
        GpsOffset = (GpsOffset.Latitude + offset.Latitude, GpsOffset.Longitude + offset.Longitude);
        Announce();
    }

    void Announce() => OnGPSChanged?.Invoke(LastLatitude, LastLongitude);

    static void AskForGPSPermission(Action done)
    {
        if (DeviceLocation.Permission == EPermission.Granted) done();
        else Main.PopUpInfo(Localization.GetLocalizedText("GpsPermissionContent"), title: Localization.GetLocalizedText("GpsPermissionTitle"), popupVariant: c_Notice, onExitPopup: () =>
        {
            if (DeviceLocation.Permission == EPermission.Denied) AskForGPSPermission(done);
            else done();
        });
    }

    IEnumerator StartLocationService()
    {
        DeviceLocation.Start();
        for (float left = c_InitializeTimeout; DeviceLocation.Status == ELocationStatus.Initializing && left > 0; left--) yield return Wait.Seconds(1);
        m_GPSCoroutine = null;
        if (!IsRunning)
        {
            NoLocationService();
            yield break;
        }
        HasLocationService = true;
        (m_LastLatitude, m_LastLongitude) = DeviceLocation.LastReading!.Value;
        Announce();
    }

    void NoLocationService()
    {
        (m_LastLatitude, m_LastLongitude) = MainSave.GPS;
        if ((m_LastLatitude, m_LastLongitude) == default)
        {
            // Told only the first time, as a place is saved from then on. The notice waits for the black to go, below which
            // it could not be pressed.
            (m_LastLatitude, m_LastLongitude) = FirstPlace;
            if (DeviceLocation.IsThere) CoroutineManager.DelayUntil(static () => !BlackFader.IsCovering, static () => Main.PopUpInfo(Localization.GetLocalizedText("GpsInactiveContent"), title: Localization.GetLocalizedText("GpsInactiveTitle"), popupVariant: c_Notice));
        }
        Announce();
    }
}
