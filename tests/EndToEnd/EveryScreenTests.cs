using System.Numerics;
using System.Text.RegularExpressions;
using PawBrawl.App.Flow;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Machines;
using PawBrawl.Framework.Texts;
using PawBrawl.Services.Input;
using PawBrawl.Services.Screens;
using PawBrawl.Texts;

namespace PawBrawl.EndToEnd;

/// <summary>All screens of the lobby, as a player sees them who is signed in. They are found by themselves: a new one is looked at without a line here.</summary>
public sealed class EveryScreenTests : ServedTests
{
    static IEnumerable<string> Languages => Directory.EnumerateFiles(Path.Combine(ProgramOptions.FindContent(), "Static", "Localization"), "*.texts").Select(static table => Path.GetFileNameWithoutExtension(table));

    /// <summary>Entered in the language that nobody speaks, in which words are long; what is there then changes to each of the others.</summary>
    [Fact]
    public void Every_screen_can_be_entered_misses_no_part_of_its_template_has_room_for_its_words_in_each_language_and_is_all_in_reach_of_keys()
    {
        Served.EnterLobby();
        var faults = new List<string>();
        // No match servers run here: a search would end in a message that waits for the player. PartyTests searches.
        foreach (object screen in ServedGame.Lobby!.States.Keys.Where(screen => !screen.Equals(EPBAppState.MainMenuLobbyMatching)).ToArray())
        {
            Localization.LoadLanguage(Pseudo.c_Language);
            bool hasEntered = false;
            void Hear(FSMState state) => hasEntered |= screen.Equals(state.Reference);
            FSM.OnEnterState += Hear;
            if (screen.Equals(ServedGame.Lobby!.TopStateReference)) hasEntered = true;
            ServedGame.Lobby.ChangeState(screen);
            Until(() => hasEntered);
            Served.Game.Seconds(1.5);
            Until(static () => !BlackFader.IsFading && !LoadingScreen.IsShowing);
            FSM.OnEnterState -= Hear;
            Served.Game.Until(() => !GamepadController.Locked);
            faults.AddRange(FaultsOfTexts().Select(fault => $"{screen}: {fault}"));
            faults.AddRange(NotReachedByKeys().Select(control => $"{screen}: no arrow key leads to {control}"));
            foreach (string language in Languages)
            {
                Localization.LoadLanguage(language);
                Served.Game.Frames(3);
                // What the services have written is asked for anew.
                Served.Game.Until(static () => !Shown().Any(StaysBefore));
                faults.AddRange(FaultsOfTexts().Select(fault => $"{screen} in {language}: {fault}"));
            }
            faults.AddRange(Served.Game.TakeErrors().Select(error => $"{screen}: {error}"));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>A party is opened in real time, which the game's clock must not outrun.</summary>
    void Until(Func<bool> holds) => Served.Game.Until(() =>
    {
        if (holds()) return true;
        Thread.Sleep(10);
        return false;
    });

    static IEnumerable<Text> Shown() => World.Scenes.Roots().SelectMany(static root => root.GetAll<Text>()).Where(static text => text is { IsPlain: false, IsEmpty: false, Object.ActiveInHierarchy: true });

    /// <summary>It still has letters that only the language has which nobody speaks.</summary>
    static bool StaysBefore(Text text) => text.Value.AsSpan().ContainsAny("ğŕśĞŔŚ");

    /// <summary>In the language that nobody speaks every vowel has an accent. Names are what players chose.</summary>
    static IEnumerable<string> FaultsOfTexts()
    {
        foreach (var text in Shown())
        {
            if (Localization.Culture == Pseudo.c_Culture && !text.Value.StartsWith('@') && Regex.IsMatch(Regex.Replace(text.Value, "<[^>]*>", ""), "[aeiou]")) yield return $"no table has '{text.Value}' of {text.Object}";
            if (text.IsTooLong) yield return $"'{text.Value}' has no room in {text.Object}";
        }
    }

    /// <summary>From the first control that is marked.</summary>
    static IEnumerable<string> NotReachedByKeys()
    {
        var focus = UserInterface.Current!.Focus;
        // In reading order this meets all.
        var all = new List<SceneObject>();
        for (focus.MoveOn(1); focus.Selected is { } next && !all.Contains(next); focus.MoveOn(1)) all.Add(next);
        var reached = all.Take(1).ToList();
        for (int i = 0; i < reached.Count; i++)
            foreach (var way in (ReadOnlySpan<Vector2>)[Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY])
            {
                focus.SelectVisibly(reached[i]);
                focus.Move(way);
                if (focus.Selected is { } next && !reached.Contains(next)) reached.Add(next);
            }
        return all.Except(reached).Select(static control => control.Name);
    }
}
