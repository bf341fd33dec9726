using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Services.Input;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>
/// Cards without a pointer: 1 to 4 or the pad's shoulders pick one up, arrows or stick carry it, Space or A throws it,
/// X puts it into the gauge, and Escape or B back. Without a card C or Y draws new ones, and U or X switches the ultimate.
/// </summary>
public sealed class HandKeys : TQBehaviour
{
    /// <summary>Heights of the screen in a second.</summary>
    const float c_Speed = 0.75f;

    const float c_Ahead = 2.6f;

    PlayerBuddyCardsUI m_Hand = null!;
    Button? m_Flee;
    int m_Last = -1;

    /// <summary>By keys or by the mouse: either can put it down.</summary>
    BuddyCardUI? Held => m_Hand.Cards.FirstOrDefault(static card => card.IsHeld);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Hand = Get<PlayerBuddyCardsUI>()!;
        m_Flee = Object.GetAbove<BattleGameUI>()?.Object.Find("FleeButton")?.Get<Button>();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (World.Loop.TryGet<InputDevices>() is not { } keys || GamepadController.Locked) return;
        // Something lies over the battle: a question, or its end.
        if (BattlePlayState.ActiveInstance is { IsTopStateInHierarchy: false })
        {
            PutBack();
            return;
        }
        PickUp(keys);
        var held = Held;
        if (m_Flee != null) m_Flee.LeadsBack = held == null;
        if (held == null)
        {
            if (keys.WentDown(EKey.C) || Pad(EGamepadButton.Y)) m_Hand.ChangeCards();
            if (keys.WentDown(EKey.U) || Pad(EGamepadButton.X)) UI.Live()?.UltimateUI.Live()?.Switch();
            return;
        }
        var stick = keys.LeftStick;
        var at = Vector2.Clamp(held.HeldAt + stick * c_Speed * Screen.Y * World.Clock.RealDelta, Vector2.Zero, Screen);
        if (stick != Vector2.Zero) held.Carry(at);
        if (keys.WentDown(EKey.Space) || Pad(EGamepadButton.A)) held.LetGo(at);
        else if (keys.WentDown(EKey.X) || Pad(EGamepadButton.X)) held.LetGo(Gauge);
        else if (keys.WentDown(EKey.Escape) || Pad(EGamepadButton.B)) PutBack();
    }

    static Vector2 Screen => UserInterface.Current!.ScreenSize;

    static BattleGameUI? UI => BattleManager.Instance.BattleUI;
    static Vector2 Gauge => UI.Live()?.ReplenishGaugeUI.Live()?.Get<Area>() is { } area ? area.WorldRect().Center : Vector2.Zero;

    static bool Pad(EGamepadButton button) => GamepadController.GetButtonDown(button);

    void PickUp(InputDevices keys)
    {
        int wanted = -1;
        for (int i = 0; i < m_Hand.Cards.Count; i++)
            if (keys.WentDown(EKey.Alpha1 + i)) wanted = i;
        if (Pad(EGamepadButton.R)) wanted = Next(1);
        if (Pad(EGamepadButton.L)) wanted = Next(-1);
        if (wanted < 0 || !m_Hand.Cards[wanted].Object.ActiveInHierarchy) return;
        // The next card goes where the last one was held.
        var at = Held.Live()?.HeldAt ?? Start;
        PutBack();
        m_Last = wanted;
        m_Hand.Cards[wanted].PickUp(at);
    }

    void PutBack()
    {
        if (Held is { } held) held.LetGo(held.HeldAt, isPlayed: false);
    }

    /// <summary>In front of the own part of the field, where the hand does not cover it.</summary>
    static Vector2 Start => Field.DeployableAreaManager.Instance.GetMatchingDeployableArea(Teams.ETeamIndex.Team1) is { } area && CameraManager.Camera is { } camera
        ? camera.WorldToScreen(area.Object.Position + area.Object.Forward * c_Ahead).XY() : Screen / 2;

    int Next(int step)
    {
        // With no card chosen yet, forwards leads to the first card and backwards to the last.
        for (int i = 1, at = m_Last < 0 && step < 0 ? 0 : m_Last; i <= m_Hand.Cards.Count; i++)
        {
            at = (at + step + m_Hand.Cards.Count) % m_Hand.Cards.Count;
            if (m_Hand.Cards[at].Object.ActiveInHierarchy) return at;
        }
        return -1;
    }
}
