using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Graphics;

/// <summary>
/// A coloured edge over the whole picture, called like its object, shown while enabled. Its material says how:
/// "_Color", "_Intensity" from 0 to 1 and "_Size", the share of the picture that it reaches in.
/// </summary>
[OwnObject]
public sealed class ScreenPass : Component
{
    public Material? Material { get; set; }

    protected override void OnEnabled() => Visuals.Current.ScreenPasses.Add(this);
    protected override void OnDisabled() => Visuals.Current.ScreenPasses.Remove(this);
}
