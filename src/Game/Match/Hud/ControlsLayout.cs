using PawBrawl.Engine.Interface;
using PawBrawl.Match.Control;
using PawBrawl.Match.Hud.Buddies;
using PawBrawl.Match.Hud.Devices;

namespace PawBrawl.Match.Hud;

/// <summary>Puts the controls where the player's device wants them: around the right thumb, or in a row with the keys' names. The places are those of two templates.</summary>
sealed class ControlsLayout(SceneObject controls)
{
    const string c_Folder = "Game/Hud/";

    static readonly string[] s_Placed = ["PB_VariableJoystick", "HandRight", "Buddy1", "Buddy2", "Buddy3", "Button1", "Button2", "Button3", "UltimateSlot", "VoduzUltimateActionBtn", "VoduzActionBtns", "MainBtn"];
    static readonly (string Control, string Key, string Pad)[] s_Names =
        [("Buddy1", "1", "X"), ("Buddy2", "2", "Y"), ("Buddy3", "3", "B"), ("VoduzUltimateActionBtn", "Q", "R"), ("MainBtn", "E", "A"), ("OpenButton", "T", "L2"), ("SettingsButton", "Esc", "Start")];

    public void Use(EControlDevice device)
    {
        if (AssetLoader.LoadAsset<SceneObject>(EBundle.UI, c_Folder + (device == EControlDevice.Touch ? "Touch" : "Desk")) is not { } places) return;
        foreach (string name in s_Placed)
            if (places.Find(name) is { } place && controls.Find(name) is { } control) Put(control, place);
        controls.Find("PB_VariableJoystick")?.SetActive(device == EControlDevice.Touch && PlayerControls.MayMove);
        var screen = PawBrawlGameUI.Instance != null ? PawBrawlGameUI.Instance.Object : controls;
        foreach (var (name, key, pad) in s_Names) NameKey(screen.Find(name), places.Find(name), device, key, pad);
    }

    static void NameKey(SceneObject? control, SceneObject? place, EControlDevice device, string key, string pad)
    {
        if (control.Live()?.Find("Key") is not { } cap) return;
        if (place.Live()?.Find("Key") is { } capPlace) Put(cap, capPlace);
        KeyNames.Show(cap, device, key, pad);
    }

    static void Put(SceneObject control, SceneObject place)
    {
        if (control.Get<Area>() is not { } area || place.Get<Area>() is not { } from) return;
        (area.AnchorMin, area.AnchorMax, area.Pivot) = (from.AnchorMin, from.AnchorMax, from.Pivot);
        area.SizeDelta = from.SizeDelta;
        area.AnchoredPosition = from.AnchoredPosition;
        // Buttons of buddies grow and shrink by themselves.
        if (control.Get<BuddyInvokerUI>() == null) control.LocalScale = place.LocalScale;
    }
}
