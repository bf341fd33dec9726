using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Online.Boot;
using PawBrawl.Services.Input;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;

[assembly: PawBrawl.Floors(
    "Framework", "Services", "Backend", "Data", "Online", "UI", "App",
    "Match/Rules",
    "Match/Stage",
    "Match/Control Match/Walking",
    "Match/SkillFiles",
    "Match/Bodies",
    "Match/Fighters Match/Units",
    "Match/Summoning",
    "Match/Skills",
    "Match/Minds Match/Pilots",
    "Match/Arena",
    "Match/Looks Match/Photos",
    "Match/Announcements Match/Flow Match/Hosting Match/Scoring Match/Seats",
    "Match/Bots",
    "Match/Hud",
    "Match/Screens",
    "Match/Cheats Match/Scripting Match/Sparring",
    "Menus", "Tutorials", "Modes", "Checks")]

// What looks up all the same. A new line here needs a better reason than haste.
[assembly: PawBrawl.LooksUp(typeof(BlackFader), "UI")]               // it is an interface screen that every floor fades with
[assembly: PawBrawl.LooksUp(typeof(LoadingScreen), "UI")]            // so is this
[assembly: PawBrawl.LooksUp(typeof(EntryPoint), "UI")]               // shows a screen before there is an application
[assembly: PawBrawl.LooksUp(typeof(GamepadRSD), "App")]              // tells of a broken sheet in a pop-up
[assembly: PawBrawl.LooksUp(typeof(MainSave), "App")]                // a language can be forced by the program's own object
[assembly: PawBrawl.LooksUp(typeof(PerformanceTrackerRSD), "Online")] // has a row for each map that can be searched for
[assembly: PawBrawl.LooksUp(typeof(CanvasUtility), "App")]           // the scene's camera and canvas

namespace PawBrawl;

/// <summary>The folders of this project from the ground up; those in one text share a floor. Code may use what stands on its own floor or below; the compiler refuses the rest (FLOOR001).</summary>
[AttributeUsage(AttributeTargets.Assembly)]
sealed class FloorsAttribute(params string[] floors) : Attribute
{
    public string[] Floors { get; } = floors;
}

/// <summary>A class that may use one floor above its own.</summary>
[AttributeUsage(AttributeTargets.Assembly, AllowMultiple = true)]
sealed class LooksUpAttribute(Type type, string floor) : Attribute
{
    public Type Type { get; } = type;
    public string Floor { get; } = floor;
}
