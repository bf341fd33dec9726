namespace PawBrawl.Match.Hud.Displays;

/// <summary>An icon that looks again after some real time.</summary>
public abstract class StatusIconUI : TQBehaviour
{
    [Setting] float m_UpdateStatusIconsEveryXSeconds = 1;
    double m_Next;

    protected abstract void OnUpdateStatusIcons();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        m_Next = 0;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (World.Clock.RealTime < m_Next) return;
        m_Next = World.Clock.RealTime + m_UpdateStatusIconsEveryXSeconds;
        OnUpdateStatusIcons();
    }
}
