namespace PawBrawl.Engine;

/// <summary>
/// A service that takes part in every frame: devices, network, physics, interface, drawing. Steps are called in the
/// order listed; systems in the order in which they were added.
/// </summary>
public abstract class LoopSystem
{
    /// <summary>Devices are read and input events raised.</summary>
    protected internal virtual void BeginFrame() { }

    /// <summary>The network takes in what has come, also in a paused game.</summary>
    protected internal virtual void Receive() { }

    /// <summary>Each fixed step: inputs, before any component's hook.</summary>
    protected internal virtual void BeginTick() { }

    /// <summary>Each fixed step, after the components' hooks: physics moves, then triggers and contacts are reported.</summary>
    protected internal virtual void Simulate() { }

    /// <summary>Each fixed step, last: networked objects' hooks.</summary>
    protected internal virtual void EndTick() { }

    /// <summary>What is due goes out, also in a paused game.</summary>
    protected internal virtual void Send() { }

    /// <summary>After the late hooks: the camera rig, then what follows the world on the screen.</summary>
    protected internal virtual void Follow() { }

    protected internal virtual void Layout() { }

    /// <summary>Not called by a headless program.</summary>
    protected internal virtual void Draw() { }

    protected internal virtual void EndFrame() { }

    /// <summary>The program ends; every object is gone already.</summary>
    protected internal virtual void Stop() { }
}
