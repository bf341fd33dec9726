using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Bodies.Brains;

/// <summary>What makes a creature move by itself: a brain that decides, legs that go there, and eyes that look.</summary>
public sealed class IA : TQObject
{
    bool m_DisableAutoUpdate, m_Stoped;

    public ActionWorldObject AWObject { get; private set; } = null!;
    public Navigator Navigator { get; private set; } = null!;
    public IABrain Brain { get; private set; } = null!;
    public IAMove Move { get; private set; } = null!;
    public IALookAt LookAt { get; private set; } = null!;

    /// <summary>Where it patrols; none until it needs one.</summary>
    public NavigableTerritory? Territory { get; set; }

    public IA Init(ActionWorldObject awObject, Navigator navigator)
    {
        (AWObject, Navigator) = (awObject, navigator);
        Brain = AddTQComponent<IABrain>();
        Move = AddTQComponent<IAMove>().Init(navigator);
        LookAt = AddTQComponent<IALookAt>().Init(navigator);
        Brain.Init(navigator, this);
        return this;
    }

    public override void FixedUpdate()
    {
        base.FixedUpdate();
        if (!m_DisableAutoUpdate) FireUpdate(World.Clock.Delta);
    }

    /// <summary>One step, after the navigator's: what the brain's fighter pushes must not be overwritten.</summary>
    public void FireUpdate(float deltaTime)
    {
        if (m_Stoped) return;
        Brain.FireUpdate(deltaTime);
        Move.FireUpdate(deltaTime);
        LookAt.FireUpdate();
    }

    /// <summary>For good.</summary>
    public void Stop()
    {
        m_Stoped = true;
        Brain.Stop();
    }

    public void DisableTeleportation() => Move.DisableTeleportation();

    /// <summary>Its owner calls <see cref="FireUpdate"/> from now on.</summary>
    public void DisableAutoUpdate() => m_DisableAutoUpdate = true;
}
