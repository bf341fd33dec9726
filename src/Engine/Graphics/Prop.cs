using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Graphics;

/// <summary>A thing of the scenery: &lt;Prop model="Common/Scenery/Rock1" pos="3,0,2"/&gt; stands for an object of its own.</summary>
[OwnObject]
public sealed class Prop : MeshRenderer
{
    public Prop() => Role = EMeshRole.Scenery;
}
