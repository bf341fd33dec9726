namespace PawBrawl.Framework.Objects;

/// <summary>
/// Counts game time upward while it is active, from its attachment on. Waits for its first user; <c>TimeCounter</c> counts for
/// a scene.
/// </summary>
public class TQTimeCounter : TQObject
{
    public float StartTime { get; private set; }
    public float CurrentTime { get; private set; }

    public Action<float>? SetValue { get; set; }
    public Action<float>? OnEnd { get; set; }

    public void StartCounter(float startTime = 0)
    {
        TQActive = true;
        StartTime = CurrentTime = startTime;
    }

    public void StopCounter()
    {
        TQActive = false;
        OnEnd?.Invoke(CurrentTime);
    }

    public override void Update()
    {
        base.Update();
        CurrentTime += World.Clock.Delta;
        SetValue?.Invoke(CurrentTime);
    }
}
