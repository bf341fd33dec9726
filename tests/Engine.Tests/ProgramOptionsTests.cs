/*
 * Checks which command lines ProgramOptions accepts and what it says about the others. Both
 * theories hand their lines to Check, one with the game's help text and one with the server's, and
 * the help decides which options are known: --port is unknown to the first and valid in the
 * second.
 */
using PawBrawl.Engine.Programs;

namespace PawBrawl.Engine.Tests;

public sealed class ProgramOptionsTests
{
    [Theory]
    [InlineData("--match LD04 --team 3 --watch", null)]
    [InlineData("--foo", "'--foo' is unknown")]
    [InlineData("--port 7777", "'--port' is unknown")]        // a server's
    [InlineData("--size big", "--size 1280x720   size of the window")]
    [InlineData("--team", "'--team' misses its value")]
    [InlineData("--team 3", "together with --match")]
    [InlineData("--join localhost", null)]
    [InlineData("--join", "'--join' misses its value")]
    [InlineData("--join localhost:99999", "--join HOST ")]
    [InlineData("--join http://localhost:7777", "--join HOST ")]
    [InlineData("--data ", "--data DIR ")]
    [InlineData("--script gone.script", "There is no file 'gone.script'")]
    public void Wrong_arguments_are_told_with_what_would_be_right(string line, string? fault) => Check(ProgramOptions.c_Help, line, fault);

    [Theory]
    [InlineData("--port 7801 --address 192.0.2.7 --bots 0", null)]
    [InlineData("--port 0", "--port 7777")]
    [InlineData("--address http://192.0.2.7", "--address HOST ")]
    [InlineData("--services here", "PAWBRAWL_TICKET_KEY (base64)")] // to the help's last word
    public void So_are_a_servers(string line, string? fault) => Check(ProgramOptions.c_ServerHelp, line, fault);

    static void Check(string help, string line, string? fault)
    {
        // Split keeps empty parts, so "--data " passes an empty value, which is a different fault
        // from a missing one. A null fault means accepted; otherwise the expected text need only
        // be part of the message.
        string? said = ProgramOptions.Parse(help, line.Split(' ')).Fault;
        if (fault == null) Assert.Null(said);
        else Assert.Contains(fault, said);
    }
}
