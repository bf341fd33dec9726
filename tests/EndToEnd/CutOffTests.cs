using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Scripting;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.Match.Fighters;

namespace PawBrawl.EndToEnd;

/// <summary>The program ends without a word while the player is out in a land. The next time all he has is there.</summary>
public sealed class CutOffTests : IDisposable
{
    const string c_ToTheTrainer = "walk 7 6\nwalk 7 -3\npress Validate\nat StartDuel 10s\npress ValidButton\nat Battle 30s\n", c_Trainer = "Trainer01";

    readonly string m_Data = Directory.CreateTempSubdirectory("cutoff").FullName;
    readonly LocalServer m_Services;

    public CutOffTests() => m_Services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(m_Data, "Services") });

    public void Dispose()
    {
        m_Services.Dispose();
        TestFolder.Delete(m_Data);
    }

    [Fact]
    public void What_the_player_has_outlives_a_program_that_is_cut_off()
    {
        int buddies = 0;
        string? sleeper = null;
        PlayAndCutOff("walk RestStop\nwait 30\nkey E\nwait 60\nwalk 0 -2\nwait 30\nkey E\npress EmptySlot\npress Buddy\npress BuyButton\nwait 60", null, () =>
        {
            buddies = DataManager.MyPlayerBuddies.Count;
            sleeper = DataManager.MyPlayerBuddies.Find(static buddy => buddy.RestStopID != null).ID;
            Assert.NotNull(sleeper);
        });
        PlayAndCutOff("menu ExchangeBuddyType\nwait 30\npress CardTemplate(Clone)\nwait 60\npress CardTemplate(Clone)\nwait 30\npress ConfirmButton\nwait 60\npress Validate\nwait 60", () => Assert.Equal(buddies, DataManager.MyPlayerBuddies.Count), () =>
        {
            Assert.Equal(buddies - 1, DataManager.MyPlayerBuddies.Count);
            Assert.True(BuddyMarket.Knowledge > 0);
        });
        PlayAndCutOff(c_ToTheTrainer, () =>
        {
            Assert.Equal(buddies - 1, DataManager.MyPlayerBuddies.Count);
            Assert.True(BuddyMarket.Knowledge > 0);
        }, static () => Assert.False(Trainer.ReadyToBattle));
        // A duel without an end is none. One that was won stays won from that moment on, and is won once.
        int knowledge = 0;
        PlayAndCutOff(c_ToTheTrainer + "battle won", static () => Assert.True(Trainer.ReadyToBattle), () => knowledge = BuddyMarket.Knowledge);
        // So is a catch, with the net that it has cost.
        PlayAndCutOff("hand sure\nwild Fluffkin 1 alone\nwait 30\npress CatchButton\nat Capture 5s\nuntil \"Caught\" 120s", () =>
        {
            Assert.Equal((false, knowledge), (Trainer.ReadyToBattle, BuddyMarket.Knowledge));
            VoduzManager.Player!.CaptureNet!.ChangeNetEquipped((CaptureNetData)DataManager.MyInventoryData.GetElement(new CaptureNetData(ENetType.Bronze))!);
        }, () => knowledge = BuddyMarket.Knowledge);
        PlayAndCutOff("", () => Assert.Equal((buddies, 2, knowledge), (DataManager.MyPlayerBuddies.Count, BuddyMarket.NetsOf(ENetType.Bronze), BuddyMarket.Knowledge)), null);
    }

    static TrainerData Trainer => DataManager.GetData<TrainerData>(c_Trainer);

    /// <param name="before">In the land, before anything happens.</param>
    /// <param name="after">At the last line, right before the end.</param>
    void PlayAndCutOff(string script, Action? before, Action? after)
    {
        string file = Path.Combine(m_Data, "Cut off.script"), saves = Path.Combine(m_Data, "Saves"), kept = Path.Combine(m_Data, "Kept");
        using (var served = new ServedGame(m_Services, m_Data))
        {
            served.EnterLobby();
            Play("scene ActionWorld");
            before?.Invoke();
            Play(script);
            after?.Invoke();
            Directory.Move(saves, kept);

            void Play(string lines)
            {
                File.WriteAllText(file, lines);
                var runner = served.Game.Loop.Add(new ScriptRunner(file, [.. served.Parts]));
                served.Game.Until(() =>
                {
                    served.Pace();
                    return runner.HasEnded;
                }, 300);
                Assert.False(runner.HasFailed, string.Join('\n', served.Game.Lines.TakeLast(20)));
            }
        }
        // What the program wrote as it ended is as if it had never been.
        if (Directory.Exists(saves)) Directory.Delete(saves, recursive: true);
        Directory.Move(kept, saves);
    }
}
