/*
 * Turns key presses into announced orientation changes. Each Update with the left shift held maps
 * a freshly pressed key to an orientation in Chosen, and ApplyOrientation passes a real change on
 * to Uninput.AnnounceOrientation.
 */
using PawBrawl.Engine.Input;

namespace PawBrawl.Services.Input;

/// <summary>
/// Lets a developer turn the device by shift and the arrow or page keys. Only those who listen for turns notice; what
/// <see cref="Uninput"/> reports stays.
/// </summary>
public sealed class DeviceOrientationFaker : TQObject
{
    /// <summary>
    /// Starts as Unknown, so the first announcement names Unknown as the old orientation.
    /// </summary>
    EDeviceOrientation m_CurrentOrientation;

    public bool DefaultIsLandscape { get; set; } = true;

    public override void Update()
    {
        base.Update();
        if (World.Loop.TryGet<InputDevices>() is { } keys && keys.IsHeld(EKey.LeftShift)) ApplyOrientation(Chosen(keys));
    }

    /// <summary>
    /// The first key in this order wins if several went down. With DefaultIsLandscape, left gives
    /// PortraitUpsideDown; without it, LandscapeLeft. Unknown means that no key was chosen.
    /// </summary>
    EDeviceOrientation Chosen(InputDevices keys) =>
        keys.WentDown(EKey.LeftArrow) ? DefaultIsLandscape ? EDeviceOrientation.PortraitUpsideDown : EDeviceOrientation.LandscapeLeft
        : keys.WentDown(EKey.RightArrow) ? DefaultIsLandscape ? EDeviceOrientation.Portrait : EDeviceOrientation.LandscapeRight
        : keys.WentDown(EKey.UpArrow) ? DefaultIsLandscape ? EDeviceOrientation.LandscapeRight : EDeviceOrientation.PortraitUpsideDown
        : keys.WentDown(EKey.DownArrow) ? DefaultIsLandscape ? EDeviceOrientation.LandscapeLeft : EDeviceOrientation.Portrait
        : keys.WentDown(EKey.PageUp) ? EDeviceOrientation.FaceUp
        : keys.WentDown(EKey.PageDown) ? EDeviceOrientation.FaceDown : EDeviceOrientation.Unknown;

    void ApplyOrientation(EDeviceOrientation orientation)
    {
        if (orientation == EDeviceOrientation.Unknown || orientation == m_CurrentOrientation) return;
        Uninput.AnnounceOrientation(m_CurrentOrientation, orientation);
        m_CurrentOrientation = orientation;
    }
}
