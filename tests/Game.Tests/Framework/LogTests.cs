/*
 * Pins the exact text TQLog writes, in the lines the test game catches and in the copy kept as one
 * string. Each test gets its own TestGame, opens the channels it needs and compares whole texts.
 * TQLog is static, so every call changes what the following lines look like.
 */
namespace PawBrawl.Game.Tests.Framework;

public sealed class LogTests : IDisposable
{
    readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Lines_carry_project_time_and_channel_and_only_enabled_channels_are_written()
    {
        m_Game.Seconds(12.5);
        TQLog.Log("nobody listens");
        TQLog.EnableLogType("Save", true);
        TQLog.Log("Save", "done", showTime: false);
        TQLog.SetProjectName("TQGame");
        // An empty name is ignored: the lines after it still start with TQGame.
        TQLog.SetProjectName("");
        TQLog.Log("Save", $"{3} keys");
        TQLog.Log("Save", "- more");
        TQLog.LB("Save", "Key: ", 5, null, "done");
        // Without values no line is written, so four remain in all.
        TQLog.LB("Save");
        Assert.Equal(["#####XX.XX - Save - done", "TQGame  12.50 - Save - 3 keys", "TQGame  12.50 - Save - - more", "TQGame  12.50 - Save - Key: 5 | null | done"],
            m_Game.Lines.Select(l => l.Text));
        Assert.Equal("XX.XX - Save - done\n 12.50 - Save - 3 keys\n- more\n 12.50 - Save - Key: 5 | null | done\n", TQLog.LogAsString);
        TQLog.IsLog = false;
        TQLog.LogRed("Error", "unheard");
        Assert.Equal(4, m_Game.Lines.Count);
    }

    [Fact]
    public void A_disabled_channel_builds_no_text()
    {
        int asked = 0;
        // Counts how often the interpolated text is evaluated; a closed channel must leave it at
        // zero.
        int Ask() => ++asked;
        TQLog.Log("Debug", $"{Ask()}");
        Assert.Equal(0, asked);
    }

    [Fact]
    public void Collections_are_written_one_item_a_line()
    {
        TQLog.Log("Infos", new Dictionary<string, object> { ["a"] = new[] { 1 }, ["b"] = 2 });
        Assert.EndsWith(" - {\n\ta:\n\t[\n\t\t1\n\t]\n\tb: 2\n}\n", m_Game.Lines[0].Text);
    }
}
