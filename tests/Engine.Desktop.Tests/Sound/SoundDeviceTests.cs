/*
 * Opens the sound device twice in a row, since the second must work after the first is disposed,
 * and expects samples to be pulled only where Start reports success.
 */
using PawBrawl.Engine.Desktop.Sound;

namespace PawBrawl.Engine.Desktop.Tests.Sound;

public sealed class SoundDeviceTests
{
    [Fact]
    public void A_computer_without_loudspeakers_is_silent_but_goes_on()
    {
        for (var i = 0; i < 2; i++)
        {
            using var device = new SoundDevice();
            var pulled = 0;
            if (device.Start(samples => Interlocked.Add(ref pulled, samples.Length)))
                Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref pulled) > 0, 60_000));
        }
    }
}
