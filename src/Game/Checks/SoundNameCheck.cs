using PawBrawl.Engine.Content;
using PawBrawl.Engine.Sound;

namespace PawBrawl.Checks;

/// <summary>That the sounds which can be named are those which are described.</summary>
public sealed class SoundNameCheck : IContentCheck
{
    public string Check(Assets assets, Action<ContentError> report)
    {
        var (named, described) = (EFmodEvent.All.ToHashSet(), SoundCheck.Read(assets, static _ => { }).Events.ToHashSet());
        void Report(string name, string fault) => report(new("Static/Sounds/Master.txt", 0, name, fault));
        foreach (string name in named.Except(described)) Report(name, "EFmodEvent names it, but no line describes it");
        foreach (string name in described.Except(named)) Report(name, "EFmodEvent does not name it, so nobody can play it");
        return $"{named.Count} names of sounds";
    }
}
