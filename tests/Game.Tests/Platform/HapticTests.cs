/*
 * Checks which call of the Android vibrator the haptic service picks for a vibration and a system
 * version. The fake Device reports a version and turns each call it receives into text, which the
 * tests compare.
 */
using Talvik.Haptics;

namespace Game.Tests.Platform;

public class HapticTests
{
    /// <summary>
    /// The numbers are pairs of seconds and amplitude, followed by the system version. Predefined
    /// effects are used at 29 but not at 28, where a click becomes a plain 400 ms. Effects with an
    /// amplitude are used at 26 but not at 25, where only the durations remain. A one-shot takes
    /// its first pair alone and cuts fractions off: 0.0159 s gives 15 ms. No pairs means no call.
    /// The closing -1 of a waveform means that it does not repeat.
    /// </summary>
    public static TheoryData<AndroidVibrationType, float[], int, string> Vibrations => new()
    {
        { AndroidVibrationType.Click, [], 29, "createPredefined 0" },
        { AndroidVibrationType.HeavyClick, [], 30, "createPredefined 5" },
        { AndroidVibrationType.Click, [], 28, "400" },
        { AndroidVibrationType.OneShot, [0.05f, 128, 1, 255], 30, "createOneShot 50 128" },
        { AndroidVibrationType.OneShot, [0.0159f, 128], 26, "createOneShot 15 128" },
        { AndroidVibrationType.OneShot, [0.05f, 128], 25, "50" },
        { AndroidVibrationType.OneShot, [], 30, "" },
        { AndroidVibrationType.Waveform, [0.1f, 255, 0.05f, 1], 26, "createWaveform 100,50 255,1 -1" },
        { AndroidVibrationType.Waveform, [0.1f, 255, 0.05f, 1], 25, "100,50 -1" },
        { AndroidVibrationType.Waveform, [], 30, "" },
    };

    [Theory]
    [MemberData(nameof(Vibrations))]
    public void Each_version_of_the_system_is_asked_for_what_it_knows(AndroidVibrationType type, float[] steps, int version,
        string expected)
    {
        var data = new AndroidVibrationData
        {
            VibrationType = type,
            VibrationSettings =
                [.. steps.Chunk(2).Select(step => new AndroidVibrationSetting { Duration = step[0], Amplitude = (int)step[1] })],
        };
        var device = new Device(version);
        var haptics = new HapticFeedbackService(new VibrationDefinition(), device);
        haptics.AndroidVibrate(data);
        Assert.Equal(expected, device.Felt);
    }

    [Fact]
    public void Nothing_vibrates_when_the_player_does_not_want_it()
    {
        var device = new Device(30);
        var haptics = new HapticFeedbackService(new VibrationDefinition(), device);
        haptics.ToggleVibration(false);
        haptics.DefaultVibrate();
        haptics.Vibrate(new VibrationDefinition());
        // Neither the default vibration nor one passed in may reach the device while vibration is
        // off.
        Assert.Equal("", device.Felt);

        haptics.ToggleVibration(true);
        haptics.DefaultVibrate();
        // Just one call is felt, so nothing from the time when it was off is made up for.
        Assert.Equal("createPredefined 0", device.Felt);
    }

    private sealed class Device(int version) : ISystemVibrator
    {
        public int ApiVersion => version;
        public string Felt { get; private set; } = "";

        public void Vibrate(long milliseconds) => Feel(milliseconds);
        public void Vibrate(long[] pattern, int repeat) => Feel(pattern, repeat);
        public void VibrateWithEffect(string factory, object[] arguments) => Feel([factory, .. arguments]);

        /// <summary>
        /// The parts of a call are joined by blanks and the entries of an array by commas. Calls
        /// follow each other without a separator, so a second one would show in the comparison.
        /// </summary>
        private void Feel(params object[] parts) =>
            Felt += string.Join(' ', parts.Select(part => part is Array steps ? string.Join(',', steps.Cast<object>()) : part));
    }
}
