using PawBrawl.Engine.Animation;
using PawBrawl.Match.Stage;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Walking;

/// <summary>Shows on every peer how the host's animator moves a character.</summary>
public sealed partial class NetworkAnimator : TQNetworker
{
    const string c_Speed = "Speed";

    /// <summary>Seconds.</summary>
    const double c_HostAnswers = 0.8;

    readonly Dictionary<string, bool> m_Bools = [];

    [Setting] Animator? m_Animator;
    bool m_InputLagCompensation;
    (int Id, double Until) m_Predicted;

    /// <summary>How fast the character walks: the animator's number of that name.</summary>
    [Networked(Changed = nameof(RefreshStatSpeed))] public partial float Speed { get; private set; }

    /// <summary>How fast its clips play.</summary>
    [Networked(Changed = nameof(RefreshStatAnimationSpeed))] public partial float AnimationSpeed { get; private set; }

    public Animator? Animator => m_Animator;

    /// <summary>The player who controls the character sees its own changes at once and ignores the host's later echo.</summary>
    bool ShowsItself => m_InputLagCompensation && HasInputAuthority;

    public void EnableInputLagCompensation() => m_InputLagCompensation = true;

    public void SetSpeed(float speed)
    {
        if (HasStateAuthority) Speed = speed;
        if (ShowsItself) m_Animator.Live()?.SetNumber(c_Speed, speed);
    }

    public void SetAnimationSpeed(float speed)
    {
        if (HasStateAuthority) AnimationSpeed = speed;
        if (ShowsItself && Animator is { } animator) animator.Speed = speed;
    }

    /// <summary>This and the next three do nothing without state authority.</summary>
    public void SetTrigger(string name) => SetTrigger(Engine.Animation.Animator.Id(name));

    public void SetTrigger(int id)
    {
        if (HasStateAuthority) RPC_SetTrigger(id);
    }

    public void ResetTrigger(string name) => ResetTrigger(Engine.Animation.Animator.Id(name));

    public void ResetTrigger(int id)
    {
        if (HasStateAuthority) RPC_ResetTrigger(id);
    }

    /// <summary>What it is already is not told again: attacks set all of them.</summary>
    public void SetBool(string name, bool value)
    {
        if (!HasStateAuthority || m_Bools.TryGetValue(name, out bool was) && was == value) return;
        m_Bools[name] = value;
        RPC_SetBool(name, value);
    }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_SetTrigger(int id);
    void ReceiveSetTrigger(int id)
    {
        if (m_Predicted.Id == id && World.Clock.RealTime < m_Predicted.Until) m_Predicted = default;
        else m_Animator.Live()?.SetTrigger(id);
    }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_ResetTrigger(int id);
    void ReceiveResetTrigger(int id) => m_Animator.Live()?.ResetTrigger(id);

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_SetBool(string name, bool value);
    void ReceiveSetBool(string name, bool value) => m_Animator.Live()?.SetBool(name, value);

    /// <summary>The player's own program starts a movement before the host's word for it comes; that then changes nothing.</summary>
    /// <param name="pace">Of the whole animator while it lasts.</param>
    public void PredictTrigger(string name, float pace)
    {
        if (!ShowsItself || HasStateAuthority || m_Animator == null) return;
        int id = Engine.Animation.Animator.Id(name);
        m_Animator.SetTrigger(id);
        m_Animator.Speed = pace;
        m_Predicted = (id, World.Clock.RealTime + c_HostAnswers);
    }

    /// <summary>What the host has refused is over: who was stunned as he struck does not walk on at the pace of his blow.</summary>
    protected override void UpdateInput()
    {
        base.UpdateInput();
        if (m_Predicted.Id == 0 || World.Clock.RealTime < m_Predicted.Until) return;
        m_Predicted = default;
        if (Animator is { } animator) animator.Speed = 1;
    }

    protected override void UpdateNetworkRemote()
    {
        base.UpdateNetworkRemote();
        if (Animator is { } animator) Speed = animator.GetNumber(c_Speed);
    }

    void RefreshStatSpeed()
    {
        if (!HasStateAuthority && !ShowsItself) m_Animator.Live()?.SetNumber(c_Speed, Speed);
    }

    void RefreshStatAnimationSpeed()
    {
        if (!HasStateAuthority && !ShowsItself && Animator is { } animator) animator.Speed = AnimationSpeed;
    }
}
