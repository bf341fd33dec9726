using PawBrawl.App.Boot;
using PawBrawl.App.PopUps;
using PawBrawl.Game.Tests.App;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Session;

namespace PawBrawl.Game.Tests.Online;

/// <summary>The ways into the lobby on a bad line.</summary>
public sealed class FirstScreenTests
{
    /// <summary>Nor does the title take him for somebody who is signed in: without his data he would begin anew.</summary>
    [Fact]
    public void Whose_data_is_lost_is_not_half_signed_in()
    {
        using var services = new FakeServices();
        using var shell = new ShellGame();
        services.Answer("GetTitleData", FakeServices.c_Lost);
        services.Answer("authLogout", FakeServices.c_Lost);
        Assert.NotNull(InternetConnectivityManager.Instance);
        shell.Game.Until(() => Screen == "TermsOfService", 20);
        shell.Press("AgreeButton");
        shell.Game.Until(() => Screen == "TitleMenu", 20);
        shell.Press("GuestLoginButton");
        shell.Press("Validate");
        shell.Game.Until(() => Main.TopState is ErrorPopUp, 20);
        shell.Game.Seconds(2);
        Assert.Equal((false, "TitleMenu"), (ClientPlayFabManager.IsLogged, Screen));
        shell.Game.TakeErrors();
    }

    static string? Screen => PBMainLobbyPlayAppState.Instance?.StateMachine?.TopStateReference?.ToString();
}
