/*
 * Checks how RSD turns csv text into typed rows, which faults it reports and what a new pull does.
 * The tests that read a sheet share the one file m_Content holds, and some overwrite it before
 * GetSheet or PullData reads it. Faults don't throw: they are logged and fetched with TakeErrors.
 */
namespace PawBrawl.Game.Tests.Framework;

public sealed class SheetTests : IDisposable
{
    const string c_Skills = "Static/RapidSheetData/RSD/Skills.csv";

    readonly ContentGame m_Content = new((c_Skills, """"
        Name,Kind,Reach,Formula,Levels,Skip
        Slam,Melee,1.5,"STR*3, ""hard""",5|8|12,false
        Old,Melee,1,,,true
        Bolt,Range,far,,,
        ,,,,,
        Push,,,,1,
        """"));

    public void Dispose() => m_Content.Dispose();

    [Fact]
    public void Rows_come_typed_and_a_bad_cell_costs_its_row_only()
    {
        var rows = RSD.GetSheet<SkillRow>("Skills");
        Assert.Equal(["Slam", "Push"], rows.Select(r => r.Name));
        Assert.Equal((EKind.Melee, 1.5f, "STR*3, \"hard\""), (rows[0].Kind, rows[0].Reach, rows[0].Formula));
        Assert.Equal([5, 8, 12], rows[0].Levels);
        // Push leaves both cells empty and so keeps the defaults of SkillRow: Range, the enum's
        // first value, and 2.
        Assert.Equal((EKind.Range, 2f), (rows[1].Kind, rows[1].Reach));
        Assert.Equal($"{c_Skills}(4): row 'Bolt', Reach: 'far' is not a number", Assert.Single(m_Content.Game.TakeErrors()));
        Assert.Empty(RSD.GetSheet<SkillRow>("Nothing"));
    }

    [Theory]
    [InlineData("Name,Reech\nA,1", "(1): Reech: SkillRow has no such column; Reach?")]
    [InlineData("Name,Reach\nA\n", "(2): row 'A': 1 cells for 2 columns")]
    [InlineData("Name,Reach\nA,\"1,5\"", "(2): row 'A', Reach: '1,5' is not a number")]
    [InlineData("Name\n\"two\nlines\"\n\"open", "(4): a quote is opened and never closed")]
    [InlineData("", "(1): the names of the columns are missing")]
    public void Faults_name_their_place(string text, string error)
    {
        m_Content.Write(c_Skills, text);
        RSD.GetSheet<SkillRow>("Skills");
        Assert.EndsWith(error, Assert.Single(m_Content.Game.TakeErrors()));
    }

    [Fact]
    public void A_pull_reads_again_and_tells_holders_of_rows_first()
    {
        var told = new List<string>();
        Action general = () => told.Add("general");
        RSD.GetSheet<SkillRow>("Skills");
        m_Content.Game.TakeErrors();
        RSD.RegisterOnPullSuccess(general, isRsdObject: false);
        // Registered second but told first because of isRsdObject; the count of 3 shows the new
        // rows are in place by then.
        RSD.RegisterOnPullSuccess(() => told.Add($"rows {RSD.GetSheet<SkillRow>("Skills").Count}"), isRsdObject: true);
        m_Content.Write(c_Skills, "Name\nA\nB\nC");
        RSD.PullData();
        Assert.Equal(["rows 3", "general"], told);
        RSD.UnregisterOnPullSuccess(general);
        m_Content.Write(c_Skills, "");
        RSD.PullData();
        // The rows callback is still registered, but a failed pull calls nobody.
        Assert.Equal(2, told.Count);
        Assert.Contains("RSDManager.PullData() failed", m_Content.Game.TakeErrors());
    }

    [Fact]
    public void Lists_in_cells_give_ranges_vectors_and_colours()
    {
        // 10 + 0.55 * 10 = 15.5 is cut to 15 for integers, and a fraction of 2 is held at the end
        // of the range. A falling pair differs by type: at 0.5 it gives 3 as integers, 5 as
        // floats.
        Assert.Equal(15, BaseRSD.Range([10, 20], 0.55f));
        Assert.Equal(20, BaseRSD.Range([10, 20], 2));
        Assert.Equal(3, BaseRSD.Range([5, 1], 0.5f));
        Assert.Equal(15.5f, BaseRSD.Range([10f, 20f], 0.55f));
        Assert.Equal(5, BaseRSD.Range([5f, 1f], 0.5f));
        Assert.InRange(BaseRSD.Range([10f, 20f]), 10, 20);
        Assert.Equal(new(1, 2, 0), BaseRSD.GetVector3([1, 2]));
        // A channel wraps like a byte: 300 - 256 = 44.
        Assert.Equal(new Color(44 / 255f, 0, 128 / 255f), BaseRSD.GetColor([300, 0, 128]));
    }

    enum EKind { Range, Melee }

    sealed class SkillRow : BaseRSD
    {
        public string Name { get; set; } = "";
        public EKind Kind { get; set; }
        public float Reach { get; set; } = 2;
        public string Formula { get; set; } = "";
        public List<int> Levels { get; set; } = [];
    }
}
