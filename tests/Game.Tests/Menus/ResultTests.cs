using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework.Machines;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Sparring;
using PawBrawl.Menus.Results;

namespace PawBrawl.Game.Tests.Menus;

/// <summary>The screen on which a match ends.</summary>
public sealed class ResultTests : IDisposable
{
    readonly ContentGame m_Content = new();

    public ResultTests()
    {
        m_Content.Game.Loop.Add(new InputDevices());
        m_Content.Game.Loop.Add(new UserInterface());
        var packages = SparringMatch.LoadPackages(EBundle.UI);
        m_Content.Game.Until(() => packages.IsCompleted);
    }

    public void Dispose()
    {
        PBFTUEManager.UserLogout();
        m_Content.Dispose();
    }

    [Fact]
    public void A_lesson_counts_also_for_whoever_goes_home_before_the_services_have_answered()
    {
        var machine = new DynamicFSM("Results");
        machine.RegisterState(new FTUEResultScreenMenuState());
        machine.ChangeState(EPBPlaySubState.ResultScreen);
        machine.Update();
        Assert.Equal(EPBPlaySubState.ResultScreen, machine.TopStateReference);
        machine.Shutdown();
        Assert.Equal(0, PBFTUEManager.CurrentBotGame);
        m_Content.Game.Until(static () => PBFTUEManager.CurrentBotGame == 1);
    }
}
