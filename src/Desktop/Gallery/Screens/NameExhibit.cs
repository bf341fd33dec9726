namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>Invented names by the page.</summary>
public sealed class NameExhibit : Exhibit
{
    public override void Show(string name) => SoundExhibit.Build("Prototype/NameDesk");
}
