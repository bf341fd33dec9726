using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.UI.Controls;

/// <summary>Comes in, stays for its time, goes out and is gone.</summary>
public sealed class MenuNotification : TQBehaviour
{
    const string c_Animation = "PlayNotification";

    public string Text { get; set; } = "";

    /// <summary>Seconds.</summary>
    public float LifeTime { get; set; }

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
        if (this == null) return;
        var timer = ComponentContainer.AddTQComponent<TQTimer>();
        timer.OnEnd = Leave;
        timer.StartTimer(LifeTime);
    }

    void Leave()
    {
        if (this) AnimActivator.PlayAnimations(Object, c_Animation, mirrored: true, Object.Destroy);
    }
}
