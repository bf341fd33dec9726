using System.Globalization;

namespace PawBrawl.Services.Battery;

/// <summary>How full the machine's battery is.</summary>
public static class DeviceBattery
{
    const string c_Supplies = "/sys/class/power_supply";

    /// <summary>0 to 1; -1 when the machine has none or does not tell.</summary>
    public static float Level
    {
        get
        {
            if (!Directory.Exists(c_Supplies)) return -1;
            foreach (string supply in Directory.GetDirectories(c_Supplies, "BAT*"))
                if (Path.Combine(supply, "capacity") is var file && File.Exists(file) && float.TryParse(File.ReadAllText(file), CultureInfo.InvariantCulture, out float percent)) return percent / 100;
            return -1;
        }
    }
}
