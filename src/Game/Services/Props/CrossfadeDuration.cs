using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Props;

/// <summary>How long models take to pass from one detail to another, for all of them. Waits for its first user.</summary>
public sealed class CrossfadeDuration : Component
{
    const string c_Global = "_LodCrossFadeDuration";

    /// <summary>Seconds.</summary>
    [Setting] float m_Duration = 0;

    public void UpdateDuration() => Visuals.Current.Globals.SetFloat(c_Global, m_Duration);

    protected override void OnStart() => UpdateDuration();
}
