using PawBrawl.Backend.Client;

namespace PawBrawl.Online.MetaGames;

/// <summary>The clock of the side games. Developers can let it run faster than the world's; what it has gained it keeps.</summary>
public sealed class MGDate : TQBehaviourManager<MGDate>
{
    float m_TimeSpeedFactor = 1;
    double m_AddedTime;

    static MGDate? Current => IsInstanciated ? Instance : null;

    public static DateTimeOffset Now => ServicesClock.Now.AddSeconds(Current.Live()?.m_AddedTime ?? 0);
    public static float DeltaTime => World.Clock.Delta * TimeSpeed;
    public static float TimeSpeed => Current.Live()?.m_TimeSpeedFactor ?? 1;

    /// <summary>Never slower than the world.</summary>
    public static void SetSpeedFactor(float speedFactor) => Instance.m_TimeSpeedFactor = Math.Max(speedFactor, 1);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        m_AddedTime += (m_TimeSpeedFactor - 1) * World.Clock.Delta;
    }
}
