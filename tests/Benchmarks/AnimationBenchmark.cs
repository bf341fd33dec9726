/*
 * Measures what a frame costs with 40 animated characters, first while they play one clip, then
 * during a fade. All of them share one clip text and one set of rules, built here. The figures
 * come from an iterator, so their order matters: the plain frames must be measured before the
 * switch to Turn is set.
 */
using System.Text;
using PawBrawl.Engine;
using PawBrawl.Engine.Animation;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks;

/// <summary>A crowd that runs: states, curves, blending, and every bone's place in the world.</summary>
public sealed class AnimationBenchmark : Benchmark
{
    const int c_Characters = 40, c_Bones = 24;

    public override IEnumerable<Figure> Measure()
    {
        var text = new StringBuilder("clip run .44 loop\n");
        // The first and last keys are equal, so the loop closes without a jump.
        for (int i = 0; i < c_Bones; i++)
            text.Append($"bone{i}.rx 0:34 .25:-14 .5:-66 .75:-40 1:34\nbone{i}.{(i % 3 == 0 ? "my" : "rz")} 0:4 .3:-46 .6:-34 .85:22 1:4\n");
        var clips = ClipReader.Read(text.ToString());
        // The fade is so long that it is still running in all measured frames.
        var rules = new AnimatorController
        {
            Layers = [new() { States = [new() { Name = "Run", Clip = "run" }, new() { Name = "Turn", Clip = "run" }],
                Transitions = [new() { From = "Run", To = "Turn", When = "Turn", Fade = 1e9f }] }],
        };

        using var game = new TestGame();
        var animators = new List<Animator>();
        var bones = new List<SceneObject>();
        for (int c = 0; c < c_Characters; c++)
        {
            var character = new SceneObject("Character");
            // Min keeps the parent within this character: bone 1 and 2 hang on bone 0, then 3, 4
            // and 5 on bone 2.
            for (int b = 0; b < c_Bones; b++) bones.Add(new SceneObject($"bone{b}", b == 0 ? character : bones[^Math.Min(b, 1 + b % 3)]));
            animators.Add(character.Add<Animator>(a => (a.Controller, a.Clips) = (rules, [clips])));
        }
        void Frame()
        {
            game.Frames();
            // Reads all 960 matrices, so that their cost is part of the frame.
            foreach (var bone in bones) _ = bone.WorldMatrix;
        }
        for (int i = 0; i < 1000; i++) Frame(); // until the compiler has done its best
        yield return new("40 characters of 24 bones animated: frame", Time(Frame, 100), "ms", 0.5);
        yield return new("40 characters of 24 bones animated: allocated a frame", Allocated(Frame), "B", 0);
        foreach (var animator in animators) animator.SetBool("Turn", true);
        yield return new("the same while one movement fades into another", Time(Frame, 100), "ms", 0.5);
    }
}
