using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>The avatar's action buttons, one for each of its places below this object: "MainBtn" and the like. Calls for a place without one do nothing.</summary>
public sealed class VoduzAction : TQBehaviour
{
    readonly Dictionary<EButtonInput, ActionCooldownButton> m_CDBtnsDictonnary = [];

    /// <summary>Whom he aimed at stays the target after the button is let go.</summary>
    public static bool ModeLockTargetOnRelease { get; set; } = true;

    public event Action<Vector2>? OnHoldTargeting;
    public event Action? OnHoldStop, OnReleaseTarget;

    public void AddActionEvent(EButtonInput button, EVoduzActionInput action, Action<EButtonInput, EVoduzActionInput> callback) => Of(button).Live()?.AddOnClick(action, () => callback(button, action));
    public void SetActiveButton(EButtonInput button, EVoduzActionInput action) => Of(button).Live()?.SetActive(action);
    public void SetIcon(EButtonInput button, EVoduzActionInput action, Sprite? sprite) => Of(button).Live()?.SetIcon(action, sprite);
    public void SetCooldown(EButtonInput button, EVoduzActionInput action, float seconds) => Of(button).Live()?.SetCooldown(action, seconds);
    public void StartCooldown(EButtonInput button, EVoduzActionInput action) => Of(button).Live()?.StartCooldown(action);
    public void ResetMinCooldown(EButtonInput button, EVoduzActionInput action) => Of(button).Live()?.ResetMinCooldown(action);
    public void Block(EButtonInput button, bool isBlock) => Of(button).Live()?.Block(isBlock);

    public void SetInteractable(bool isInteractable)
    {
        foreach (var button in m_CDBtnsDictonnary.Values) button.Lock(!isInteractable);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        for (var place = EButtonInput.Main; place < EButtonInput.Count; place++)
        {
            if (!FindComponent<ActionCooldownButton>(out var button, $"{place}Btn", logError: false)) continue;
            m_CDBtnsDictonnary.Add(place, button);
            button.OnHold += OnHoldInput;
            button.OnHoldStop += OnHoldStopInput;
        }
    }

    ActionCooldownButton? Of(EButtonInput place) => m_CDBtnsDictonnary.GetValueOrDefault(place);

    void OnHoldInput(Vector2 direction) => OnHoldTargeting?.Invoke(direction);

    void OnHoldStopInput()
    {
        OnHoldStop?.Invoke();
        if (!ModeLockTargetOnRelease) OnReleaseTarget?.Invoke();
    }
}
