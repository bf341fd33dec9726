/*
 * Round-trips floats through packing and unpacking at a given step and compares exactly, with NaN
 * expected back as 0.
 */
using PawBrawl.Netplay.Replication;

namespace PawBrawl.Netplay.Tests;

public class WordFormTests
{
    /// <summary>
    /// The step reaches Unpack through decimal, which turns 0.1f into 0.1; widened directly to
    /// double it would be about 0.1000000015.
    /// </summary>
    [Theory]
    [InlineData(12.34f, 0.1f, 12.3f)]
    [InlineData(12.35f, 0.1f, 12.4f)]       // halves go away from zero
    [InlineData(-0.05f, 0.1f, -0.1f)]
    [InlineData(0.12345f, 0.001f, 0.123f)]
    [InlineData(0.0005f, 0.001f, 0)]
    [InlineData(float.NaN, 0.1f, 0)]
    public void Floats_keep_whole_steps(float written, float step, float read) =>
        Assert.Equal(read, WordForm.Unpack(WordForm.Pack(written, step), (double)(decimal)step));
}
