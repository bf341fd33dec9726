using PawBrawl.App.Flow;
using PawBrawl.Engine.Scripting;
using PawBrawl.Services.Screens;

namespace PawBrawl.App.Scripting;

/// <summary>Opens a menu of the application over whatever is running, and waits until it can be seen.</summary>
sealed class MenuCommand : ScriptCommand
{
    EAppState m_Menu;

    public override string Usage => "menu MainMenu|ExchangeBuddyType|Credits|...";

    public override void Begin(string[] args)
    {
        if (!Enum.TryParse(args[0], out m_Menu)) throw new FormatException($"'{args[0]}' is no menu.");
        GameAppState.ActiveSubFsm!.SetState(m_Menu, FSM.EQueue.Push, FSM.EStack.Push);
    }

    public override bool IsDone() => m_Menu.Equals(GameAppState.ActiveSubFsm?.TopStateReference) && !BlackFader.IsFading;
}
