using PawBrawl.Engine;
using PawBrawl.Framework.Machines;
using PawBrawl.Framework.Objects;
using PawBrawl.Framework.Storage;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks;

/// <summary>What the application's backbone costs: a large state machine a frame, and a save.</summary>
public sealed class FrameworkBenchmark : Benchmark
{
    const int c_States = 40, c_ComponentsAState = 5, c_Keys = 500;

    public override IEnumerable<Figure> Measure()
    {
        string folder = Directory.CreateTempSubdirectory("bench").FullName;
        using (var game = new TestGame(new GameOptions { Headless = true, DataFolder = folder }))
        {
            var fsm = new FSM("Application");
            fsm.SetDefaultLogical(FSM.ELogical.Pool);
            new SceneObject("Driver").Add<Driver>().ComponentContainer.AddExistingTQComponent(fsm);
            for (int i = 0; i < c_States; i++)
            {
                var state = new Busy(i);
                for (int c = 0; c < c_ComponentsAState; c++) state.AddTQComponent<TQTimeCounter>();
                fsm.RegisterState(state);
                fsm.SetState(i);
                game.Frames(2);
            }
            for (int i = 0; i < 5000; i++) game.Frames(); // until the compiler has done its best
            string name = $"machine with {c_States} running states and {c_States * c_ComponentsAState} components: ";
            yield return new(name + "frame", Time(() => game.Frames(), 100), "ms", 0.02);
            yield return new(name + "allocated a frame", Allocated(() => game.Frames()), "B", 0);

            var save = Open();
            int n = 0;
            yield return new($"save of {c_Keys} keys: stored, on the disk", Time(() =>
            {
                save.SetValue("Key0", n++);
                save.WriteSave();
            }, 50), "ms", 10);
            yield return new($"save of {c_Keys} keys: loaded", Time(() => Open(), 50), "ms", 5);
        }
        Directory.Delete(folder, recursive: true);
    }

    static SaveFile Open()
    {
        var save = new SaveFile("Bench", EOutputMode.Json, 1);
        for (int i = 0; i < c_Keys; i++)
            save.AddPatternEntry($"Key{i}", (i % 4) switch { 0 => i, 1 => i + 0.5f, 2 => $"Value {i}", _ => (object)true });
        save.Initialize();
        return save;
    }

    sealed class Driver : TQBehaviour;

    sealed class Busy(int reference) : FSMState(reference)
    {
        float m_Time;
        public override void FrontUpdate() => m_Time = StateTime;
        public override void BackgroundUpdate() => m_Time += World.Clock.Delta;
    }
}
