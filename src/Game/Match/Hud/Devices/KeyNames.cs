using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Hud.Devices;

/// <summary>Buttons on the screen wear the name of the key that does the same.</summary>
static class KeyNames
{
    /// <param name="key">By its place on an English keyboard; shown as it is on the player's.</param>
    /// <param name="cap">Made from the template "KeyCap"; hidden while the screen is touched.</param>
    public static void Show(SceneObject? cap, EControlDevice device, string key, string button)
    {
        if (cap == null) return;
        bool isPad = device == EControlDevice.Pad;
        cap.SetActive(device != EControlDevice.Touch);
        if (cap.Get<Image>() is { } face) face.Style = isPad ? "pad-cap" : "key-cap";
        if (cap.GetBelow<Text>(includeInactive: true) is { } text) (text.Value, text.Role) = isPad ? (button, "white") : (OfPlayer(key), "");
    }

    static string OfPlayer(string key) =>
        key is [>= 'A' and <= 'Z' and var letter] && World.Loop.TryGet<InputDevices>() is { } devices ? devices.LetterOn(EKey.A + (letter - 'A')) : key;
}
