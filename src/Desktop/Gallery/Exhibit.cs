namespace PawBrawl.Desktop.Gallery;

/// <summary>
/// Small scenes to look at. Every class derived from this is found by itself; one class may show many things of a kind.
/// </summary>
public abstract class Exhibit
{
    /// <summary>What can be asked for by name.</summary>
    public virtual IEnumerable<string> Names => [GetType().Name.Replace("Exhibit", "")];

    /// <summary>Fills the empty active scene, camera and light included.</summary>
    public abstract void Show(string name);
}
