namespace PawBrawl.UI.Helpers;

/// <summary>Words for whoever reads the template. The game passes over them. Waits for its first user.</summary>
public sealed class TQNote : Component
{
    [Setting("Note")] string m_Note = "My note";

    public override string ToString() => m_Note;
}

/// <summary>A remark that tools show beside a setting. Waits for its first user.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NoteAttribute(string text, float height) : Attribute
{
    public string Text { get; } = text;
    public float Height { get; } = height;
    public Color TextColor { get; set; } = Color.White;
    public Color BackgroundColor { get; set; } = new(0.2f, 0.2f, 0.2f);
}
