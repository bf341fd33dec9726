using PawBrawl.Engine.Scripting;

namespace PawBrawl.App.Scripting;

/// <summary>Another language from here on, as if the player had chosen it in the settings.</summary>
sealed class SpeakCommand : ScriptCommand
{
    public override string Usage => "speak LANGUAGE";

    public override void Begin(string[] args)
    {
        if (!Localization.LoadLanguage(args[0])) throw new ArgumentException($"There are no texts in '{args[0]}'.");
    }
}
