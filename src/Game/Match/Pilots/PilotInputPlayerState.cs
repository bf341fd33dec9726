using System.Numerics;
using PawBrawl.App.Timing;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Pilots;

/// <summary>The player at this program: his stick goes along with every tick, his buttons as calls to the host.</summary>
public sealed class PilotInputPlayerState(VoduzNetworker voduzControlled, PBVoduzController? voduzController) : PilotState(EPBControllerPilot.InputPlayer, voduzControlled, voduzController)
{
    const double c_DisconnectedFromInputHangThreshold = 5;

    /// <summary>The host forgets an aim after a moment, so it is told again.</summary>
    const float c_TellEvery = 0.1f, c_TurnToTell = 0.05f;

    /// <summary>Seconds for which a press that came too early is remembered.</summary>
    const double c_Remembers = 0.25;

    readonly AttackPrediction m_Prediction = new(voduzControlled);
    NetworkRunner? m_Runner;
    double m_LastCheckForInput, m_NextAttack, m_WantedUntil;
    Vector2 m_Aim;

    public override void Enter()
    {
        base.Enter();
        m_Runner = VoduzControlled.Runner;
        if (m_Runner != null) m_Runner.InputWanted += GiveInput;
        PlayerControls.OnAttack += WantAttack;
        PlayerControls.OnTargeting += Aim;
        PlayerControls.OnReleaseTarget += ReleaseAim;
        PlayerControls.OnTapTarget += Tap;
        PlayerControls.OnBuddy += VoduzControlled.RPC_BuddyInvokerInput;
        PlayerControls.OnUltimate += LaunchUltimate;
        VoduzControlled.OnActionRollback += TryAgain;
    }

    public override void Exit()
    {
        base.Exit();
        if (m_Runner != null) m_Runner.InputWanted -= GiveInput;
        PlayerControls.OnAttack -= WantAttack;
        PlayerControls.OnTargeting -= Aim;
        PlayerControls.OnReleaseTarget -= ReleaseAim;
        PlayerControls.OnTapTarget -= Tap;
        PlayerControls.OnBuddy -= VoduzControlled.RPC_BuddyInvokerInput;
        PlayerControls.OnUltimate -= LaunchUltimate;
        VoduzControlled.OnActionRollback -= TryAgain;
        TimeLimiter.Clear(this);
    }

    /// <summary>Ticks that no longer ask mean that the connection hangs.</summary>
    public override void Update()
    {
        base.Update();
        if (PlayerControls.HoldsAttack || World.Clock.SinceSceneLoad < m_WantedUntil) Attack();
        if (m_LastCheckForInput == 0 || World.Clock.RealTime - m_LastCheckForInput <= c_DisconnectedFromInputHangThreshold) return;
        m_LastCheckForInput = 0;
        TQLog.Error($"Lost network input for {c_DisconnectedFromInputHangThreshold} seconds!");
        if (m_Runner != null) m_Runner.Shutdown(destroyObject: false);
    }

    void GiveInput(NetworkRunner runner, InputSink sink)
    {
        m_LastCheckForInput = World.Clock.RealTime;
        // Ticks ask until the avatar itself is gone, a little longer than it can answer.
        bool canMove = VoduzControlled.Network is { IsSpawned: true } && !VoduzControlled.IsImmobile;
        sink.Set(new PawBrawlInputs(canMove ? PlayerControls.Move : Vector2.Zero));
    }

    /// <summary>At once if it can be, or as soon as it can.</summary>
    void WantAttack()
    {
        m_WantedUntil = World.Clock.SinceSceneLoad + c_Remembers;
        Attack();
    }

    void TryAgain(EButtonInput button, EVoduzActionInput action)
    {
        m_Prediction.TakeBack();
        m_NextAttack = 0;
    }

    void Attack()
    {
        if (VoduzControlled.Killed || VoduzControlled.IsUnderSkillControl || VoduzControlled.GetSSAttack() is not { } attack) return;
        double now = World.Clock.SinceSceneLoad;
        if (now < m_NextAttack) return;
        m_WantedUntil = 0;
        float rest = 1 / VoduzControlled.UnitProperties.GetProperty(EUnitProperty.AttackRate, attack.AttackRate);
        m_NextAttack = now + rest;
        VoduzControlled.RPC_VoduzActionInput(EButtonInput.Main, EVoduzActionInput.Attack);
        PlayerControls.TellAttacked(rest);
        m_Prediction.Attack(m_Aim != Vector2.Zero ? m_Aim : null);
    }

    void Aim(Vector2 direction)
    {
        bool turned = Vector2.Distance(direction, m_Aim) > c_TurnToTell;
        m_Aim = direction;
        if (turned || TimeLimiter.IsNotLimited(c_TellEvery, this)) VoduzControlled.RPC_VoduzActionInputTargeting(direction);
    }

    void ReleaseAim()
    {
        m_Aim = Vector2.Zero;
        VoduzControlled.RPC_VoduzActionInputReleaseTarget();
    }

    void LaunchUltimate(Vector3? gesture)
    {
        if (gesture is not { } aimed) VoduzControlled.RPC_VoduzActionInput(EButtonInput.Ultimate, EVoduzActionInput.Ultimate);
        else if (SkillSystemManager.GetSSSpell(VoduzControlled.Ultimate) is { UltimateUI.Mode: EUltimateUI.DragAndDrop }) VoduzControlled.RPC_InputUltimateDrop(aimed);
        else VoduzControlled.RPC_InputUltimateDirection(aimed);
    }

    void Tap(EntityNetworker entity) => VoduzControlled.RPC_InputTapTarget(entity.UID);
}
