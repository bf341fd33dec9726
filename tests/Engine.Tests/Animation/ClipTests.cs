/*
 * Checks the text form of animation clips. One test reads a set with two clips and compares its
 * lengths, tracks, events and curve values; the other feeds faulty texts and expects an error with
 * the right line and wording.
 */
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Tests.Animation;

public sealed class ClipTests
{
    [Fact]
    public void A_set_of_clips_is_read_from_text()
    {
        var set = ClipReader.Read("""
            # a creature
            clip run .5 loop fps=60
            leg~.rx  0:34 .5:-66 1:34   # both, alike
            arm~.rz  0:10 1:20
            event .5 Step soft
            clip flash 1
            body.color 0:000000 1:FFFFFF
            hat.shown  0:1 .5:0
            """);
        var run = set.Find("run")!;
        Assert.Equal((0.5f, true, 60f), (run.Seconds, run.Loops, run.FrameRate));
        // The ~ stands for L and R, giving two tracks each. Turning about x is the same on both
        // sides, while rz is mirrored, so arm~ with 10 gives 10 and -10.
        Assert.Equal(["legL 34", "legR 34", "armL 10", "armR -10"], run.Tracks.Select(t => $"{t.Part} {t.Curve.At(0)}"));
        Assert.Equal([new ClipEvent(0.5f, "Step", "soft")], run.Events);
        // A colour takes three tracks, one for each of its parts, so hat.shown is the track at
        // index 3.
        var flash = set.Find("flash")!.Tracks;
        // Colours blend in a straight line: a smooth curve would give 0.15625 here.
        Assert.Equal(0.25f, flash[1].Curve.At(0.25f), 4);
        // Visibility jumps at its key and is not blended before it.
        Assert.Equal((1, 0), (flash[3].Curve.At(0.49f), flash[3].Curve.At(0.5f)));
    }

    [Theory]
    [InlineData("body.mx 0:1", 1, "'body.mx' stands before the first clip")]
    [InlineData("clip run", 1, "a clip needs a name and its seconds")]
    [InlineData("clip run 0", 1, "seconds and frame rate are above 0")]
    [InlineData("clip run 1 lop", 1, "'lop' says nothing about a clip (loop, fps=30)")]
    [InlineData("clip run 1\nclip run 2", 2, "there already is a clip 'run'")]
    [InlineData("clip run 1\n\nbody.up 0:1", 3, "there is no channel 'up'")]
    [InlineData("clip run 1\nbody.mx", 2, "a curve needs a key")]
    [InlineData("clip run 1\nbody.mx 0:1 0:2", 2, "'0:2' comes no later than the key before it")]
    [InlineData("clip run 1\nbody.color 0:red", 2, "'0:red' is no key (time:RRGGBB)")]
    [InlineData("clip run 1\nevent 2 Hit", 2, "the times of a clip run from 0 to 1")]
    public void Errors_name_line_and_fault(string text, int line, string fault)
    {
        var error = Assert.Throws<ContentException>(() => ClipReader.Read(text));
        Assert.Equal(line, error.Line);
        Assert.StartsWith(fault, error.Message);
    }
}
