using System.Collections.Concurrent;

namespace PawBrawl.Game.Tests.Match.Skills;

public sealed class SelectorTests
{
    [Fact]
    public void Whoever_finds_enough_others_calls_the_first_of_them_into_one_room()
    {
        string content = Directory.CreateTempSubdirectory("selector").FullName;
        File.WriteAllText(Path.Combine(content, "Selector.xml"), "<Object name='Selector'><MatchmakingNetworker/></Object>");
        var line = new SimulatedLine(3);
        var open = new SimulatedNetwork(line).Open;
        var sessions = new ConcurrentDictionary<string, string>();
        List<SeparateProgram> programs = [];
        double now = 0;
        try
        {
            for (int i = 0; i < 3; i++)
            {
                var program = new SeparateProgram(typeof(SelectorProgram));
                programs.Add(program);
                program.Call("Start", content, sessions, (Func<string, Action<string, byte[]>, Action<string, byte[]>>)open);
                Until(() => program.Call<bool>("HasStarted"));
                program.Call("Look");
                Until(() => programs.All(p => p.Call<int>("Players") == programs.Count));
            }
            Assert.Equal("", programs[2].Call<string>("Select", 5));
            string room = programs[2].Call<string>("Select", 3);
            Assert.NotEqual("", room);
            Until(() => programs.Take(2).All(p => p.Call<string>("Room") == room));
            Assert.Equal("", programs[2].Call<string>("Room"));
        }
        finally { programs.ForEach(static p => p.Dispose()); }

        void Until(Func<bool> holds)
        {
            for (double end = now + 20; !holds(); now += TestGame.c_Frame)
            {
                Assert.True(now < end);
                line.Turn(now);
                foreach (var program in programs) program.Call("Frame");
            }
        }
    }
}
