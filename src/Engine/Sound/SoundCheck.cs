using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Sound;

/// <summary>Reads all sound banks as the game does and looks for music without scores or instruments.</summary>
public sealed class SoundCheck : IContentCheck
{
    const string c_Folder = "/Sounds/", c_Extension = ".txt";

    public string Check(Assets assets, Action<ContentError> report)
    {
        var engine = Read(assets, report);
        foreach (var fault in engine.FindFaults()) report(new("Sounds", 0, "", fault));
        return $"{engine.Events.Count} sounds";
    }

    /// <summary>All banks, with nothing recorded.</summary>
    public static SoundEngine Read(Assets assets, Action<ContentError> report)
    {
        var engine = new SoundEngine();
        foreach (var file in assets.Files.Where(file => file.Address.Contains(c_Folder) && file.Extension == c_Extension).OrderBy(file => file.Name))
        {
            try { engine.LoadBank(file.Address, file.ReadText(), record: false); }
            catch (FormatException e) { report(new(file.Name, 0, "", e.Message)); }
        }
        return engine;
    }
}
