using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Status;

/// <summary>Writes a line into the text beside it each time it is enabled, and switches itself off.</summary>
public abstract class StatusText : TQBehaviour
{
    protected abstract string Line { get; }

    protected void Write()
    {
        var text = Get<Text>();
        if (text.IsValid($"{Name}.Text")) text.Value = Line;
    }

    protected override void OnEnabled()
    {
        Write();
        Enabled = false;
    }
}
