using PawBrawl.App.Timing;

namespace PawBrawl.Match.Seats;

/// <summary>Whoever has a seat and is dressed waits here until the waiting room can show him.</summary>
public sealed class WaitingRoomAvatarSpawnManager : TQBehaviour
{
    const float c_WaitingRoomSpawnCheckRate = 1;

    static readonly List<NetworkPlayerStatus> s_NetworkPlayerStatusesToSpawn = [];

    readonly TimeLimiter m_TimeLimiter;

    public WaitingRoomAvatarSpawnManager() => m_TimeLimiter = new(ProcessListOfAvatarToSpawn, c_WaitingRoomSpawnCheckRate);

    public static WaitingRoomAvatarSpawnManager? Instance { get; private set; }

    public static void AddAvatarToSpawn(NetworkPlayerStatus seat)
    {
        if (!s_NetworkPlayerStatusesToSpawn.Contains(seat)) s_NetworkPlayerStatusesToSpawn.Add(seat);
    }

    public static void ProcessListOfAvatarToSpawn() => s_NetworkPlayerStatusesToSpawn.RemoveAll(static seat => seat == null || seat.CreateAvatarRenderState());

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance == null) Instance = this;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        m_TimeLimiter.TryAction();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!ReferenceEquals(Instance, this)) return;
        Instance = null;
        s_NetworkPlayerStatusesToSpawn.Clear();
    }
}
