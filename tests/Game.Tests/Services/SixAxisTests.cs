/*
 * Drives a scene object through test frames and checks what its virtual six-axis sensor reads from
 * the motion, how samples are kept in a ring buffer, and how recordings reach disk. The sensor and
 * logger tests change the object or the log, then run frames on the shared m_Content game so the
 * components can react. The buffer test needs no frames.
 */
using System.Numerics;
using PawBrawl.Services.Input.SixAxis;

namespace PawBrawl.Game.Tests.Services;

public sealed class SixAxisTests : IDisposable
{
    readonly ContentGame m_Content = new([("Empty.txt", "")]);

    public void Dispose() => m_Content.Dispose();

    [Fact]
    public void An_object_feels_its_own_movement()
    {
        var obj = new SceneObject("Pad");
        var pad = obj.Add<VirtualSixAxis>();
        m_Content.Game.Frames(3);
        Assert.Equal(-1, pad.Acceleration.Y, .001f);

        void Move(int frames, Vector3 step, float degrees)
        {
            for (int i = 0; i < frames; i++)
            {
                obj.Position += step;
                obj.LocalAngles += new Vector3(0, degrees, 0);
                m_Content.Game.Frames();
            }
        }

        // A step as long as the frame's duration is one unit per second, and it reads as a
        // Velocity.Z of 2.
        Move(30, new(0, 0, (float)TestGame.c_Frame), 6);
        Assert.Equal(2, pad.Velocity.Z, .01f);
        Assert.Equal(1, pad.AngularVelocity.Y, .01f);
        // This frame has no turn, and angular velocity drops to 0 at once, so the 30 turning
        // frames before it are not averaged in.
        Move(1, new(0, 5, 0), 0);
        Assert.Equal((7, 0), (pad.Acceleration.Y, MathF.Round(pad.AngularVelocity.Y, 3)));
    }

    [Fact]
    public void Only_the_last_samples_are_kept_newest_first()
    {
        var buffer = new SixAxisRingBuffer(3);
        for (int time = 1; time <= 4; time++) buffer.AddDataPoint(new(default, default, default, time));
        // Four samples in three slots: time 4 overwrites time 1, leaving 4, 3, 2.
        Assert.Equal([4f, 3, 2], buffer.OrderedData.Select(sample => sample.TimeStamp));
        Assert.Equal(2, buffer.HeadIndex);
    }

    [Fact]
    public void Recordings_are_added_to_one_file()
    {
        var obj = new SceneObject("Pad");
        obj.Add<VirtualSixAxis>();
        var logger = obj.Add<VirtualSixAxisLogger>();
        m_Content.Game.Frames();
        for (int i = 0; i < 2; i++)
        {
            logger.StartLog();
            m_Content.Game.Frames(2);
            logger.EndLog();
        }
        // Assert.Single fails if the second StartLog opens another file.
        var lines = File.ReadAllText(Assert.Single(Directory.GetFiles(IO.DataPath + "/SixAxis"))).Split("\r\n");
        Assert.Equal((11, "Label, Timestamp, AccX, AccY, AccZ, RotX, RotY, RotZ", 8), (lines.Length, lines[6], lines[2].Split(", ").Length));
    }
}
