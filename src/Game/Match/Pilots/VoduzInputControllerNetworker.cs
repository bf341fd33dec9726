using System.Numerics;
using PawBrawl.Match.Control;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Pilots;

/// <summary>
/// Moves an avatar. The host's move counts; the player's own program makes the same move at once and corrects it when they
/// drift apart; all others show the host's.
/// </summary>
[UpdateOrder(c_BeforeNavigators)]
public sealed partial class VoduzInputControllerNetworker : TQNetworker
{
    const int c_BeforeNavigators = -10;

    /// <summary>The part of its way to the right place that the player's own avatar makes up in a tick.</summary>
    const float c_MadeUp = 0.25f;

    /// <summary>Units. Whoever is farther away was put there, which he is told by a call.</summary>
    const float c_Journey = 6;

    /// <summary>Units in a tick, and ticks: whoever moved less for so long stands.</summary>
    const float c_Still = 0.005f;
    const int c_Rest = 20;

    readonly PredictionData m_PredictionData = new();

    /// <summary>From where the player sees his avatar to where it should be.</summary>
    Vector3 m_Behind;

    /// <summary>Where he stood in the last tick, here and on the host, and for how many ticks.</summary>
    (Vector3 Here, Vector3 There, int Ticks) m_Stands;
    VoduzNetworker m_VoduzNetworker = null!;

    [Networked(Blend = EBlend.Linear)] public partial Vector3 NetworkPosition { get; private set; }

    /// <summary>Degrees.</summary>
    [Networked(Step = 0.5f, Blend = EBlend.Angle)] public partial float NetworkAngle { get; private set; }
    [Networked] public partial bool IsKinematic { get; private set; }

    /// <summary>The tick in which the avatar stood there. It rises evenly, so it costs next to nothing.</summary>
    [Networked(Smooth = true, Changed = nameof(TakeServerTick))] private partial int ServerTick { get; set; }

    public Vector3 PlayerPosition { get => Object.Position; private set => Object.Position = value; }

    public float PlayerAngle
    {
        get => Object.Rotation.ToAngles().Y;
        private set => Object.Rotation = Angles.ToRotation(Object.Rotation.ToAngles() with { Y = value });
    }

    /// <summary>How often and how far the player's program had to be corrected.</summary>
    public int Corrections { get; private set; }
    public float LastCorrection { get; private set; }

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        m_VoduzNetworker = Get<VoduzNetworker>()!;
        if (!m_VoduzNetworker.IsValid("VoduzInputLagCompensation VoduzNetworker")) return;
        m_VoduzNetworker.OnTeleported += ForgetPrediction;
        Get<NetworkAnimator>()?.EnableInputLagCompensation();
    }

    protected override void LateSpawned()
    {
        base.LateSpawned();
        if (HasStateAuthority || HasInputAuthority || m_VoduzNetworker.Navigator is not { } navigator) return;
        navigator.DisableAutoUpdate();
        navigator.RigidBody.IsKinematic = true;
    }

    /// <summary>Before the navigators, so that the avatar answers in the same step.</summary>
    protected override void FixedUpdateCommon()
    {
        base.FixedUpdateCommon();
        if (!IsLateSpawned || IsDespawned || !HasStateAuthority && !HasInputAuthority || !m_VoduzNetworker.MayAct) return;
        // The host's skills may lead it. The player's own program lets go of the last direction.
        if (HasStateAuthority && m_VoduzNetworker.IsUnderSkillControl) return;
        var direction = GetInputDirection();
        m_VoduzNetworker.Navigator?.SetMoveControl(direction, false);
        if (HasStateAuthority && direction != Vector2.Zero) m_VoduzNetworker.Orders.FireMoveInput(direction);
    }

    protected override void UpdateNetworkRemote()
    {
        base.UpdateNetworkRemote();
        if (m_VoduzNetworker.IsStoped) return;
        NetworkPosition = PlayerPosition;
        NetworkAngle = PlayerAngle;
        IsKinematic = m_VoduzNetworker.Navigator?.RigidBody.IsKinematic ?? false;
        ServerTick = Runner!.Tick;
    }

    protected override void UpdateNetworkInput()
    {
        base.UpdateNetworkInput();
        if (HasStateAuthority) return;
        if (m_VoduzNetworker.Immobile > 0) PlayerAngle = NetworkAngle; // the host turned it to whom it strikes
        if (m_VoduzNetworker.IsUnderSkillControl || m_VoduzNetworker.Killed)
        {
            // Pushed, led or thrown by the host, whom nobody can foresee.
            m_PredictionData.Clear();
            m_Behind = NetworkPosition - PlayerPosition;
            if (m_Behind.Length() > c_Journey) m_Behind = Vector3.Zero;
        }
        else Correct(Runner!.Tick);
        var step = m_Behind * c_MadeUp;
        m_Behind -= step;
        PlayerPosition += step;
    }

    protected override void UpdateClone()
    {
        base.UpdateClone();
        if (HasInputAuthority) return;
        PlayerPosition = NetworkPosition;
        PlayerAngle = NetworkAngle;
    }

    /// <summary>It was put elsewhere: what was foreseen no longer counts.</summary>
    void ForgetPrediction()
    {
        m_PredictionData.Clear();
        m_Behind = Vector3.Zero;
    }

    void Correct(int tick)
    {
        var foreseen = PlayerPosition + m_Behind;
        m_PredictionData.AddClientTick(tick, foreseen);
        if (!m_PredictionData.CheckTickServerAdjustement(out var corrected))
        {
            ComeToRest();
            return;
        }
        Corrections++;
        LastCorrection = Vector3.Distance(corrected, foreseen);
        m_Behind = corrected - PlayerPosition;
        m_PredictionData.AddClientTick(tick, corrected);
    }

    /// <summary>A push goes a little otherwise on each program. What is too little for a correction is made up once he stands on both.</summary>
    void ComeToRest()
    {
        bool stands = Vector3.Distance(PlayerPosition, m_Stands.Here) < c_Still && Vector3.Distance(NetworkPosition, m_Stands.There) < c_Still;
        m_Stands = (PlayerPosition, NetworkPosition, stands ? m_Stands.Ticks + 1 : 0);
        if (m_Stands.Ticks >= c_Rest) m_Behind = NetworkPosition - PlayerPosition;
    }

    /// <summary>Nobody walks who must stand, whatever his stick says.</summary>
    Vector2 GetInputDirection()
    {
        if (m_VoduzNetworker.Killed || m_VoduzNetworker.IsImmobile || m_VoduzNetworker.IsUnderSkillControl) return Vector2.Zero;
        if (m_VoduzNetworker.ControllerPilot == EPBControllerPilot.InputBot) return m_VoduzNetworker.VoduzController?.MoveInput ?? Vector2.Zero;
        return GetInput(out PawBrawlInputs input) ? input.Direction : Vector2.Zero;
    }

    void TakeServerTick()
    {
        if (HasInputAuthority && !HasStateAuthority) m_PredictionData.AddServerTick(ServerTick, NetworkPosition);
    }
}
