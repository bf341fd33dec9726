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
    public void Wrong_arguments_are_told_with_what_would_be_right(string line, string? fault)
    {
        string? said = ProgramOptions.Parse(ProgramOptions.c_Help, line.Split(' ')).Fault;
        if (fault == null) Assert.Null(said);
        else Assert.Contains(fault, said);
    }
}
