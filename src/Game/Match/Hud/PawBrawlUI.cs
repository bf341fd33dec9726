using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Control;

namespace PawBrawl.Match.Hud;

/// <summary>The player's controls. They work while their part "Inputs" is switched on.</summary>
public sealed class PawBrawlUI : TQBehaviour
{
    SceneObject m_Inputs = null!;

    public static PawBrawlUI? Instance { get; private set; }

    public new bool Enabled => m_Inputs.Active;
    public SceneObject InputsContainer => m_Inputs;

    public void SetEnableUI(bool enable)
    {
        m_Inputs.SetActive(enable);
        if (!enable) PlayerControls.Move = Vector2.Zero;
    }

    public void Hide() => Object.SetActive(false);

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        FindGameObject(out m_Inputs, "Inputs");
        var controls = m_Inputs.Add<DeviceControls>();
        m_Inputs.Add<BuddyKeys>();
        m_Inputs.Add<UltimateKey>();
        if (FindComponent<ScreenStick>(out var stick, "Joystick")) stick.Controls = controls;
        if (FindComponent<Button>(out var attack, "Attack")) attack.Clicked += PlayerControls.Attack;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }
}
