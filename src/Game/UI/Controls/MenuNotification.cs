using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.UI.Controls;

/// <summary>Comes in, stays for its time, goes out and is gone.</summary>
public sealed class MenuNotification : TQBehaviour
{
    const string c_Animation = "PlayNotification";

    /// <summary>How far one reads in a second, in any script.</summary>
    const float c_ReadWidth = 160;

    public string Text { get; set; } = "";

    /// <summary>Seconds, or more if it takes longer to read; infinite for one that stays until somebody calls <see cref="Leave"/>.</summary>
    public float LifeTime { get; set; }

    public void Leave()
    {
        if (this) AnimActivator.PlayAnimations(Object, c_Animation, mirrored: true, Object.Destroy);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (FindComponent<Engine.Interface.Text>(out var words, "Text")) words.Value = Text;
        // The animation starts above its final place, which the layout must have settled.
        Object.Parent.Live()?.Get<Area>()?.LayoutNow();
        AnimActivator.PlayAnimations(Object, c_Animation, onEndAnimation: Stay);
    }

    void Stay()
    {
        if (this == null || float.IsInfinity(LifeTime)) return;
        var timer = ComponentContainer.AddTQComponent<TQTimer>();
        timer.OnEnd = Leave;
        timer.StartTimer(MathF.Max(LifeTime, (Get<Area>()?.Rect.Width ?? 0) / c_ReadWidth));
    }
}
