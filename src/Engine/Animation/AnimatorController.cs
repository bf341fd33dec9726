using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Animation;

/// <summary>
/// The rules by which an animator moves from state to state, shared by all who use them. Upper layers replace the lower
/// ones in what their current clip moves; a state without a clip leaves everything to the layers below.
/// </summary>
public sealed class AnimatorController : DataAsset
{
    ControllerPlan? m_Plan;

    public List<ControllerLayer> Layers { get; set; } = [];

    /// <summary>Made at the first use; the lists stay as they are from then on.</summary>
    internal ControllerPlan Plan => m_Plan ??= new ControllerPlan(this);

    protected internal override void OnLoaded() => m_Plan = new ControllerPlan(this);
}

/// <summary>States of which one is current at a time, at first the first.</summary>
[Settings]
public sealed class ControllerLayer
{
    public string Name { get; set; } = "";
    public List<ControllerState> States { get; set; } = [];

    /// <summary>
    /// The first one that is open is taken. One from every state keeps its state as long as it holds, so what stands above
    /// comes first: knocked out before stunned before running.
    /// </summary>
    public List<ControllerTransition> Transitions { get; set; } = [];
}

[Settings]
public sealed class ControllerState
{
    public string Name { get; set; } = "";

    /// <summary>Played from the animator's clips. Without one the state counts as played through from its beginning.</summary>
    public string Clip { get; set; } = "";

    /// <summary>Numbers, with spaces between, whose product is the clip's speed: "Speed AnimSpeed".</summary>
    public string Pace { get; set; } = "";
}

/// <summary>A way from some states to another. It is taken once everything that is given here holds.</summary>
[Settings]
public sealed class ControllerTransition
{
    /// <summary>States with spaces between; none for every state.</summary>
    public string From { get; set; } = "";

    public string To { get; set; } = "";

    /// <summary>A trigger that must be set; taking this way uses it up. Only so can a state be entered anew from itself.</summary>
    public string On { get; set; } = "";

    /// <summary>What must hold, with spaces between: "Swim" or "!Swim" for a bool, "Speed>0.1" or "!Speed>0.1" for a number.</summary>
    public string When { get; set; } = "";

    /// <summary>How often the clip must have run: 1 is its end, 0.9 shortly before. 0 does not wait.</summary>
    public float After { get; set; }

    /// <summary>Seconds in which the old pose gives way to the new one.</summary>
    public float Fade { get; set; } = 0.12f;
}
