/*
 * Opens the pop-up that the first argument names, and hands several kinds callbacks that log the
 * player's answer. Begin only asks for the pop-up, and IsDone tells when the command is over.
 * "pause" is set on the game's own machine and not through Main, which is why IsDone looks at
 * both.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.PopUps;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.App.Scripting;

/// <summary>Opens one of the common pop-ups and waits until it has come. What is answered stands in the log.</summary>
sealed class PopUpCommand : ScriptCommand
{
    const string c_Question = "Tobo is still getting ready. Leave the party without him?";

    static readonly string[] s_Kinds = ["question", "notice", "toggle", "error", "win", "lose", "rate", "pause", "say", "none"];

    public override string Usage => $"popup {string.Join('|', s_Kinds)} [TITLE TEXT TEMPLATE YES NO]";

    public override void Begin(string[] args)
    {
        switch (args[0])
        {
            case "question": Main.YesNoPopUp(c_Question, title: "LEAVE PARTY?", onValidate: Say("yes"), onCancel: Say("no"), yes: "Leave", no: "Stay"); break;
            case "notice": Main.PopUpInfo("Your friend has left the party.", title: "PARTY", onExitPopup: Say("closed"), popupVariant: "PawBrawl/Common/InfoBluePopup"); break;
            case "toggle":
                Main.YesNoPopUp(c_Question, title: "LEAVE PARTY?", onValidate: Say("yes"), onCancel: Say("no"), popupVariant: "PawBrawl/Common/YesNoToggleBluePopup",
                    toggleText: "Do not ask again", onToggle: on => TQLog.Info($"Toggled {(on ? "on" : "off")}"));
                break;
            case "error": Main.PopUpError("The league does not answer.", "HTTP 503 from /graphql"); break;
            case "win": WinPopUp.PopUp(Say("on")); break;
            case "lose": LosePopUp.PopUp(Say("on")); break;
            case "rate": RateGamePopUp.PopUp(); break;
            case "pause": GameAppState.ActiveSubFsm!.SetState(ECommonState.Pause); break;
            // Ids of texts, "-" for none.
            case "say":
                // The number of arguments decides which callbacks exist. "say T X" has 3 and gets
                // only "closed"; with a template and YES it has 5 and gets only "yes"; with NO as
                // well it has 6 and gets "yes" and "no". A "-" counts too: its callback stays and
                // only the label is null.
                Main.PopUp(Word(2) ?? "", title: Word(1), onValidate: args.Length > 4 ? Say("yes") : null, onCancel: args.Length > 5 ? Say("no") : null, onClose: args.Length < 5 ? Say("closed") : null,
                    popupVariant: args.ElementAtOrDefault(3), yes: Word(4), no: Word(5));
                break;
            case "none": Main.DismissPopUps(); break;
            default: throw new ArgumentException($"'{args[0]}' is none of {string.Join(", ", s_Kinds)}.");
        }

        // Null both for a missing argument and for "-". "Pebble" goes along as the text's
        // argument.
        string? Word(int i) => args.ElementAtOrDefault(i) is { } id and not "-" ? Localization.GetLocalizedText(id, "Pebble") : null;
        static Action Say(string answer) => () => TQLog.Info("Answered: " + answer);
    }

    /// <summary>
    /// Without a top state in Main the command is done too, as after "none".
    /// </summary>
    public override bool IsDone() => Main.TopState is BasePopUpState or null || GameAppState.ActiveSubFsm?.TopState is PauseState;
}
