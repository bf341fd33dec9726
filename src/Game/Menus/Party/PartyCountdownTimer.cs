using PawBrawl.App.Timing;
using PawBrawl.Match.Stage;
using PawBrawl.Netplay;

namespace PawBrawl.Menus.Party;

/// <summary>
/// The time that a party has after a match to say who plays again. Back in the lobby it runs by itself and reminds the members each
/// second to look whether all are there.
/// </summary>
public sealed partial class PartyCountdownTimer : TQNetworker
{
    const float c_LimiterRate = 1, c_Step = 0.001f;

    /// <summary>Seconds by which its end may come early or late: lines and programs falter.</summary>
    const float c_Tolerance = 2;

    static PartyCountdownTimer? s_Instance;

    float m_DefaultWaitTime = 15;

    /// <summary>The same as <see cref="TimeRemaining"/>, but not rounded: a tick is no whole number of its steps.</summary>
    float m_Left;

    /// <summary>When this program saw it begin.</summary>
    double m_SeenSince;
    bool m_IsOver;

    TimeLimiter m_Limiter = null!;

    /// <summary>On every member's program.</summary>
    public static event Action? OnPartyCountdownTimerTick;

    [Networked(Step = c_Step, Default = nameof(m_DefaultWaitTime))] public partial float TimeRemaining { get; private set; }
    [Networked(Changed = nameof(OnBeganChanged))] public partial bool Began { get; private set; }
    [Networked(Changed = nameof(OnEndedChanged))] public partial bool Ended { get; private set; }

    [Rpc(ENetworkRole.All, ENetworkRole.StateAuthority)] public partial void RPC_Begin();

    /// <summary>Whole seconds in which the party still decides; none while nobody has said that he plays again.</summary>
    public static int? SecondsLeft => s_Instance.Live() is { InNetworkPipeline: true, Began: true, Ended: false } timer ? (int)MathF.Ceiling(MathF.Max(timer.TimeRemaining, 0)) : null;

    /// <summary>The party's time is over, on this program's clock too.</summary>
    internal static bool IsTimeUp => s_Instance.Live() is { m_IsOver: true };
    internal static bool IsThere => s_Instance.Live() is { InNetworkPipeline: true };

    /// <summary>For the whole party, by any member who wants to play again.</summary>
    public static void BeginCountdown()
    {
        if (!IsThere)
        {
            TQLog.Error("Cannot start countdown, timer instance is null!");
            return;
        }
        TQLog.Info("Starting party countdown...");
        s_Instance!.RPC_Begin();
    }

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        m_Limiter = new TimeLimiter(Tick, c_LimiterRate);
        if (!IsThere) s_Instance = this;
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        if (s_Instance != this) Despawn();
        else if (FusionPartyManager.Instance.Live() is { IsAfterMatch: false }) Began = true;
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        if (ReferenceEquals(s_Instance, this)) s_Instance = null;
    }

    protected override void UpdateNetworkCommon()
    {
        base.UpdateNetworkCommon();
        if (s_Instance == this && Began && !Ended && FusionPartyManager.Instance.Live() is { IsAfterMatch: false }) m_Limiter.TryAction();
    }

    protected override void UpdateNetworkRemote()
    {
        base.UpdateNetworkRemote();
        if (!Began || Ended) return;
        if (MathF.Abs(m_Left - TimeRemaining) > c_Step) m_Left = TimeRemaining;
        TimeRemaining = m_Left -= Runner!.DeltaTime;
        if (m_Left < 0) Ended = true;
    }

    void ReceiveBegin() => Began = true;

    void OnBeganChanged()
    {
        TQLog.Info($"{nameof(Began)} changed to {Began}");
        m_SeenSince = World.Clock.RealTime;
        if (Began) EndAfter(m_DefaultWaitTime + c_Tolerance);
    }

    void OnEndedChanged()
    {
        TQLog.Info($"{nameof(Ended)} changed to {Ended}");
        if (Ended) EndAfter(m_DefaultWaitTime - c_Tolerance);
    }

    /// <summary>Ends the countdown on this program, by its own clock: the member who keeps the countdown for all can neither cut it short nor let it go on for ever.</summary>
    /// <param name="seconds">Since this program saw it begin.</param>
    void EndAfter(float seconds) => CoroutineManager.DelayRealtime(Math.Max(0, (float)(m_SeenSince + seconds - World.Clock.RealTime)), () =>
    {
        if (m_IsOver || this == null || s_Instance != this || !InNetworkPipeline) return;
        m_IsOver = true;
        Tick();
    });

    static void Tick()
    {
        TQLog.Log("Party", "Invoking OnPartyCountdownTimerTick event!");
        OnPartyCountdownTimerTick?.Invoke();
    }
}
