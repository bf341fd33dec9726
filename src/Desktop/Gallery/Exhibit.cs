using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework.Texts;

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

    /// <summary>For templates that name their texts: the running game has them anyway, a bare gallery does not.</summary>
    protected static void ReadTexts()
    {
        Localization.LoadFirstLanguage(ESystemLanguage.English);
        var ui = World.Get<UserInterface>();
        ui.Texts ??= Localization.GetLocalizedText;
        (ui.Faces.Language, ui.Faces.Words) = (Localization.TextLanguage.ToString(), Localization.Words);
    }
}
