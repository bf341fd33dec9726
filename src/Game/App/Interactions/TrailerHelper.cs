using PawBrawl.App.Boot;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Interactions;

/// <summary>For films of the game, where cheats are allowed: U and F hide the whole interface, U and M only the menus.</summary>
public sealed class TrailerHelper : TQBehaviour
{
    const string c_Menu = "Menu";

    public static bool HideMenu { get; private set; }
    public static event Action<bool>? OnHideMenu;

    public static void SwitchVisibilityAllUIs()
    {
        foreach (var canvas in AllCanvases()) canvas.SetActive(!canvas.Active);
    }

    public static void SwitchVisibilityMenuUI()
    {
        HideMenu = !HideMenu;
        foreach (var menu in AllCanvases().SelectMany(c => c.Descendants()).Where(o => o.Name == c_Menu).ToArray()) menu.SetActive(!HideMenu);
        OnHideMenu?.Invoke(HideMenu);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (World.Loop.TryGet<InputDevices>() is not { } keys || !keys.IsHeld(EKey.U) || !Main.CanCheatGame()) return;
        if (keys.WentDown(EKey.F)) SwitchVisibilityAllUIs();
        if (keys.WentDown(EKey.M)) SwitchVisibilityMenuUI();
    }

    static SceneObject[] AllCanvases() =>
        [.. World.Scenes.Roots().SelectMany(r => r.GetAll<Canvas>(includeInactive: true)).Where(c => c.IsRoot).Select(c => c.Object)];
}
