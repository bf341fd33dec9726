namespace PawBrawl.Services.Input;

/// <summary>Holds the pads and the way in which they move through menus, and lives for the whole run.</summary>
public sealed class InputManager : TQBehaviour
{
    static InputManager? s_Instance;

    /// <summary>Made on first use.</summary>
    public static InputManager Instance
    {
        get
        {
            if (s_Instance != null) return s_Instance;
            s_Instance = new SceneObject(nameof(InputManager)).Add<InputManager>();
            World.Scenes.Keep(s_Instance.Object);
            return s_Instance;
        }
    }

    protected override void OnCreate()
    {
        if (s_Instance != null)
        {
            Object.DestroyNow();
            return;
        }
        base.OnCreate();
        ComponentContainer.AddTQComponent<GamepadController>();
        ComponentContainer.AddTQComponent<GamepadNavigator>();
    }
}
